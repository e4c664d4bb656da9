// Merchants that receive a part of what washing companies are paid.
import { textRow } from '#blocks/form'
import { ListScreen } from '#blocks/list'
import type { FinDistributionCompanyRef } from '#business/distributors/splitting'
import { html, nothing } from '#kit'
import { fact, initWindowReady, openWindow, t } from '#runtime'

const text = (key: string) => t(`splitting.${key}`)

initWindowReady({
  forAdministrators: true,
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
        decidedBy: 'nothing',
        url: '/fin/finDistributionCompanyRef/ajax/updateState',
        data: ({ id }) => ({ id: [id] }),
      },
    })
  },
})

function row(receiver: FinDistributionCompanyRef) {
  const { comName, comId, refComName, refComId, refMchId, refAcctId } = receiver
  const named = (name: string, id: unknown) => [name, id && `（${id}）`].filter(Boolean).join('')
  const lines = [
    ['lblCompany', named(comName, comId)],
    ['lblMchNo', refMchId],
    ['lblAcctNo', refAcctId],
    ['lblShareRatio', receiver.shareRatio],
    ['lblCreateTime', receiver.createTime],
    ['lblNote', receiver.note],
  ] as const
  return html`<div>
    <h2>${named(refComName, refComId)}</h2>
    ${lines.map(([key, value]) => (value ? html`<p>${fact(text(key), value)}</p>` : nothing))}
  </div>`
}
