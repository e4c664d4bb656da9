// All companies of one type: washing companies, unless the caller names another one, or leaves it to the user.
import { choiceRow, FormSheet } from '#blocks/form'
import { pagedPicker } from '#blocks/picker'
import type { CompanyWithBalance } from '#business/companies'
import { html, nothing } from '#kit'
import { byId, initWindowReady, t, UrlParam } from '#runtime'

initWindowReady({
  plusReady() {
    const types = ['01', '02', '03'].map((value) => ({
      value,
      text: t(`getAllCompany.optType${value}`),
    }))
    const typeChoice = choiceRow({
      name: 'comType',
      label: t('getAllCompany.lblComType'),
      choices: types,
    })
    const query = new FormSheet({
      title: t('getAllCompany.dlgTitle'),
      fields: html`<div class="fields">
          <label class="field"
            ><span>${t('getAllCompany.lblComName')}</span><input name="comName" data-focus
          /></label>
        </div>
        ${UrlParam.param('anyType') ? typeChoice : nothing}`,
      buttons: [
        {
          text: t('common.btnQuery'),
          tap() {
            query.close()
            list.reload()
          },
        },
      ],
    })
    byId('btnShowSearch').onclick = query.open
    const nameOf = ({ comName, comId }: CompanyWithBalance) => `${comName} （${comId}）`
    const list = pagedPicker<CompanyWithBalance>({
      url: '/company/companyInfo/ajax/loadCompanyInfoList',
      pageSize: 20,
      params: () => ({
        comType: query.values.comType || UrlParam.param('comType') || '01',
        comNameLike: query.values.comName ?? '',
        comId: -1,
      }),
      id: ({ comId }) => comId,
      content: nameOf,
      answer: (company) => ({
        comId: company.comId,
        comName: nameOf(company),
        contractAmount: company.contractAmount,
        balanceAmount: company.payBalanceAmount,
      }),
    })
  },
})
