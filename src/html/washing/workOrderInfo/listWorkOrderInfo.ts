// The orders that a member of the washing company's staff has to do with; they can be cancelled and corrected here.

import { ListScreen, type RowAction } from '#blocks/list'
import { isByHand } from '#business/workOrders'
import {
  approvalTabs,
  staffOrderList,
  type WorkOrderRow,
  withOrder,
} from '#business/workOrders/list'
import { alert, confirm } from '#kit'
import { empty, initWindowReady, isCode, openUrl, save, t, UrlParam } from '#runtime'

initWindowReady({ plusReady })

let list: ListScreen<WorkOrderRow>

function plusReady() {
  list = new ListScreen({
    ...staffOrderList({ showAll: empty(UrlParam.param('showAll')) }),
    tabs: approvalTabs(),
    // The server has the last word; these are the rows where it can agree.
    actions: (order) => {
      const isOpen = isCode(order.checkState, 0)
      return [
        ...(isByHand(order) && (isOpen || isCode(order.applyState, 2)) ? [edit(order)] : []),
        ...(isOpen ? [cancel(order)] : []),
      ]
    },
  })
}

const edit = (order: WorkOrderRow): RowAction => ({
  text: t('common.btnEdit'),
  css: 'btn-edit',
  tap: () => openUrl(withOrder('/html/washing/workOrderInfo/editWorkOrderInfo.html', order), true),
})

const cancel = (order: WorkOrderRow): RowAction => ({
  text: t('listWorkOrderInfo.btnCancelOrder'),
  css: 'btn-cancel',
  danger: true,
  tap: (button) => cancelOrder(order, button),
})

async function cancelOrder(order: WorkOrderRow, button: HTMLElement) {
  const title = t('common.msgTitle')
  const isSure = () => confirm(t('listWorkOrderInfo.msgConfirmDelete'), { title, danger: true })
  const saved = await save({
    url: '/washing/workOrderInfo/ajax/updateState',
    type: 'get',
    button,
    data: async () => ((await isSure()) ? { orderId: order.orderId, state: 3 } : undefined),
    questions: {},
  })
  if (!saved) return
  await alert(t('listWorkOrderInfo.msgDeleteSuccess'))
  list.remove(order)
  list.reloadActive()
}
