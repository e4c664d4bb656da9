// Soiled linen is read by its chips: whose it is, what can be collected, and the orders that come of it.
import type { CompanyInfo } from '#business/companies'
import type { DeptInfo } from '#business/staff'
import { now } from './calendar'
import { type Chip, customerProduct } from './linen'
import { newSubmit, newWorkOrder, type WorkOrder } from './newWorkOrder'
import { type Person, termsOf } from './people'
import { countOwed } from './stock'
import { groupBy } from './table'
import type { World } from './world'

interface ReadChips {
  /** In use, by the customer they belong to; 0 for linen that nobody has yet. */
  inUse: Map<number, Chip[]>
  /** Collected before, or clean in a storage. */
  taken: Chip[]
  /** Codes that aren't registered, or scrapped. */
  unknown: string[]
}

export function sortByCustomer(world: World, codes: string[]): ReadChips {
  const read: ReadChips = { inUse: new Map(), taken: [], unknown: [] }
  for (const code of new Set(codes.map((each) => each.toUpperCase()))) {
    const chip = world.chips.get(code)
    if (!chip || chip.state === 3) read.unknown.push(code)
    else if (chip.place === 'washing' || chip.place === 'storage') read.taken.push(chip)
    else {
      const owner = chip.cusComId || chip.atComId
      read.inUse.set(owner, [...(read.inUse.get(owner) ?? []), chip])
    }
  }
  return read
}

interface Collection {
  customer: CompanyInfo
  dept: DeptInfo | undefined
  chips: Chip[]
  /** Chips that become known by being collected here. */
  newCodes: string[]
  staff: Person[]
  more: Partial<WorkOrder>
}

/** Makes the order of a customer, or of one of its departments: the linen is on the way to the laundry from now on. */
export function collect(world: World, collection: Collection): WorkOrder {
  const { customer, dept, newCodes, staff, more } = collection
  const washer = world.companies.get(staff[0]!.comId)!
  const chips = [...collection.chips, ...newCodes.map((code) => register(world, code))]
  const owner = { cusComId: customer.comId, cusDeptId: dept?.deptId ?? 0 }
  // What became known only by being collected is no product yet.
  const known = chips.filter(({ productId }) => productId)
  const lines = [...groupBy(known, (chip) => chip.productId)].map(([comProductId, pile]) => ({
    product: customerProduct(world, owner, comProductId),
    count: pile.length,
  }))
  const submitDept = world.depts.find(
    (each) => each.comId === washer.comId && each.deptType === 0 && each.opType === 0,
  )!
  const order = world.workOrders.add({
    ...newWorkOrder({
      orderType: 0,
      washer,
      customer,
      dept,
      cusRef: termsOf(world, { comId: washer.comId, cusComId: customer.comId })!,
      submitDept,
      staff,
      createTime: now(),
      lines,
      chipCodes: chips.map((chip) => chip.chipCode),
      paysOnline: customer === world.cast.payer,
    }),
    sourceType: 1,
    ...more,
  })
  world.submits.add(newSubmit(order, submitDept))
  countOwed(world, order)
  for (const chip of chips) {
    Object.assign(chip, { place: 'washing', cusComId: customer.comId, cusDeptId: order.cusDeptId })
  }
  return order
}

const register = (world: World, chipCode: string): Chip =>
  world.chips.put({
    chipCode,
    productId: 0,
    refSysProductId: 0,
    storageId: 0,
    state: 1,
    cusComId: 0,
    cusDeptId: 0,
    place: 'customer',
    atComId: 0,
  })
