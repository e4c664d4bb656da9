// How much of each kind of linen was collected and delivered, by chips and by hand, and its share of the whole.
import {
  choiceRow,
  chosenRow,
  customerRow,
  dateRangeRow,
  fieldValue,
  pickDeptInto,
  pickerRow,
  put,
} from '#blocks/form'
import type { Query } from '#blocks/list'
import { ReportScreen } from '#blocks/report'
import { ratio } from '#business/reports'
import { sourceTypes } from '#business/workOrders'
import { html } from '#kit'
import { type Answer, byId, initWindowReady, loadDepts, rowsOf, t } from '#runtime'

const text = (key: string) => t(`showProductWashingCountReport.${key}`)

/** Each count with the total of all kinds of linen, which stands beside the rows. */
const totals = {
  device_getCnt: 'totalDeviceGetCount',
  device_backCnt: 'totalDeviceBackCount',
  manual_getCnt: 'totalManualGetCount',
  manual_backCnt: 'totalManualBackCount',
  device_sendCnt: 'totalDeviceSendCount',
  manual_sendCnt: 'totalManualSendCount',
} as const

/**
 * The keys of `totals` are the only counts that `count` and `column` accept, so a new count has to
 * be entered there together with its total.
 */
type Count = keyof typeof totals
/**
 * Partial, since an answer may leave counts out; `count` takes those as 0.
 */
type Counts = Partial<Record<Count, number>>
type ProductRow = Counts & { name: string }

/**
 * Each value is made a number before it is added, so that texts aren't joined: '12', 3 and a
 * missing count give 15. What can't be read as a number counts as 0.
 */
const count = (row: Counts, ...names: Count[]) =>
  names.reduce((sum, name) => sum + (Number(row[name]) || 0), 0)
/**
 * The two back counts are added, not taken off: 10 and 2 by device with 5 and 1 by hand make 18.
 */
const collected = (row: Counts) =>
  count(row, 'device_getCnt', 'device_backCnt', 'manual_getCnt', 'manual_backCnt')
const delivered = (row: Counts) => count(row, 'device_sendCnt', 'manual_sendCnt')

/**
 * Gives the totals the same field names as a row, so `totalDeviceGetCount` of 40 becomes
 * `device_getCnt` of 40. That lets `count`, `collected` and `delivered` work on a row and on the
 * whole alike.
 */
const totalsIn = (answer: Answer): Counts =>
  Object.fromEntries(Object.entries(totals).map(([name, total]) => [name, answer[total]]))

/**
 * Names of the two fields that hold the chosen department. Clearing, drawing and picking all use
 * this object, so they can't drift apart.
 */
const dept = { key: 'cusDeptId', name: 'cusDeptName' }

/** Only customers with departments are asked for one. */
async function offerDepts(): Promise<void> {
  // The old department is cleared and its row hidden before anything is loaded, so it can't be
  // sent with another customer. The id is remembered across the wait: if customer 5 was replaced
  // by 8 meanwhile, the answer for 5 changes nothing. An answer without departments keeps the row
  // hidden, but no answer at all shows it.
  const customer = byId<HTMLInputElement>('cusComId')
  const row = byId('rowDept')
  const cusComId = customer.value
  for (const field of Object.values(dept)) put(field, '')
  row.hidden = true
  if (!cusComId) return
  const answer = await loadDepts({ cusComId })
  const hasNone = answer !== undefined && !answer.data?.length
  if (cusComId === customer.value && !fieldValue(dept.key)) row.hidden = hasNone
}

/**
 * The wrapper catches the change event that bubbles up from the customer's field; a customer set
 * without such an event would leave the departments as they were. The department picker reads the
 * customer when it is opened, not when the form is drawn.
 */
const query = () => html`<div @change=${(event: Event) =>
  (event.target as HTMLElement).id === 'cusComId' && offerDepts()}>
    ${customerRow({ sendsName: true })}
  </div>
  ${chosenRow({
    ...dept,
    label: text('lblCusDept'),
    sendsName: true,
    box: 'rowDept',
    isHidden: true,
    open: () => pickDeptInto(dept, { cusComId: fieldValue('cusComId') }),
  })}
  ${pickerRow({
    kind: 'staff',
    label: text('lblStaff'),
    key: 'staffId',
    name: 'staffName',
    sendsName: true,
  })}
  ${dateRangeRow()}
  ${choiceRow({
    name: 'sourceType',
    label: text('lblSourceType'),
    all: t('common.optAllType'),
    choices: sourceTypes().filter(({ value }) => value <= 2),
  })}`

/** The panel says everything else that was asked for. */
const today = ({ startDate, endDate }: Query) =>
  startDate || endDate ? html`` : html`<p class="muted">${text('txtToday')}</p>`

initWindowReady({
  plusReady() {
    new ReportScreen<ProductRow>({
      url: '/workOrderReport/ajax/loadProductWashingCountReport',
      queryTitle: text('dlgTitle'),
      query: query(),
      // Depends on the dates alone: with either of them filled in, the template is empty.
      summary: (_, asked) => today(asked),
      note: text('lblTip'),
      report(answer) {
        const rows = rowsOf<ProductRow>(answer.data)
        const whole = totalsIn(answer)
        // Cells come from the row, but the sum comes from the server's totals and isn't added up
        // from the rows.
        const column = (group: string, title: string, name: Count) => ({
          group: text(group),
          title,
          kind: 'count' as const,
          sum: count(whole, name),
          value: (row: ProductRow) => count(row, name),
        })
        // Uses the same function for the part and for the whole, so both cover the same counts: 18
        // collected of 90 is a fifth. No sum is given for it.
        const share = (group: string, of: (row: Counts) => number) => ({
          group: text(group),
          title: text('thRate'),
          kind: 'count' as const,
          value: (row: ProductRow) => ratio(of(row), of(whole), 0),
        })
        return {
          columns: [
            { title: t('common.thProduct'), pinned: 104, value: ({ name }) => name },
            column('thDevice', t('common.txtGet'), 'device_getCnt'),
            column('thDevice', text('thBack'), 'device_backCnt'),
            column('thManual', t('common.txtGet'), 'manual_getCnt'),
            column('thManual', text('thBack'), 'manual_backCnt'),
            share('thGetAll', collected),
            column('thSend', text('thShared'), 'device_sendCnt'),
            column('thSend', text('thByHand'), 'manual_sendCnt'),
            share('thSend', delivered),
            {
              title: t('common.thOwe'),
              kind: 'count',
              matters: true,
              sum: collected(whole) - delivered(whole),
              // Worked out here from the same counts as the shares: 18 collected and 15 delivered
              // leave 3. It falls below zero when more was delivered than collected.
              value: (row) => collected(row) - delivered(row),
            },
          ],
          bands: [{ rows }],
        }
      },
    })
  },
})
