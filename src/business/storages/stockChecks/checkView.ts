// What was counted at a customer: by its chips, and by hand.
import { lineTable } from '#blocks/record'
import { type RecordAction, RecordView, text } from '#blocks/recordScreen'
import type { StgCheckOrderInfo } from '#business/storages'
import { isZero, plainText, t } from '#runtime'
import { approve } from './approval'

const label = (key: string) => t(`showStgCheckOrderInfo.${key}`)

/** `isReadOnly`: for whoever looks only, without approving it. */
export function showStockCheck({ isReadOnly = false } = {}): void {
  // The tap handler reads `view`, which is declared further down. That works because it runs only
  // on a tap, after `view` has been assigned.
  const approval: RecordAction<StgCheckOrderInfo> = {
    text: t('listStgCheckOrderInfo.btnApprove'),
    isMain: true,
    // Only a count with state 0 can be approved. Once a reload brings state 1, the condition no
    // longer holds.
    when: ({ checkState }) => isZero(checkState),
    tap: async ({ id = '' }, button) => {
      // Both callbacks belong to the view, so a refused approval is answered by the same screen
      // that holds the count.
      const how = { button, isAsSeen: view.isAsSeen, afterRefusal: view.loadOrLeave }
      // `approve` gives false when nothing was saved, and then this line doesn't load the count
      // again.
      if (await approve(id, how)) view.load()
    },
  }
  const view = new RecordView<StgCheckOrderInfo>({
    load: '/storage/stgCheckOrderInfo/loadStgCheckOrderInfo',
    // Each product becomes a pair of texts, chips read before pieces counted: 12 read and no
    // `checkQty` gives "12 / 0". A missing list gives no pairs.
    agreedTo: ({ stgCheckOrderDetailList: lines }) =>
      (lines ?? []).map(({ productName, scanQty, checkQty }) => [
        plainText(productName),
        `${scanQty ?? 0} / ${checkQty ?? 0}`,
      ]),
    fields: [
      text('checkDate', label('lblCheckDate')),
      text('cusComName', label('lblCusComName')),
      text('cusDeptName', label('lblCusDeptName')),
      text('totalQty', label('lblTotalQty')),
      text('nickname', label('lblNickname')),
      {
        label: label('lblProducts'),
        look: 'wide',
        read: (_, { stgCheckOrderDetailList }) =>
          lineTable(stgCheckOrderDetailList ?? [], [
            {
              title: t('common.thProduct'),
              value: ({ productName }) => plainText(productName),
            },
            { title: t('common.thScanQty'), kind: 'count', value: ({ scanQty }) => scanQty },
            {
              title: t('addStgCheckOrderInfo.thCheckQty'),
              kind: 'count',
              value: ({ checkQty }) => checkQty,
            },
          ]),
      },
    ],
    actions: isReadOnly ? [] : [approval],
  })
}
