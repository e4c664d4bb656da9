// What customers still owe for work orders. Money that came in by other ways than online is booked here.

import { customerRow, dateRangeRow } from '#blocks/form'
import { given, ListScreen } from '#blocks/list'
import { feeOf, isPaid, owed } from '#business/workOrders'
import {
  batchPayment,
  orderKey,
  type WorkOrderRow,
  withOrder,
  workerRow,
  workOrderRow,
} from '#business/workOrders/list'
import { alert, html } from '#kit'
import { initWindowReady, save, t } from '#runtime'

initWindowReady({ plusReady })

/**
 * Needed beside the fee because the row is drawn the same way under both tabs.
 */
const stateTag = (order: WorkOrderRow) =>
  isPaid(order)
    ? html`<span class="tag tag-good">${t('listUnpaidWorkOrderInfo.txtPayed')}</span>`
    : html`<span class="tag tag-wait">${t('listUnpaidWorkOrderInfo.txtUnPay')}</span>`

function plusReady() {
  const list: ListScreen<WorkOrderRow> = new ListScreen<WorkOrderRow>({
    url: '/washing/workOrderInfo/ajax/loadUnpaidWorkOrderInfoList',
    key: orderKey,
    tabs: [
      {
        text: t('listUnpaidWorkOrderInfo.txtUnPay'),
        params: { payState: 0 },
        badge: 'uncheckWorkOrderCount',
        name: 'UnCheck',
      },
      { text: t('listUnpaidWorkOrderInfo.txtPayed'), params: { payState: 1 }, name: 'Checked' },
    ],
    // Both tabs ask for checkState 1; only payState differs, 0 or 1, and comes from the tab. The
    // tab's parameters stand last and would win over the ones before them.
    params: ({ startDate, endDate, cusComId, workStaffId }, tab) => ({
      ...given({ startDate, endDate, cusComId, workStaffId }),
      checkState: 1,
      ...tab.params,
    }),
    query: html`${dateRangeRow({ isWhole: true })} ${customerRow()} ${workerRow()}`,
    row: (order) =>
      workOrderRow(order, html`<p class="amount">${feeOf(order)}</p>${stateTag(order)}`),
    open: (order) => withOrder('/html/washing/workOrderInfo/showWorkOrderInfo.html', order),
    empty: t('listWorkOrderInfo.msgEmpty'),
    agreedTo: owed,
    ticks: batchPayment({
      texts: {
        begin: t('listUnpaidWorkOrderInfo.btnBatchPay'),
        title: t('listUnpaidWorkOrderInfo.btnBatchPay'),
        pay: t('listUnpaidWorkOrderInfo.btnSavePay'),
        cancel: t('common.btnCancel'),
        nothingTicked: t('listUnpaidWorkOrderInfo.msgNotSelectOrder'),
      },
      // Orders that are paid already are kept out of a batch payment.
      can: (order) => !isPaid(order),
      // The ids arrive as orderIds but are sent as workOrderIds; whatever else was entered for the
      // payment is passed on unchanged.
      async pay({ orderIds, ...payment }, button) {
        const saved = await save({
          url: '/order/orderInfo/ajax/saveManualBatchPayWorkOrder',
          type: 'get',
          button,
          data: { ...payment, workOrderIds: orderIds },
          questions: {},
        })
        // Undefined reports that nothing was booked; true follows only after the message about the
        // save has been answered.
        if (!saved) return undefined
        await alert(t('common.msgSaveSuccess'))
        return true
      },
      // A function, because list has no value yet while its own constructor runs: naming it here
      // directly would throw. It may therefore be called only once the constructor has returned.
      list: () => list,
    }),
  })
}
