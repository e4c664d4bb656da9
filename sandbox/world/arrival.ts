// The goods of a delivery note arrive: a hotel signs for them, a washing company books them into a storage of its own.
import type { CompanyProductInfo } from '#business/products'
import { now } from './calendar'
import { chipsOn, linesOf, looseOn } from './deliveryNotes'
import { customerProduct, newProduct } from './linen'
import type { Note, NoteChip, NoteLine } from './notes'
import type { Person } from './people'
import { bookIn, countIn, receivedLine } from './receipts'
import { productChosen } from './register'
import type { World } from './world'

/** What the customer has that is like the product of a line, if anything. */
export function matchOf(
  { companyProducts }: World,
  comId: number,
  { productId }: NoteLine,
): CompanyProductInfo | undefined {
  const { refSysProductId, productName, spec } = companyProducts.get(productId)!
  const own = companyProducts.where((each) => each.comId === comId && each.state === 1)
  return (
    own.find((each) => refSysProductId && each.refSysProductId === refSysProductId) ??
    own.find((each) => each.productName === productName && each.spec === spec)
  )
}

/** A product that the customer hasn't had yet becomes one of its own. */
function adopt(world: World, comId: number, { productId }: NoteLine): CompanyProductInfo {
  const { refSysProductId, productName, spec, color, unit, workType } =
    world.companyProducts.get(productId)!
  const kind = { productName, spec, color, unit, workType, refSysProductId }
  return (
    productChosen(world, comId, 0, refSysProductId) ??
    world.companyProducts.add(newProduct({ comId, ...kind }))
  )
}

interface Booking {
  storageId: number
  note?: string
  /** The pieces that were read; without them, all that is still missing is believed to be there. */
  readCodes?: Set<string>
  /** As what the customer books lines in, by their ids. */
  products?: Map<number, CompanyProductInfo | undefined>
  createTime?: string
}

/** Books in what hasn't come before, and answers how many pieces that is. */
export function bookInNote(world: World, staff: Person, note: Note, booking: Booking): number {
  const { storageId, readCodes, products, createTime = now() } = booking
  const more = {
    note: booking.note ?? '',
    cusComId: note.comId,
    cusComName: world.companies.get(note.comId)!.comName,
    createTime,
  }
  let count = 0
  for (const line of linesOf(world, note)) {
    const chips = chipsOn(world, line).filter(
      ({ chipCode, hasArrived }) => !hasArrived && (!readCodes || readCodes.has(chipCode)),
    )
    const loose = readCodes ? 0 : looseOn(world, line)
    if (!chips.length && !loose) continue
    const product =
      products?.get(line.id) ?? matchOf(world, staff.comId, line) ?? adopt(world, staff.comId, line)
    const { comProductId: productId, refSysProductId } = product
    if (chips.length) {
      const codes = chips.map(({ chipCode }) => chipCode)
      const as = { productId, refSysProductId, storageId }
      bookIn(world, staff, codes, as, { price: line.price, ...more })
    }
    if (loose) {
      const detailList = [receivedLine(product, loose, line.price)]
      countIn(world, staff, { storageId, detailList, ...more })
    }
    count += arrive(line, chips, loose)
  }
  if (count) log(note, staff, createTime, `${staff.nickname}入库${count}件`, count)
  return count
}

/** A hotel signs for all of it: the linen is its own from now on. */
export function signFor(
  world: World,
  staff: Person,
  note: Note,
  { signContent = '', createTime = now() } = {},
) {
  const { cusComId, cusDeptId } = note
  let count = 0
  for (const line of linesOf(world, note)) {
    const chips = chipsOn(world, line).filter(({ hasArrived }) => !hasArrived)
    for (const { chipCode } of chips) {
      const here = { place: 'customer', atComId: cusComId, cusComId, cusDeptId }
      Object.assign(world.chips.get(chipCode)!, here)
    }
    count += arrive(line, chips, looseOn(world, line))
    customerProduct(world, note, line.productId)
  }
  const { staffId: receiveStaffId, nickname: receiveStaffName } = staff
  Object.assign(note, { receiveStaffId, receiveStaffName, signContent })
  log(note, staff, createTime, `${staff.nickname}签收${count}件`, count)
}

function arrive(line: NoteLine, chips: NoteChip[], loose: number): number {
  for (const chip of chips) Object.assign(chip, { hasArrived: true, chipState: 1 })
  line.receivedQty += chips.length + loose
  return chips.length + loose
}

function log(note: Note, staff: Person, createTime: string, text: string, count: number) {
  note.receivedQty += count
  note.orderState = note.receivedQty < note.totalQty ? 2 : 4
  Object.assign(note, {
    receiveTime: createTime,
    updateTime: createTime,
    updateUser: staff.staffId,
  })
  note.logList.push({ createTime, note: text })
}
