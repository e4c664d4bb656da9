// All companies of one type: washing companies unless the caller names another type, or leaves it to the user.
import { FormSheet } from '#blocks/form'
import { pagedPicker } from '#blocks/picker'
import type { CompanyWithBalance } from '#business/companies'
import { html, render, tabs } from '#kit'
import { byId, inBrackets, initWindowReady, t, UrlParam } from '#runtime'

// Offers a paged list of companies to choose from, narrowed by type and by name. The list reads
// both through params, so the search sheet and the type tabs change a value and then restart it.
// The tabs are there only if the address has anyType.
initWindowReady({
  plusReady() {
    // An empty type in the address counts as none and becomes '01'. The variable is reassigned
    // when a tab is chosen.
    let comType = UrlParam.param('comType') || '01'
    const query = new FormSheet({
      title: t('getAllCompany.dlgTitle'),
      fields: html`<div class="fields">
        <label class="field"
          ><span>${t('getAllCompany.lblComName')}</span><input name="comName" data-focus
        /></label>
      </div>`,
      buttons: [
        {
          text: t('common.btnQuery'),
          tap() {
            query.close()
            list.restart()
          },
        },
      ],
    })
    byId('btnShowSearch').onclick = query.open
    const nameOf = ({ comName, comId }: CompanyWithBalance) =>
      `${comName} ${inBrackets(comId).trim()}`
    const list = pagedPicker<CompanyWithBalance>({
      url: '/company/companyInfo/ajax/loadCompanyInfoList',
      pageSize: 20,
      // A function, so that the current type and name are read when it is called. Fixed values
      // would make a restart repeat the first search.
      params: () => ({ comType, comNameLike: query.values.comName ?? '', comId: -1 }),
      id: ({ comId }) => comId,
      content: nameOf,
      // The caller gets the name together with the bracketed id, as the list shows it. Missing
      // amounts are answered as 0.
      answer: (company) => ({
        comId: company.comId,
        comName: nameOf(company),
        contractAmount: company.contractAmount ?? 0,
        balanceAmount: company.payBalanceAmount ?? 0,
      }),
    })
    if (!UrlParam.param('anyType')) return
    offerTypes((type) => {
      comType = type
      list.restart()
    })
  },
})

/**
 * The order is that of the tabs: the first is drawn as active, and index 1 gives '02'.
 */
const types = ['01', '02', '03']

function offerTypes(choose: (type: string) => void): void {
  const bar = document.createElement('div')
  bar.className = 'tabs'
  const tab = (type: string) =>
    html`<button type="button" class="tab ${type === types[0] ? 'active' : ''}">
      ${t(`getAllCompany.optType${type}`)}
    </button>`
  render(types.map(tab), bar)
  document.querySelector('main')!.prepend(bar)
  tabs(bar, (_, index) => choose(types[index]!))
}
