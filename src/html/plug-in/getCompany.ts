// The signed-in user's own companies: one is chosen to work in, others can be left.
import { listPicker } from '#blocks/picker'
import type { CompanyInfo } from '#business/companies'
import { confirm, html } from '#kit'
import {
  askForCompany,
  byId,
  getComId,
  initWindowReady,
  isCompanyKnown,
  isOk,
  openerDialog,
  openUrl,
  saveLoginInfoToLocal,
  t,
  UrlParam,
} from '#runtime'

/**
 * Lists the user's companies, with the current one chosen beforehand, and answers with the one
 * picked. Leaving a company takes two confirmations and a request to the server; if it was the
 * current one, the customer picker's memory is cleared and the screen reloaded. Ids are compared
 * as text, so 12 and '12' are the same company.
 */
const isCurrent = (comId: unknown) => String(comId) === String(getComId())
/** The customer picker's memory belongs to the company that is left. */
const forgetCustomer = () => localStorage.removeItem('latestSelectComId')

initWindowReady({
  plusReady() {
    const { list, choice } = listPicker<CompanyInfo>({
      id: ({ comId }) => comId,
      content: ({ comName }) => html`<h2>${comName}</h2>`,
      actions: (company) =>
        html`<button type="button" class="danger" @click=${() => leave(company)}>
          ${t('getCompany.btnExit')}
        </button>`,
      empty: t('common.msgNoCompany'),
      answer: ({ comId, comName }) => ({ comId, comName }),
      onAnswer([company]) {
        if (!isCurrent(company!.comId)) forgetCustomer()
      },
      single: true,
    })
    choice.preset(getComId())

    const reloadCompanyList = () =>
      list.load('/company/companyInfo/ajax/loadMyCompanyInfoList', UrlParam.params())

    async function leave({ comId, comName }: CompanyInfo): Promise<void> {
      const title = t('common.msgTitle')
      if (!(await confirm([t('getCompany.msgConfirmExit'), comName], { title }))) return
      const last = [t('getCompany.msgConfirmExit2'), comName]
      if (!(await confirm(last, { title, danger: true }))) return
      const answer = await askForCompany('exitCompany', comId)
      // Leaving another company also lands in the second branch: the list is reloaded, and the
      // last check there ends it without reloading the screen.
      if (isOk(answer) && isCurrent(comId)) {
        saveLoginInfoToLocal(answer!)
      } else if (answer) {
        // Refused, it may have been left before, at another device.
        const companies = await reloadCompanyList()
        // A list that failed to load proves nothing, so the company counts as left only if a
        // loaded list lacks it.
        const isLeft = companies && !list.records.some((one) => one.comId === comId)
        if (!isLeft || !isCurrent(comId)) return
      } else if (isCompanyKnown()) {
        return // the login has ended
      }
      forgetCustomer()
      // Inside a dialog it is the opener's window that has to start afresh; without an opener it
      // is this one.
      const screen = openerDialog()?.win ?? window
      screen.location.reload()
    }

    byId('btnCreate').onclick = () => openUrl('/html/company/companyInfo/addCompanyInfo.html', true)
    byId('btnRefresh').onclick = reloadCompanyList
    reloadCompanyList()
  },
})
