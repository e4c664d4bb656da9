// The orders that a member of the washing company's staff has to do with; they can be cancelled and corrected here.

import { ListScreen, type RowAction } from '#blocks/list'
import { isByHand } from '#business/workOrders'
import {
  approvalTabs,
  cancellation,
  staffOrderList,
  type WorkOrderRow,
  withOrder,
} from '#business/workOrders/list'
import { empty, initWindowReady, isCode, isZero, openUrl, t, UrlParam } from '#runtime'

initWindowReady({ plusReady })

// The server has the last word; these are the rows where it can agree.
const isOpen = (order: WorkOrderRow) => isZero(order.checkState)
const canEdit = (order: WorkOrderRow) =>
  isByHand(order) && (isOpen(order) || isCode(order.applyState, 2))

function plusReady() {
  new ListScreen({
    ...staffOrderList({ showAll: empty(UrlParam.param('showAll')) }),
    tabs: approvalTabs(),
    actions: (order) => (canEdit(order) ? [edit(order)] : []),
    deletion: { ...cancellation(), can: isOpen },
  })
}

const edit = (order: WorkOrderRow): RowAction => ({
  text: t('common.btnEdit'),
  css: 'btn-edit',
  tap: () => openUrl(withOrder('/html/washing/workOrderInfo/editWorkOrderInfo.html', order)),
})
