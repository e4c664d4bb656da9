// A statement's linen, day by day: what was counted, and what it comes to.
import { byDay, dayColumns, withMark } from '#blocks/dayGrid'
import { reportTable } from '#blocks/report'
import type {
  DeptStatement,
  RepInfo,
  ReportInfo,
  StatementDay,
  StatementLine,
} from '#business/statements'
import { html, type TemplateResult } from '#kit'
import { addAmounts, isCode, t, toFixed } from '#runtime'

const text = (key: string) => t(`showReportCustomerDetail.${key}`)

/** Washing companies see corrections below zero in each cell; their customers only what counts. */
export type GridLook = 'company' | 'customer'

interface Row {
  line: StatementLine
  days: ReturnType<typeof byDay>
  pieces: number
  price: string
  amount: number
}

/** Unreadable counts are none. */
function daysOf({ statisticsContent }: StatementLine): StatementDay[] {
  try {
    const days = JSON.parse(statisticsContent)
    return Array.isArray(days) ? days : []
  } catch {
    return []
  }
}

function rowOf(line: StatementLine, { workOrderBillType }: RepInfo): Row[] {
  const entries = daysOf(line).map(({ orderDate, cnt, backCnt }) => ({
    date: String(orderDate),
    counts: [Number(cnt) || 0, Number(backCnt) || 0] as [number, number],
  }))
  if (!entries.length) return []
  const isLessRewash = isCode(workOrderBillType, 1)
  const pieces = entries.reduce(
    (sum, { counts: [count, back] }) => sum + count - (isLessRewash ? back : 0),
    0,
  )
  const price = Number(line.productPrice) ? toFixed(Number(line.productPrice), 2) : '0'
  const amount = Number(toFixed(pieces * Number(price), 2))
  return [{ line, days: byDay(entries), pieces, price, amount }]
}

const billTypeOf = ({ workOrderBillType }: RepInfo) =>
  t(isCode(workOrderBillType, 1) ? 'common.txtSendOrder' : 'common.txtGetOrder')

const dayOf = (date: string) => Number(date.slice(8, 10))

export function statementGrid(
  { repInfo, datas }: DeptStatement,
  { startDate, endDate }: Pick<ReportInfo, 'startDate' | 'endDate'>,
  look: GridLook,
): TemplateResult {
  const rows = (datas ?? []).flatMap((line) => rowOf(line, repInfo))
  const isCompany = look === 'company'
  const quantity = rows
    .filter(({ pieces }) => pieces > 0 || !isCompany)
    .reduce((sum, { pieces }) => sum + pieces, 0)
  const amount = Math.max(addAmounts(rows.map((row) => row.amount)), 0)
  return html`<h3>${repInfo.cusComName}（${text('lblWorkOrderBillType')}：${billTypeOf(repInfo)}）</h3>
    ${reportTable<Row>(
      {
        columns: [
          { title: t('common.thProduct'), pinned: 104, value: ({ line }) => line.productName },
          {
            title: text('thType'),
            value: ({ line }) => text(isCode(line.sourceType, 0) ? 'txtByHand' : 'txtScanned'),
          },
          ...dayColumns<Row>({
            first: dayOf(startDate),
            last: dayOf(endDate),
            rows,
            counts: ({ days }) => days,
            cell: withMark('∕', isCompany ? undefined : (count) => count > 0),
          }),
          {
            title: t('common.thTotalQty'),
            kind: 'count',
            matters: true,
            value: ({ pieces }) => pieces,
          },
          { title: t('common.thPrice'), kind: 'count', value: ({ price }) => price },
          {
            title: t('common.thRowSum'),
            kind: 'amount',
            matters: true,
            value: (row) => row.amount,
          },
        ],
        bands: [{ rows }],
        closing: `${text('lblAllQty')}：${quantity} ， ${text('lblAllAmount')}：${toFixed(amount, 2)}`,
      },
      { id: `tblReport_${repInfo.cusDeptId || 0}` },
    )}`
}
