// What a washing company has billed month by month, and whether it has signed for it.
import { choiceRow, dateRow, pickDateInto } from '#blocks/form'
import { ListScreen } from '#blocks/list'
import { listRow } from '#blocks/recordScreen'
import type { FinBillCheckInfo } from '#business/finance'
import { billCheckFields } from '#business/finance/books'
import { html } from '#kit'
import { initWindowReady, t } from '#runtime'

/**
 * Lists bills and filters them by month and state. The month is picked without a day and completed
 * before it is sent. The state choices take their values from their position in the array, 0, 1
 * and 2, so reordering the keys would change what each one asks for.
 */
const text = (key: string) => t(`listFinBillCheckInfo.${key}`)

initWindowReady({
  plusReady() {
    new ListScreen<FinBillCheckInfo>({
      url: '/fin/finBillCheckInfo/loadFinBillCheckInfoList',
      // The server gets a full day: '2024-05' goes out as '2024-05-01'. With no month chosen it
      // stays empty, since a bare '-01' would be no date.
      params: ({ billMonth, billState = '' }) => ({
        billMonth: billMonth ? `${billMonth}-01` : '',
        billState,
      }),
      query: html`${dateRow({
        id: 'billMonth',
        label: text('lblBillMonth'),
        open: () => pickDateInto('billMonth', { type: 'month' }),
      })}
      ${choiceRow({
        name: 'billState',
        label: text('lblBillState'),
        all: t('common.txtAll'),
        choices: ['optState0', 'optState1', 'txtBillState2'].map((key, value) => ({
          value,
          text: text(key),
        })),
      })}`,
      queryTitle: text('dlgQueryTitle'),
      row: listRow(billCheckFields(), 'billNo'),
      open: ({ id }) => `/html/report/fin/showFinBillCheckInfo.html?id=${id}`,
    })
  },
})
