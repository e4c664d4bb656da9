/*
 * Builds the options for a list of complaints, in one form for washing companies and one for
 * customers. `reader` decides on the filters and on what a row says, while the screen that opens
 * for a complaint depends on who is logged in, by way of `isAnswering`. The returned type leaves
 * out actions and deletion.
 */
import { choiceRow, dateRangeRow } from '#blocks/form'
import type { ListScreenOptions } from '#blocks/list'
import {
  type ComComplaintInfo,
  complaintCalls,
  complaintTag,
  isAnswering,
} from '#business/complaints'
import { html, nothing } from '#kit'
import { fact, t } from '#runtime'

const text = (key: string) => t(`listComComplaintInfo.${key}`)

/**
 * An empty value drops the whole paragraph, so that no label stands there with nothing after it.
 */
const line = (label: string, value: string) =>
  value ? html`<p>${fact(text(label), value)}</p>` : nothing

/** `reader` is whose list it is: the customer sees only its own complaints. */
export function complaintList(
  reader: 'washer' | 'customer',
): Omit<ListScreenOptions<ComComplaintInfo>, 'actions' | 'deletion'> {
  const isCustomers = reader === 'customer'
  const choices = (name: string, label: string, choices: string) =>
    choiceRow({ name, label: text(label), choices, all: t('common.txtAll') })
  return {
    url: `${complaintCalls}loadComComplaintInfoList`,
    queryTitle: text('dlgQueryTitle'),
    query: html`${choices('complaintType', 'lblComplaintType', 'complaint_type')}
      ${choices('complaintState', 'lblComplaintState', 'complaint_state')}
      ${isCustomers ? nothing : dateRangeRow()}`,
    // The heading is what tells the rows apart for the reader: the type for a customer, the
    // customer's name for a washing company, which then finds the type on a line below.
    row: (complaint) =>
      html`<div>
          <h3>${isCustomers ? complaint.complaintTypeName : complaint.cusComName}</h3>
          ${isCustomers ? nothing : line('lblComplaintType', complaint.complaintTypeName)}
          ${line('lblCreateTime', complaint.createTime)}
          ${line('lblCurrentStaff', complaint.currentNickname)}
        </div>
        <div class="side">${complaintTag(complaint)}</div>`,
    open: ({ id }) =>
      isAnswering()
        ? `/html/company/comComplaintInfo/showComComplaintInfo.html?id=${id}`
        : `/html/company/comComplaintInfo/showComComplaintInfo_customer.html?id=${id}`,
  }
}
