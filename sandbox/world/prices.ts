// Prices that are agreed: of washing, and the piece prices of departments, as forms send them and as they are stored.
import type { DeptPrice, ProductInfo } from '#business/products'
import { charge } from './balances'
import { dropOldBill } from './billing'
import { worthOf } from './newWorkOrder'
import type { World } from './world'

/** As they are sent; a price that isn't stored yet has no `refId`. */
export type PriceFields = Partial<Record<'refId' | 'deptId' | 'price' | 'percent', unknown>>

/** The rows of a form: "priceList[0].deptId" and so on. */
export function readPrices(params: { text(name: string): string }): PriceFields[] {
  const rows: PriceFields[] = []
  for (let row = 0; params.text(`priceList[${row}].deptId`); row++) {
    const read = (name: string) => params.text(`priceList[${row}].${name}`)
    const price = read('newPrice') || read('price')
    rows.push({ refId: read('refId'), deptId: read('deptId'), price })
  }
  return rows
}

/** What isn't sent stays as it was. */
export function storedPrices(world: World, sent: PriceFields[], before: DeptPrice[]): DeptPrice[] {
  const stored = [...world.companyProducts.rows, ...world.products.rows]
  let refId = Math.max(0, ...stored.flatMap(({ priceList }) => priceList.map((row) => row.refId)))
  return sent.map(({ refId: id, deptId, price, percent }) => {
    const old = before.find((row) => row.deptId === Number(deptId))
    return {
      refId: Number(id) || ++refId,
      deptId: Number(deptId),
      price: Number(price) || 0,
      percent: Number(percent ?? old?.percent) || 0,
    }
  })
}

/** A new price holds for new orders; one that was agreed late, for those without any, too. */
export function priceLate(world: World, { productId, washingPrice }: ProductInfo) {
  for (const order of world.workOrders.where(({ state }) => state === 1)) {
    const lines = order.workOrderDetailList.filter(
      (line) => line.productId === productId && !line.washingPrice,
    )
    if (!lines.length || !washingPrice) continue
    for (const line of lines) line.washingPrice = washingPrice
    order.washingAmount = worthOf(order)
    charge(world, order)
    dropOldBill(world, order)
  }
}
