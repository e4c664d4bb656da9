// Delivery notes of the last weeks, of every kind and in every state: from the laundry to its hotels, from the maker to
// laundries. What they bring was bought for it, so that all other linen lies where it lay.
import type { CompanyInfo } from '#business/companies'
import type { CompanyProductInfo } from '#business/products'
import { bookInNote, signFor } from './arrival'
import { goodsOn, issue, merge, type NewNote, type WantedLine, wanted } from './deliveryNotes'
import { handwriting } from './handwriting'
import type { Note } from './notes'
import type { Person } from './people'
import { changeLoose } from './receipts'
import { putOnList } from './sendLists'
import { beginSigning, newContract, sign } from './signing'
import { addPurchase, addRental } from './supplyOrders'
import type { World } from './world'

/** How many pieces of each kind, by its name. */
type Goods = Record<string, number>

/** Makes the notes of one company, from its main storage. */
class Sender {
  /**
   * The first storage found for the company of `staff`. It is looked up once, and both the linen
   * bought and the notes sent use it.
   */
  private readonly storageId: number

  constructor(
    private readonly world: World,
    private readonly staff: Person,
  ) {
    this.storageId = world.storages.find(({ comId }) => comId === staff.comId)!.storageId
  }

  /**
   * Buys the goods by name, then issues a note for them. `more` is spread last, so it can replace
   * the storage, customer or time given here.
   */
  send(customer: CompanyInfo, ago: number, goods: Goods, more: Partial<NewNote> = {}): Note {
    const { world, storageId } = this
    const createTime = world.calendar.time(ago, '09:30:00')
    const lines = Object.entries(goods).map(([name, count]) => {
      // Another company may have a product of the same name, so the company is compared too. A
      // name that this company doesn't have makes `buy` throw.
      const isMeant = (each: CompanyProductInfo) =>
        each.comId === this.staff.comId && each.productName === name
      return this.buy(world.companyProducts.find(isMeant)!, count)
    })
    const given = { storageId, cusComId: customer.comId, createTime, ...more }
    return issue(world, this.staff, given, lines) as Note
  }

  /**
   * The customer and department are taken from the first note, so the notes must belong to the
   * same ones and there must be at least one. The goods come from the notes themselves; nothing is
   * bought again.
   */
  merge(notes: Note[], ago: number): Note {
    const { cusComId, cusDeptId } = notes[0]!
    const createTime = this.world.calendar.time(ago, '11:00:00')
    const given = { storageId: this.storageId, cusComId, cusDeptId, createTime }
    return merge(this.world, this.staff, notes, given, goodsOn(this.world, notes)) as Note
  }

  /**
   * Brings new stock into the storage before the note is issued, and returns the line for it.
   * Products of work type 1 are counted loose and have no chips; others get a chip for each piece.
   */
  private buy(product: CompanyProductInfo, count: number): WantedLine {
    const { comProductId: productId, refSysProductId, workType, comId } = product
    const { storageId, world } = this
    if (workType === 1) {
      changeLoose(world, storageId, productId, count)
      return wanted(product, [], count)
    }
    // `put` has to run before the next code is made, because the number is the length of the
    // register: with 120 chips there, the first code ends in 120 and the next in 121.
    const codes = Array.from({ length: count }, () => {
      // Each is the next one in the register.
      const chipCode = `E2806894DD00${String(world.chips.rows.length).padStart(12, '0')}`
      const where = { storageId, place: 'storage', atComId: comId } as const
      // The linen belongs to no customer yet when it lies in the storage.
      const whose = { cusComId: 0, cusDeptId: 0 }
      world.chips.put({ chipCode, productId, refSysProductId, state: 1, ...whose, ...where })
      return chipCode
    })
    return wanted(product, codes)
  }
}

