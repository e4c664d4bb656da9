// The work orders of one customer, whom the address names.

import { chosenRow, dateRangeRow } from '#blocks/form'
import { ListScreen } from '#blocks/list'
import { approvalTabs, orderTypeRow, staffOrderList } from '#business/workOrders/list'
import { html } from '#kit'
import { initWindowReady, t, UrlParam } from '#runtime'

initWindowReady({ plusReady })

function plusReady() {
  const address = UrlParam.texts()
  // An address without showAll, or with an empty one, asks for 1. The text '0' is truthy and is
  // passed on as it is. The tabs and the query replace any that staffOrderList brings.
  new ListScreen({
    ...staffOrderList({ opType: 0, showAll: address.showAll || 1 }),
    tabs: approvalTabs(),
    query: html`${fixedCustomer()} ${dateRangeRow(address)} ${orderTypeRow()}`,
  })
}

const fixedCustomer = () =>
  chosenRow({
    label: t('common.lblCusComName'),
    key: 'cusComId',
    name: 'cusComName',
    isFixed: true,
    // The customer is fixed, so a tap has nothing to choose.
    open() {},
  })
