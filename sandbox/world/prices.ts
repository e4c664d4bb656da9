// The piece prices of departments, as forms send them and as they are stored.
import type { DeptPrice } from '#business/products'
import type { World } from './index'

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