export function makeSampleNotes(world: World) {
  const { laundry, maker, payer, large, prepaid, guesthouse, storekeeper, drivers } = world.cast
  const time = (ago: number, at: string) => world.calendar.time(ago, at)
  // Takes the member at `index` among those of the company, so the result depends on the order in
  // which members were added.
  const staffOf = (company: CompanyInfo, index = 0) =>
    world.people.get(world.members.where(({ comId }) => comId === company.comId)[index]!.staffId)!
  // Writes a driver onto the note at 10:10, after the 09:30 at which `send` dates it.
  // `Object.assign` returns the note itself, so the call can be wrapped around `send` or its
  // result passed on.
  const claim = (note: Note, { staffId, nickname: sendStaffName }: Person, ago: number) =>
    Object.assign(note, {
      staffId,
      sendStaffName,
      sendTime: time(ago, '10:10:00'),
      orderState: 1,
    })

  // Two hotels sign electronically, one of them in a person's name; the large one signs on paper.
  newContract(world, [laundry.comId, payer.comId], {})
  const customer = { signType: 0, signUser: prepaid.linkName } as const
  newContract(world, [laundry.comId, prepaid.comId], { customer })
  newContract(world, [laundry.comId, large.comId], { contractType: 0 })

  // Both signers are kept under the laundry's `comId`, also the one that stands for the hotel.
  const known = { comId: laundry.comId, signType: 1, signUser: '' } as const
  const signer = { ...known, legalIdNo: '330106190001010017' }
  world.signers.add({
    ...signer,
    // Written down before the company changed its name.
    credentialComName: '杭州净澜洗涤有限公司',
    address: laundry.address,
    businessLicenseNo: '91330110MA2JLN5X7G',
    legalPerson: laundry.linkName,
    legalMobile: '13800001001',
    signPersonName: '林晓燕',
    cusRegMobile: '13800001002',
  })
  world.signers.add({
    ...signer,
    credentialComName: `${payer.comName}有限公司`,
    address: payer.address,
    businessLicenseNo: '91350100M000100Y43',
    legalPerson: payer.linkName,
    legalMobile: '13800002001',
    signPersonName: '叶青',
    cusRegMobile: '13800002002',
  })

  const ours = new Sender(world, storekeeper)
  // The large hotel's notes go to its first department.
  const cusDeptId = world.depts.find(({ comId }) => comId === large.comId)!.deptId

  // Sent at 09:30, claimed at 10:10 and signed for at 14:20 of the same day; the calls follow that
  // order.
  const signed = ours.send(large, 18, { '1.8米床单': 4, '1.8米被套': 4 }, { cusDeptId })
  claim(signed, drivers[0], 18)
  const signContent = handwriting()
  signFor(world, staffOf(large), signed, { signContent, createTime: time(18, '14:20:00') })
  const fresh = ours.send(prepaid, 12, { 浴袍: 3 }, { orderType: 2, note: '新品浴袍，首次送货' })
  const receipt = beginSigning(world, fresh, { createTime: time(12, '10:00:00') })
  sign(world, receipt, staffOf(prepaid), { signContent })
  ours.send(large, 9, { 地巾: 6 }, { orderType: 3, cusDeptId })
  claim(ours.send(large, 6, { 浴巾: 5 }, { cusDeptId, feeFlag: 1 }), drivers[1], 6)
  // The older note brings 4 towels and the other 3, with 4 pillowcases each, so the merged one
  // covers 7 and 8. It is dated 11:00, after the second note of that day.
  ours.merge(
    [4, 3].map((ago) => ours.send(payer, ago, { 枕套: 4, 浴巾: ago })),
    3,
  )
  const atPlatform = claim(ours.send(payer, 2, { '1.8米床单': 3 }), drivers[0], 2)
  beginSigning(world, atPlatform, { createTime: time(2, '10:30:00') })
  // Set after `claim`, which has put the note in state 1. Signing has begun here, but no call to
  // `sign` follows.
  atPlatform.orderState = 3
  ours.send(guesthouse, 1, { 台布: 8, 口布: 40 }, { sourceType: 0 })
  ours.send(payer, 1, { 面巾: 6 }, { orderType: 1 })
  // Two notes of today for one customer, so that they can stand on one list.
  const today = [3, 5].map((count) => ours.send(payer, 0, { '1.8米床单': count, 枕套: 4 }))
  const listed = goodsOn(world, today).map(({ product, realQty: qty, price }, index) => ({
    product_id: product.comProductId,
    productName: product.productName,
    qty,
    spec: product.spec,
    unit: product.unit,
    // Nobody has named a price for the last ones.
    ...(index ? {} : { price }),
  }))
  putOnList(world, storekeeper, today, listed)

  // The maker's customers book in what comes, some of it a day later.
  const theirs = new Sender(world, staffOf(maker, 1))
  // Skips the laundry's first storage, from which `ours` sends, and books the maker's linen into
  // the second.
  const [, storage] = world.storages.where(({ comId }) => comId === laundry.comId)
  const { storageId } = storage!
  const complete = theirs.send(laundry, 15, { 浴巾: 6, 口布: 10 })
  bookInNote(world, storekeeper, complete, { storageId, createTime: time(14, '16:00:00') })
  // The quantities sent must match those of the note `partly` below, which refers to this order by
  // its id.
  const refFacOrderId = order(world, 7, { 浴巾: 6, 面巾: 4 }).id
  newContract(world, [maker.comId, laundry.comId], {
    title: `采购签收单${refFacOrderId}`,
    contractState: 0,
    sourceType: 5,
    sourceRefId: refFacOrderId,
  })
  // Nothing has been sent of this order, so its lines stand at 0 of 30.
  order(world, 2, {})
  rent(world, payer, 1)
  // A rental of about three years that ran out five days ago, beside the one of yesterday.
  newContract(world, [laundry.comId, payer.comId], {
    title: '布草租洗合同',
    sourceType: 7,
    sourceRefId: rent(world, payer, 1100).id,
    startDate: world.calendar.day(1100),
    endDate: world.calendar.day(5),
    expiredFlag: 1,
  })
  const partly = theirs.send(laundry, 5, { 浴巾: 6, 面巾: 4 }, { refFacOrderId })
  const [towels] = goodsOn(world, [partly])
  // Just the chips of the first product on the note count as read, so those of the other product
  // are missing when it is booked in.
  const readCodes = new Set(towels!.chipCodes)
  bookInNote(world, storekeeper, partly, { storageId, readCodes, createTime: time(4, '15:10:00') })
  // No `bookInNote` follows, so this one is still to arrive.
  theirs.send(laundry, 1, { '1.8米床单': 5, 枕套: 8, 椅套: 12 })
}

