// The washing companies on the platform, each with its credit.
import { textRow } from '#blocks/form'
import { ListScreen } from '#blocks/list'
import { factLines } from '#blocks/record'
import type { CompanyInfo } from '#business/companies'
import { creditTexts as text } from '#business/platform/credit'
import { html } from '#kit'
import { inBrackets, initWindowReady, isZero, openWindow, t } from '#runtime'

const creditOf = ({ comId }: CompanyInfo) =>
  `/html/sys/companyInfo/updateCredit.html?comId=${encodeURIComponent(comId)}`

initWindowReady({
  forAdministrators: true,
  plusReady() {
    new ListScreen<CompanyInfo>({
      url: '/company/companyInfo/ajax/loadWashingCompanyInfoList',
      key: ({ comId }) => comId,
      params: { comType: '01' },
      queryTitle: text('dlgQuery'),
      query: html`${textRow({ name: 'comNameLike', label: text('lblComName') })}
        ${textRow({ name: 'linkName', label: text('lblLinkName') })}`,
      row,
      open: creditOf,
      actions: (company) => [{ text: text('btnCredit'), tap: () => openWindow(creditOf(company)) }],
      deletion: {
        url: '/company/companyInfo/ajax/updateState',
        data: ({ comId }) => ({ comId }),
        title: t('common.dlgWarning'),
        question: text('askStop'),
        text: text('btnStop'),
      },
    })
  },
})

const row = (company: CompanyInfo) => {
  const { comName, comId, checkState, creditAmount, creditBalance, createTime } = company
  const credit = text('txtCredit', { amount: creditAmount ?? 0, balance: creditBalance ?? 0 })
  return html`<div>
    <h2>${comName}${inBrackets(comId)}</h2>
    ${factLines([
      [text('lblCheckState'), text(isZero(checkState) ? 'txtUnchecked' : 'txtChecked')],
      [text('lblCredit'), credit],
      [text('lblCreateTime'), createTime],
      [text('lblLinkName'), company.linkName],
      [text('lblTel'), company.tel],
    ])}
  </div>`
}
