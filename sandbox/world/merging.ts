// A kind of linen goes by being merged into another one, which takes over everything that belongs to it.
import type { CompanyProductInfo, ProductInfo } from '#business/products'
import { productFor } from './linen'
import { changeLoose } from './receipts'
import type { World } from './world'

/** A customer's product: its owed pieces, its lines on work orders, its linen and its place in hotel rooms pass to another one of the customer. */
export function mergeCustomerProducts(world: World, from: ProductInfo, into: ProductInfo) {
  into.oweCount += from.oweCount
  into.deductQty += from.deductQty
  from.state = 3
  const { productId, productName, refProductId, refSysProductId, spec, color } = into
  const lines = world.workOrders.rows.flatMap((order) => order.workOrderDetailList)
  for (const line of lines.filter((each) => each.productId === from.productId)) {
    Object.assign(line, { productId, productName, refProductId, refSysProductId, spec, color })
  }
  for (const line of world.roomLinen.where((each) => each.productId === from.productId)) {
    Object.assign(line, { productId, productName, refProductId })
  }
  const { cusComId, cusDeptId } = from
  for (const chip of world.chips.where((each) => each.productId === from.refProductId)) {
    if (chip.cusComId !== cusComId || chip.cusDeptId !== cusDeptId) continue
    Object.assign(chip, { productId: refProductId, refSysProductId })
  }
}

/** A company's product: besides, what customers have agreed for it, and what is packed, booked in or moved of it. */
export function mergeProducts(world: World, from: CompanyProductInfo, into: CompanyProductInfo) {
  const { comProductId, productName, refSysProductId, spec, color } = into
  const isOld = (id: number) => id === from.comProductId
  const asCustomers = { refProductId: comProductId, productName, refSysProductId, spec, color }
  for (const product of world.products.where((each) => isOld(each.refProductId))) {
    const other = product.state === 1 && productFor(world, product, comProductId)
    if (other) mergeCustomerProducts(world, product, other)
    // Whoever has only the old one keeps its price.
    else Object.assign(product, asCustomers)
  }
  for (const { workOrderDetailList } of world.workOrders.rows) {
    for (const line of workOrderDetailList) {
      if (isOld(line.refProductId)) Object.assign(line, asCustomers)
    }
  }
  for (const chip of world.chips.where((each) => isOld(each.productId))) {
    Object.assign(chip, { productId: comProductId, refSysProductId })
  }
  const packed = [
    ...world.outOrders.rows.flatMap((order) => order.workOutOrderDetailList),
    ...world.repairOrders.rows.flatMap((order) => order.workRepairOrderDetailList),
  ]
  for (const pack of [...world.packs.rows, ...packed].filter((each) => isOld(each.productId))) {
    Object.assign(pack, { productId: comProductId, productName })
  }
  for (const { detailList } of world.receipts.rows) {
    for (const line of detailList) {
      if (isOld(line.productId)) Object.assign(line, { productId: comProductId, productName })
    }
  }
  for (const line of world.noteLines.where((each) => isOld(each.productId))) {
    Object.assign(line, { productId: comProductId, productName })
  }
  for (const pile of world.loose.where((each) => isOld(each.productId))) {
    changeLoose(world, pile.storageId, comProductId, pile.qty)
    world.loose.remove(pile.id)
  }
  for (const { storageTransferOrderDetailList } of world.transfers.rows) {
    for (const line of storageTransferOrderDetailList) {
      if (isOld(line.refProductId)) Object.assign(line, { refProductId: comProductId, productName })
    }
  }
  from.state = 3
}