/** Towels that the laundry has ordered from the maker, with what has been sent of them. */
function order(world: World, ago: number, sent: Goods) {
  const { maker, laundry } = world.cast
  // Matches bath towels and face towels, and no other kind: 地巾 begins with neither character.
  const kinds = world.templates.where(({ productName }) => /^[浴面]巾$/.test(productName))
  // A kind that `sent` doesn't name counts as 0. With 6 and 4 sent of 30, 24 and 26 are still to
  // come.
  const lines = kinds.map(({ sysProductId: productId, ...kind }) => ({
    ...kind,
    productId,
    qty: 30,
    outedQty: sent[kind.productName] ?? 0,
  }))
  return addPurchase(world, { comId: maker.comId, cusComId: laundry.comId }, lines, {
    useChip: 1,
    note: '请送到后门',
    createTime: world.calendar.time(ago, '08:50:00'),
  })
}

/** Linen that a hotel rents of the laundry, and has. */
function rent(world: World, { comId: cusComId }: CompanyInfo, ago: number) {
  const [kind] = world.templates.where(({ productName }) => productName === '浴巾')
  const { sysProductId: productId, ...product } = kind!
  // Ordered and sent are both 40, so the hotel has the whole rental.
  const lines = [{ ...product, productId, washingPrice: 1.8, qty: 40, outedQty: 40 }]
  return addRental(world, { comId: world.cast.laundry.comId, cusComId }, lines, {
    createTime: world.calendar.time(ago, '09:20:00'),
  })
}
