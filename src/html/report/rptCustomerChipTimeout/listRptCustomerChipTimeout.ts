// Earlier counts of linen that customers had kept too long.
import { ListScreen } from '#blocks/list'
import {
  type RptCustomerChipTimeout,
  snapshotCalls,
  snapshotText,
} from '#business/chipReports/timeouts'
import { html, nothing } from '#kit'
import { fact, initWindowReady } from '#runtime'

initWindowReady({
  plusReady() {
    // The address and the texts come from the business module that the pages for adding, editing
    // and showing a count also use, so a change there reaches all of them.
    new ListScreen<RptCustomerChipTimeout>({
      url: snapshotCalls.list,
      // The id is encoded, as it becomes part of an address.
      open: ({ id }) =>
        `/html/report/rptCustomerChipTimeout/showRptCustomerChipTimeout.html?id=${encodeURIComponent(id)}`,
      // A total of 0, a missing one or a text that is no number leaves out the side of the row.
      // Any other total is shown just as it came, since `Number` serves for the test alone.
      row: ({ cusComName, createTime, totalQty, intervalDay }) =>
        html`<div>
            <h3>${cusComName}</h3>
            <p>${fact(snapshotText('lblCounted'), createTime)}</p>
            <p>${fact(snapshotText('lblDays'), intervalDay)}</p>
          </div>
          ${
            Number(totalQty)
              ? html`<div class="side">
                  <small>${snapshotText('lblTotal')}</small><br /><b class="amount">${totalQty}</b>
                </div>`
              : nothing
          }`,
    })
  },
})
