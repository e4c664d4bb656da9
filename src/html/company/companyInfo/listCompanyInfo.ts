// The companies that the signed-in user works for.
import { ListScreen, updateState } from '#blocks/list'
import type { CompanyInfo } from '#business/companies'
import { html } from '#kit'
import { chooseCompany, initWindowReady, t } from '#runtime'

const STOPPED = 2
/** Only washing companies have one. */
const CENTRE = '/html/company/companyCenter.html'

initWindowReady({
  plusReady() {
    const list = new ListScreen<CompanyInfo>({
      url: '/company/companyInfo/ajax/loadCompanyList',
      key: ({ comId }) => comId,
      row: ({ comName, tel }) => html`<div>
        <h2>${comName}</h2>
        <p>${tel}</p>
      </div>`,
      actions: (company) => [
        {
          text: t('listCompanyInfo.btnManage'),
          // The screens of a company are always those of the one that the user works for.
          tap: () => chooseCompany(company.comId, company.comType === '01' ? CENTRE : undefined),
        },
        {
          text: t('listCompanyInfo.btnStop'),
          danger: true,
          tap: async (button) => {
            const isStopped = await updateState({
              url: '/company/companyInfo/ajax/updateState',
              data: { comId: company.comId, state: STOPPED },
              question: t('listCompanyInfo.msgConfirmStop'),
              about: company.comName,
              button,
              afterRefusal: list.refresh,
            })
            if (isStopped) list.refresh()
          },
        },
      ],
    })
  },
})
