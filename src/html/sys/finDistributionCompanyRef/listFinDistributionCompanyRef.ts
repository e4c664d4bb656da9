// Merchants that receive a part of what washing companies are paid.
import { textRow } from '#blocks/form'
import { ListScreen } from '#blocks/list'
import { factLines } from '#blocks/record'
import type { FinDistributionCompanyRef } from '#business/distributors/splitting'
import { html } from '#kit'
import { inBrackets, initWindowReady, openWindow, t } from '#runtime'

const text = (key: string) => t(`splitting.${key}`)

initWindowReady({
  plusReady() {
    new ListScreen<FinDistributionCompanyRef>({
      url: '/fin/finDistributionCompanyRef/ajax/loadFinDistributionCompanyRefList',
      queryTitle: text('dlgQuery'),
      query: html`${textRow({ name: 'refComName', label: text('lblShowRefComName') })}
        ${textRow({ name: 'refMchId', label: text('lblShowRefMchId') })}`,
      row,
      actions: ({ id }) => [
        {
          text: t('common.btnEdit'),
          tap: () =>
            openWindow(
              `/html/sys/finDistributionCompanyRef/editFinDistributionCompanyRef.html?id=${id}`,
            ),
        },
      ],
      deletion: {
        url: '/fin/finDistributionCompanyRef/ajax/updateState',
        data: ({ id }) => ({ id: [id] }),
      },
    })
  },
})

function row(receiver: FinDistributionCompanyRef) {
  const { comName, comId, refComName, refComId, refMchId, refAcctId } = receiver
  const named = (name: string, id: number | string) => [name, inBrackets(id || '')].join('')
  return html`<div>
    <h2>${named(refComName, refComId)}</h2>
    ${factLines([
      [text('lblCompany'), named(comName, comId)],
      [text('lblMchNo'), refMchId],
      [text('lblAcctNo'), refAcctId],
      [text('lblShareRatio'), receiver.shareRatio],
      [text('lblCreateTime'), receiver.createTime],
      [text('lblNote'), receiver.note],
    ])}
  </div>`
}
