// Delivery notes: goods that leave a storage for a customer, with every piece that goes along. Where a piece is, the
// chips say; the note says which pieces are its own.

import type { CompanyProductInfo } from '#business/products'
import { now } from './calendar'
import { chipsToGo } from './leaving'
import type { Delivering, Note, NoteChip, NoteLine } from './notes'
import type { Person } from './people'
import { changeLoose } from './receipts'
import { groupBy } from './table'
import type { World } from './world'

export const linesOf = ({ noteLines }: Delivering, { id }: Pick<Note, 'id'>): NoteLine[] =>
  noteLines.where((line) => line.orderId === id && line.state === 1)

export const chipsOn = ({ noteChips }: Delivering, { id }: Pick<NoteLine, 'id'>): NoteChip[] =>
  noteChips.where((chip) => chip.detailId === id && chip.state === 1)

export const kept = (staff: Pick<Person, 'comId' | 'staffId'>, createTime = now()) =>
  ({
    comId: staff.comId,
    note: '',
    createTime,
    createUser: staff.staffId,
    updateTime: createTime,
    updateUser: staff.staffId,
    state: 1,
  }) as const

/** What is wanted on a line: a product, how many pieces of it, and those of them that were read. */
export interface WantedLine {
  product: CompanyProductInfo
  chipCodes: string[]
  realQty: number
  price: number
}

export const wanted = (
  product: CompanyProductInfo,
  chipCodes: string[],
  realQty = chipCodes.length,
  price = product.salePrice,
): WantedLine => ({ product, chipCodes, realQty, price })

export type NewNote = Pick<Note, 'storageId' | 'cusComId'> & Partial<Note>

/**
 * Makes a note, and its goods leave the storage. Of what nobody has read, pieces without chips go first, then whichever
 * lie there. Answers the product of which there isn't enough, with nothing changed.
 */
export function issue(
  world: World,
  staff: Person,
  given: NewNote,
  lines: WantedLine[],
): Note | CompanyProductInfo {
  const { storageId, cusComId, cusDeptId = 0, createTime = now() } = given
  const codes = lines.map(({ product, chipCodes, realQty }) =>
    chipsToGo(world, storageId, product.comProductId, realQty, chipCodes),
  )
  const short = codes.indexOf(undefined)
  if (short >= 0) return lines[short]!.product

  const base = kept(staff, createTime)
  const note = world.notes.add({
    ...base,
    storageName: world.storages.get(storageId)?.storageName ?? '',
    cusComName: world.companies.get(cusComId)?.comName ?? '',
    cusDeptId,
    cusDeptName: world.depts.get(cusDeptId)?.deptName ?? '',
    cusCredentialName: '',
    orderDate: createTime.slice(0, 10),
    orderType: 0,
    orderState: 0,
    sourceType: 1,
    totalQty: lines.reduce((sum, { realQty }) => sum + realQty, 0),
    receivedQty: 0,
    feeFlag: 0,
    mergeToOrderId: 0,
    refFacOrderId: 0,
    nickname: staff.nickname,
    staffId: 0,
    sendStaffName: '',
    sendTime: '',
    receiveStaffId: 0,
    receiveStaffName: '',
    receiveTime: '',
    signContent: '',
    contractState: 0,
    logList: [{ createTime, note: `${staff.nickname}创建出库单` }],
    ...given,
  })
  for (const [index, { product, chipCodes, realQty, price }] of lines.entries()) {
    const { comProductId: productId, productName, spec, color, unit } = product
    const line = world.noteLines.add({
      ...base,
      orderId: note.id,
      productId,
      productName,
      spec,
      color,
      unit,
      realQty,
      price,
      skuId: 0,
      skuName: spec,
      receivedQty: 0,
      qty: note.sourceType === 0 ? realQty : chipCodes.length,
      sourceType: chipCodes.length ? 1 : 0,
    })
    for (const chipCode of codes[index]!) {
      world.noteChips.add({ ...base, detailId: line.id, chipCode, chipState: 0, hasArrived: false })
    }
  }
  sendOut(world, note)
  return note
}

/** Pieces of a line without chips that haven't arrived. */
export function looseOn(world: Delivering, line: NoteLine): number {
  const chips = chipsOn(world, line)
  const arrived = chips.filter(({ hasArrived }) => hasArrived).length
  return line.realQty - chips.length - (line.receivedQty - arrived)
}

/** What hasn't arrived leaves the storage; `by` 1 brings it back there. */
function move(world: World, note: Note, by: 1 | -1) {
  const { storageId, comId, cusComId } = note
  const where =
    by > 0 ? { place: 'storage', atComId: comId } : { place: 'under way', atComId: cusComId }
  for (const line of linesOf(world, note)) {
    for (const { chipCode, hasArrived } of chipsOn(world, line)) {
      if (!hasArrived) Object.assign(world.chips.get(chipCode)!, { ...where, storageId })
    }
    const loose = looseOn(world, line)
    if (loose) changeLoose(world, storageId, line.productId, loose * by)
  }
}

const sendOut = (world: World, note: Note) => move(world, note, -1)
const fetchBack = (world: World, note: Note) => move(world, note, 1)

/** An order counts what was sent for it; `by` -1 takes back what hasn't arrived. */
export function countForOrder(world: World, note: Note, by: 1 | -1) {
  const order = world.supplyOrders.get(note.refFacOrderId)
  if (!order) return
  for (const { productId, realQty, receivedQty } of linesOf(world, note)) {
    const { refSysProductId } = world.companyProducts.get(productId)!
    const ordered = order.facOrderDetailList.find((each) => each.productId === refSysProductId)
    const count = (realQty - receivedQty) * by
    order.outedQty += count
    if (ordered) ordered.outedQty += count
  }
  const [confirmed, sent] = [1, 2] as const
  if (order.orderState === confirmed && order.outedQty) order.orderState = sent
  else if (order.orderState === sent && !order.outedQty) order.orderState = confirmed
}

/** Deleted, what is still on its way returns to the storage. Notes that were merged into it stand for themselves again. */
export function withdraw(world: World, note: Note) {
  fetchBack(world, note)
  countForOrder(world, note, -1)
  note.state = 3
  for (const part of world.notes.where((each) => each.mergeToOrderId === note.id)) {
    part.mergeToOrderId = 0
    sendOut(world, part)
  }
}

/** What stands on notes, a line for each product. */
export const goodsOn = (world: World, notes: Note[]): WantedLine[] =>
  [
    ...groupBy(
      notes.flatMap((note) => linesOf(world, note)),
      ({ productId }) => productId,
    ),
  ].map(([id, lines]) => ({
    product: world.companyProducts.get(id)!,
    chipCodes: lines.flatMap((line) => chipsOn(world, line)).map(({ chipCode }) => chipCode),
    realQty: lines.reduce((sum, { realQty }) => sum + realQty, 0),
    price: lines[0]!.price,
  }))

/** Several notes of one customer become one; the customer gets what the new one says. */
export function merge(
  world: World,
  staff: Person,
  parts: Note[],
  given: NewNote,
  lines: WantedLine[],
): Note | CompanyProductInfo {
  for (const part of parts) fetchBack(world, part)
  const note = issue(world, staff, given, lines)
  for (const part of parts) {
    if ('orderState' in note) part.mergeToOrderId = note.id
    else sendOut(world, part)
  }
  return note
}
