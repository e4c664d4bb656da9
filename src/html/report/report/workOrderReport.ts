// How much each department has collected from every customer, and delivered to it.
import { customerRow, dateRangeRow } from '#blocks/form'
import { ReportScreen } from '#blocks/report'
import { html } from '#kit'
import { type Answer, initWindowReady, rowsOf, t } from '#runtime'

const text = (key: string) => t(`workOrderReport.${key}`)

/** The customer first, then a value for each department. */
type Row = unknown[]

/**
 * Makes the report of one direction from the names of two fields in the answer: the one with the
 * departments and the one with the rows. Both tabs use it with their own pair. Columns follow the
 * order of the departments, and a row that isn't an array is dropped, since its values couldn't be
 * read by place.
 */
const matrix =
  (depts: 'getDeptList' | 'sendDeptList', rows: 'data' | 'sendDataList') => (answer: Answer) => ({
    columns: [
      { title: text('lblCustomer'), pinned: 128, value: ([customer]: Row) => customer },
      ...rowsOf<{ deptName: string }>(answer[depts] as []).map(({ deptName }, index) => ({
        title: deptName,
        kind: 'count' as const,
        sum: true,
        // Place 0 holds the customer, so departments start at 1: in ['A', 5, 7] the second
        // department has index 1 and reads 7. A row that is too short gives a blank.
        value: (row: Row) => row[index + 1] ?? '',
      })),
    ],
    bands: [{ rows: rowsOf<Row>(answer[rows] as []).filter(Array.isArray) }],
  })

initWindowReady({
  plusReady() {
    new ReportScreen<Row>({
      url: '/workOrderReport/ajax/loadWorkOrderReport',
      query: html`${customerRow({ sendsName: true })} ${dateRangeRow()}`,
      report: [
        { text: text('lblTabGet'), report: matrix('getDeptList', 'data') },
        { text: text('lblTabSend'), report: matrix('sendDeptList', 'sendDataList') },
      ],
    })
  },
})
