// A statement's linen, day by day: what was counted, and what it comes to.
import { reportTable } from '#blocks/report'
import type {
  DeptStatement,
  RepInfo,
  ReportInfo,
  StatementDay,
  StatementLine,
} from '#business/statements'
import { type FeeRow, feeColumns, feeRow } from '#business/statements/fees'
import { html, type TemplateResult } from '#kit'
import {
  addAmounts,
  comma,
  fact,
  inBrackets,
  isCode,
  isZero,
  rowsInText,
  t,
  toFixed,
} from '#runtime'

const text = (key: string) => t(`showReportCustomerDetail.${key}`)

/** Washing companies see corrections below zero in each cell; their customers only what counts. */
export type GridLook = 'company' | 'customer'

/**
 * Gives a list of one row or none, so that `flatMap` in the caller drops products without entries.
 * Counts that are missing or no numbers become 0.
 */
function rowOf(line: StatementLine, { workOrderBillType }: RepInfo): FeeRow<StatementLine>[] {
  const entries = rowsInText<StatementDay>(line.statisticsContent).map(
    ({ orderDate, cnt, backCnt }) => ({
      date: String(orderDate),
      counts: [Number(cnt) || 0, Number(backCnt) || 0] as [number, number],
    }),
  )
  if (!entries.length) return []
  const isLessRewash = isCode(workOrderBillType, 1)
  // Without `isExact` the amount is worked out from the price as shown: 10 pieces at 0.333 come to
  // 3.30, not 3.33.
  return [feeRow(line, { entries, price: line.productPrice, isLessRewash })]
}

const billTypeOf = ({ workOrderBillType }: RepInfo) =>
  t(isCode(workOrderBillType, 1) ? 'common.txtSendOrder' : 'common.txtGetOrder')

/**
 * Cuts the day out of the text, so no time zone can shift it: "2024-05-03 23:59:59" gives 3. The
 * text has to begin with year, month and day in this form.
 */
const dayOf = (date: string) => Number(date.slice(8, 10))

export function statementGrid(
  { repInfo, datas }: DeptStatement,
  { startDate, endDate }: Pick<ReportInfo, 'startDate' | 'endDate'>,
  look: GridLook,
): TemplateResult {
  const rows = (datas ?? []).flatMap((line) => rowOf(line, repInfo))
  const isCompany = look === 'company'
  // For the company, rows at or below zero are left out; for the customer every row counts. Pieces
  // of 13, 4 and -4 make 17 for one and 13 for the other.
  const quantity = rows
    .filter(({ pieces }) => pieces > 0 || !isCompany)
    .reduce((sum, { pieces }) => sum + pieces, 0)
  // Unlike the quantity, this adds all rows for both looks. A sum below zero is shown as 0.00,
  // though single rows keep their minus.
  const amount = Math.max(addAmounts(rows.map((row) => row.amount)), 0)
  return html`<h3>${repInfo.cusComName}${inBrackets(fact(text('lblWorkOrderBillType'), billTypeOf(repInfo)))}</h3>
    ${reportTable(
      {
        columns: feeColumns({
          rows,
          first: dayOf(startDate),
          last: dayOf(endDate),
          product: ({ productName }) => productName,
          type: {
            title: text('thType'),
            value: ({ sourceType }) => text(isZero(sourceType) ? 'txtByHand' : 'txtScanned'),
          },
          mark: '∕',
          isShown: isCompany ? undefined : (count) => count > 0,
        }),
        bands: [{ rows }],
        closing: `${fact(text('lblAllQty'), quantity)}${comma(' ， ')}${fact(text('lblAllAmount'), toFixed(amount, 2))}`,
      },
      { id: `tblReport_${repInfo.cusDeptId || 0}` },
    )}`
}
