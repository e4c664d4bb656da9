// Linen that was counted at customers. Counting moves nothing.
import type { StgCheckOrderDetail, StgCheckOrderInfo } from '#business/storages'
import type { Calendar } from './calendar'
import type { Linen } from './linen'
import type { People, Person } from './people'
import { groupBy, Table } from './table'

/**
 * Writes down what was counted at a customer, and builds two sample counts from the linen that
 * lies there. `makeStockChecks` groups a customer's chips by product and hands the lines to
 * `writeDown`, which looks up the names, adds up the total and stores the record. Both work on one
 * table, which is returned at the end.
 */
export interface StockCheck extends StgCheckOrderInfo {
  comId: number
  /** Those that were read. */
  chipCodes: string[]
}

export interface StockChecks {
  stockChecks: Table<StockCheck, 'id'>
}

type Counted = Pick<StockCheck, 'cusComId' | 'checkDate' | 'chipCodes'> & Partial<StockCheck>

const piecesOn = (lines: StgCheckOrderDetail[]): number =>
  lines.reduce((sum, { checkQty }) => sum + checkQty, 0)

/**
 * The total comes from `checkQty`, not from `scanQty`. The remaining given fields are spread last
 * and so replace defaults such as `checkState`. An unknown company or department leaves its name
 * empty.
 */
export function writeDown(
  { companies, depts, stockChecks }: People & StockChecks,
  { comId, nickname }: Pick<Person, 'comId' | 'nickname'>,
  { cusComId, cusDeptId = 0, stgCheckOrderDetailList = [], ...given }: Counted,
): StockCheck {
  return stockChecks.add({
    comId,
    nickname,
    cusComId,
    cusDeptId,
    stgCheckOrderDetailList,
    comType: companies.get(comId)?.comType ?? '',
    cusComName: companies.get(cusComId)?.comName ?? '',
    cusDeptName: depts.get(cusDeptId)?.deptName ?? '',
    storageId: 0,
    checkState: 0,
    totalQty: piecesOn(stgCheckOrderDetailList),
    state: 1,
    ...given,
  })
}

/** Two hotels were visited: one count is approved, in the other a few pieces couldn't be read. */
export function makeStockChecks(
  people: People,
  { chips, companyProducts }: Linen,
  calendar: Calendar,
): StockChecks {
  const known = { ...people, stockChecks: new Table<StockCheck, 'id'>('id', 1601) }
  const { payer, large, storekeeper } = people.cast
  for (const [customer, ago, missed] of [
    [payer, 33, 0],
    [large, 2, 3],
  ] as const) {
    const pieces = chips.where(
      ({ cusComId, place }) => cusComId === customer.comId && place === 'customer',
    )
    // Each product becomes one line, and `missed` is added to each of them: a pile of 10 with 3
    // missed gets `scanQty` 10 and `checkQty` 13.
    const kinds = [...groupBy(pieces, ({ productId }) => productId)]
    // The department is that of the first piece, so at least one piece must lie at the customer.
    writeDown(known, storekeeper, {
      cusComId: customer.comId,
      cusDeptId: pieces[0]!.cusDeptId,
      checkDate: calendar.day(ago),
      checkState: missed ? 0 : 1,
      chipCodes: pieces.map(({ chipCode }) => chipCode),
      stgCheckOrderDetailList: kinds.map(([productId, pile]) => ({
        productId,
        productName: companyProducts.get(productId)!.productName,
        scanQty: pile.length,
        checkQty: pile.length + missed,
      })),
    })
  }
  return { stockChecks: known.stockChecks }
}
