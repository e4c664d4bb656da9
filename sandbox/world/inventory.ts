// How much linen there is of each kind, counted by its chips, and what has none.
import type { CustomerCount, GoodsCount, StorageCount } from '#business/storages/inventory'
import type { Chip, Linen } from './linen'
import type { Receipts } from './receipts'
import { groupBy } from './table'

type Goods = Linen & Receipts

/** By where each piece of a storage is; linen that belongs to a customer goes round between it and the laundry. */
const isOut = ({ place }: Chip) => place === 'customer' || place === 'under way'
const isNew = (chip: Chip) => chip.cusComId === 0 && !isOut(chip)
const isBack = (chip: Chip) => chip.cusComId !== 0 && !isOut(chip)

/** What can leave a storage: linen of the company's own that lies there. */
export const isStock = (storageId: number) => (chip: Chip) =>
  chip.storageId === storageId && chip.state === 1 && isNew(chip)

function pilesOf({ chips, companyProducts, loose }: Goods, storageId: number) {
  const held = chips.where((chip) => chip.storageId === storageId && chip.state === 1)
  const piles = groupBy(held, (chip) => chip.productId)
  const uncounted = new Map(
    loose
      .where((pile) => pile.storageId === storageId && pile.qty > 0)
      .map(({ productId, qty }) => [productId, qty]),
  )
  return [...new Set([...piles.keys(), ...uncounted.keys()])].map((id) => {
    const pile = piles.get(id) ?? []
    const withoutChips = uncounted.get(id) ?? 0
    return {
      name: companyProducts.get(id)!.productName,
      total: pile.length + withoutChips,
      out: pile.filter(isOut).length,
      isNew: pile.filter(isNew).length + withoutChips,
      back: pile.filter(isBack).length,
    }
  })
}

export const countChips = (world: Goods, storageId: number): StorageCount[] =>
  pilesOf(world, storageId).map(({ name, total, out, isNew, back }) => ({
    product_name: name,
    total,
    notoutcnt: isNew,
    getcnt: back,
    cuscnt: out,
  }))

export const countGoods = (world: Goods, storageId: number): GoodsCount[] =>
  pilesOf(world, storageId).map(({ name, total, out, isNew, back }) => ({
    productName: name,
    totalQty: total,
    unknownInQty: 0,
    outedQty: out,
    systemQty: isNew,
    workCheckQty: back,
  }))

/** What a customer has, or one of its departments. */
export const countOfCustomer = (
  world: Goods,
  cusComId: number,
  isCounted: (cusDeptId: number) => boolean = () => true,
): CustomerCount[] =>
  world.products
    .where((each) => each.cusComId === cusComId && each.state === 1 && isCounted(each.cusDeptId))
    .map(({ productName, refProductId, cusDeptId, oweCount }) => {
      const { length } = world.chips.where(
        (chip) =>
          chip.cusComId === cusComId &&
          chip.cusDeptId === cusDeptId &&
          chip.productId === refProductId &&
          chip.state === 1,
      )
      return {
        product_name: productName,
        total_qty: length,
        owe_count: oweCount,
        invqty: length - oweCount,
      }
    })
    // What a hotel brought along itself was never counted.
    .filter(({ total_qty }) => total_qty > 0)
