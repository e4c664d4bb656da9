// The work orders of one customer, whom the address names.

import { dateRangeRow } from '#blocks/form'
import { ListScreen } from '#blocks/list'
import { approvalTabs, orderTypeRow, staffOrderList } from '#business/workOrders/list'
import { html } from '#kit'
import { initWindowReady, UrlParam } from '#runtime'

initWindowReady({ plusReady })

function plusReady() {
  const address = UrlParam.texts()
  new ListScreen({
    ...staffOrderList({ opType: 0, showAll: address.showAll || 1 }),
    tabs: approvalTabs(),
    query: html`${dateRangeRow(address)} ${orderTypeRow()}`,
  })
}
