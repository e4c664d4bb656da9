// The work orders of one customer, whom the address names.
import { approvalTabs, dateRangeRow, ListScreen, orderTypeRow, staffOrderList } from '#blocks'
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
