// Four weeks of work at the washing company, up to this morning: soiled linen comes in, is washed, checked in by
// packs, sent out and delivered. Every piece with a chip is where the last order about it left it.

import type { CompanyInfo } from '#business/companies'
import type { WorkOutOrderInfo, WorkRepairOrderInfo } from '#business/dispatch'
import type { ProductInfo } from '#business/products'
import type { DeptInfo } from '#business/staff'
import type { CheckState, SubmitOrder } from '#business/workOrders'
import type { Calendar } from './calendar'
import type { Chance } from './chance'
import { type Dispatching, dispatch, type Pack, replenish } from './dispatching'
import { type Chip, type Linen, productFor } from './linen'
import { logEntry, newSubmit, newWorkOrder, type WorkOrder, worthOf } from './newWorkOrder'
import { type People, type Person, termsOf } from './people'
import { groupBy, Table } from './table'

export interface Work extends Dispatching {
  workOrders: Table<WorkOrder, 'orderId'>
  /** At most one for each work order; none while the order waits to be submitted. */
  submits: Table<SubmitOrder, 'submitId'>
}

const days = 28
const packSize = 10

export function makeWork(people: People, linen: Linen, calendar: Calendar, chance: Chance): Work {
  const packs = new Table<Pack, 'id'>('id', 30001)
  const outOrders = new Table<WorkOutOrderInfo, 'id'>('id', 20001)
  const repairOrders = new Table<WorkRepairOrderInfo, 'id'>('id', 25001)
  const orders = { ...people, packs, outOrders, repairOrders }
  const workOrders = new Table<WorkOrder, 'orderId'>('orderId', 500001)
  const submits = new Table<SubmitOrder, 'submitId'>('submitId', 800001)
  const { laundry, payer, large, prepaid, guesthouse, manager, storekeeper, drivers } = people.cast

  interface Given {
    /** Who washes; the laundry unless told otherwise. */
    washer?: CompanyInfo
    customer: CompanyInfo
    dept?: DeptInfo
    /** How many days ago. */
    ago: number
    time: string
    driver: Person
    lines: { product: ProductInfo; count: number }[]
    chips: Chip[]
    more?: Partial<WorkOrder>
  }

  function order(orderType: 0 | 1, given: Given): WorkOrder {
    const { washer = laundry, customer, dept, ago, time, driver, lines, chips, more } = given
    const submitDept = people.depts.find(
      (each) => each.comId === washer.comId && each.deptType === orderType,
    )!
    const createTime = calendar.time(ago, time)
    // The newest are still on their way, or wait to be counted.
    const done = ago > 0
    const cusRef = termsOf(people, { comId: washer.comId, cusComId: customer.comId })!
    const title = orderType === 0 ? '收货单' : '送货单'
    const listed = lines.map(({ product, count }) => `${product.productName} ${count}`).join('|')
    const paper = `title=${encodeURIComponent(title)}&lines=${encodeURIComponent(listed)}`
    const saved = newWorkOrder({
      orderType,
      washer,
      customer,
      dept,
      cusRef,
      submitDept,
      createTime,
      lines,
      staff: [driver],
      paysOnline: customer === payer,
      chipCodes: chips.map((chip) => chip.chipCode),
    })
    const row = workOrders.add({
      ...saved,
      payState: saved.needPay && ago > 9 ? 1 : saved.payState,
      orderImage: chips.length ? '' : `/sandbox/pictures/paper?${paper}`,
      note: customer === guesthouse ? '在后院门房交接' : '',
      ...more,
    })
    const { totalQty } = row
    if (done) {
      Object.assign(row, { realQty: totalQty, readCodes: row.chipCodes })
      for (const line of row.workOrderDetailList) line.realCount = line.getCount
    }
    if (done && orderType === 1) Object.assign(row, { orderState: 1, orderStateName: '已送达' })
    if (done && orderType === 1) {
      const arrival = calendar.time(ago, '09:50:00')
      row.logList.push(logEntry(arrival, driver, `工单送达，共${totalQty}件`, customer))
    }
    if (done && orderType === 0) {
      const washed = calendar.time(chips.length ? ago - 2 : ago - 1, '06:40:00')
      row.logList.push(logEntry(washed, undefined, `洗净入库${totalQty}件`))
    }
    for (const { product, count } of lines) {
      product.oweCount = Math.max(0, product.oweCount + (orderType === 0 ? count : -count))
    }
    submit(row, submitDept, ago)
    return row
  }

  function submit(row: WorkOrder, dept: DeptInfo, ago: number) {
    const checkState: CheckState = ago < 3 ? 0 : chance.happens(0.04) ? 2 : 1
    const decided = {
      checkState,
      checkStateName: ['', '已同意', '不同意'][checkState]!,
      checkUserId: manager.staffId,
      checkUserName: manager.nickname,
      checkDeptName: dept.deptName,
      checkTime: calendar.time(ago - 1, '09:12:00'),
      checkNote: checkState === 2 ? '数量与底单照片不符，请核对' : '',
    }
    submits.add({ ...newSubmit(row, dept), ...(checkState && decided) })
  }

  /** Groups pieces by the customer's product, in the order in which they lie there. */
  function sorted(chips: Chip[], customer: CompanyInfo, dept?: DeptInfo) {
    const owner = { cusComId: customer.comId, cusDeptId: dept?.deptId ?? 0 }
    return [...groupBy(chips, (chip) => chip.productId)].map(([comProductId, pile]) => ({
      product: productFor(linen, owner, comProductId)!,
      count: pile.length,
      pile,
    }))
  }

  /** Washed and folded, the pieces of each kind are checked in by packs. */
  function checkIn(chips: Chip[], customer: CompanyInfo, dept: DeptInfo | undefined, ago: number) {
    return sorted(chips, customer, dept).flatMap(({ product, pile }) => {
      const made: Pack[] = []
      for (let start = 0; start < pile.length; start += packSize) {
        const pieces = pile.slice(start, start + packSize)
        for (const chip of pieces) Object.assign(chip, { place: 'storage', atComId: laundry.comId })
        const { refProductId: productId, productName } = product
        made.push(
          packs.add({
            comId: laundry.comId,
            productId,
            productName,
            totalQty: pieces.length,
            orderState: 0,
            createTime: calendar.time(ago, '06:40:00'),
            createUser: storekeeper.staffId,
            nickname: storekeeper.nickname,
            chipCodes: pieces.map((chip) => chip.chipCode),
          }),
        )
      }
      return made
    })
  }

  // Hotels whose linen has chips. What came in on one visit goes back on the next.
  const hotels = [payer, large, prepaid].map((customer, index) => {
    const owned = linen.chips.where((chip) => chip.cusComId === customer.comId)
    const dept = people.depts.get(owned[0]!.cusDeptId)
    return { customer, dept, owned, driver: drivers[index % 2]!, washing: [] as Chip[] }
  })

  function bringBack({ customer, dept, driver, washing }: (typeof hotels)[number], ago: number) {
    const clean = checkIn(washing, customer, dept, ago)
    // Today one hotel's packs still lie in the storage, another's wait for a driver, the third's are under way.
    if (clean.length === 0 || (ago === 0 && customer === payer)) return
    const owner = { cusComId: customer.comId, cusDeptId: dept?.deptId ?? 0 }
    const time = calendar.time(ago, '07:10:00')
    const outOrder = dispatch(orders, storekeeper, owner, clean, time)
    if (ago === 0 && customer === large) return
    outOrder.outState = 1
    const place = ago > 0 ? 'customer' : 'under way'
    for (const chip of washing) Object.assign(chip, { place, atComId: customer.comId })
    const lines = sorted(washing, customer, dept)
    order(1, { customer, dept, ago, time: '07:40:00', driver, lines, chips: washing })
  }

  function collect(hotel: (typeof hotels)[number], ago: number) {
    const { customer, dept, driver, owned } = hotel
    const chips = owned.filter((chip) => chip.place === 'customer' && chance.happens(0.3))
    for (const chip of chips) chip.place = 'washing'
    hotel.washing = chips
    const lines = sorted(chips, customer, dept)
    order(0, { customer, dept, ago, time: '08:30:00', driver, lines, chips })
  }

  /** A hotel gets more linen than it had, of what the laundry lends. */
  function topUp({ customer, dept }: (typeof hotels)[number], ago: number) {
    const owner = { cusComId: customer.comId, cusDeptId: dept?.deptId ?? 0 }
    const main = linen.storages.rows[0]!.storageId
    const loose = linen.chips.where((chip) => chip.cusComId === 0 && chip.storageId === main)
    const inPacks = new Set(packs.rows.flatMap((pack) => pack.chipCodes))
    const kinds = groupBy(
      loose.filter(({ chipCode, place }) => place === 'storage' && !inPacks.has(chipCode)),
      (chip) => chip.productId,
    )
    const pieces = [...kinds.values()].slice(0, 2).flatMap((pile) => pile.slice(-packSize))
    const made = checkIn(pieces, customer, dept, ago)
    replenish(orders, storekeeper, owner, made, calendar.time(ago, '16:20:00'))
  }

  // Everybody else counts by hand, and so does the large hotel's restaurant.
  const restaurant = people.depts.find((dept) => dept.deptName === '餐饮部')
  const counting = people.cusRefs
    .where((each) => each.comId === laundry.comId)
    .map((each) => people.companies.get(each.cusComId)!)
    .filter((customer) => customer !== payer && customer !== prepaid)
    .map((customer, index) => {
      const dept = customer === large ? restaurant : undefined
      const kinds = linen.products.where(
        (each) => each.cusComId === customer.comId && each.cusDeptId === (dept?.deptId ?? 0),
      )
      return { customer, dept, kinds, driver: drivers[index % 2]!, lines: [] as Given['lines'] }
    })

  for (let ago = days; ago >= 0; ago--) {
    const visited = ago % 2 === 0 ? hotels : []
    for (const hotel of visited) bringBack(hotel, ago)
    const due = (day: number) => counting.filter((_, index) => (ago + index) % 4 === day)
    for (const each of due(0)) {
      each.lines = each.kinds
        .filter(() => chance.happens(0.7))
        .map((product) => ({ product, count: chance.between(4, 60) }))
      order(0, { ...each, ago, time: '08:05:00', chips: [] })
    }
    for (const each of due(2)) {
      if (each.lines.length) order(1, { ...each, ago, time: '08:20:00', chips: [] })
    }
    for (const hotel of visited) collect(hotel, ago)
    if (ago === 1) for (const hotel of hotels.slice(1)) topUp(hotel, ago)
  }

  const overalls = linen.products.find(
    (each) => each.cusComId === payer.comId && each.productName === '工作服',
  )!
  const washer = people.companies.get(linen.companyProducts.get(overalls.refProductId)!.comId)!
  const collector = people.members.find((each) => each.comId === washer.comId)!
  for (const ago of [8, 4]) {
    order(0, {
      washer,
      customer: payer,
      ago,
      time: '10:15:00',
      driver: people.people.get(collector.staffId)!,
      lines: [{ product: overalls, count: 16 + ago }],
      chips: [],
    })
  }

  // What doesn't go by the book.
  const byHand = workOrders.where(({ sourceType }) => sourceType === 0)
  Object.assign(byHand[0]!, { state: 3 })
  // Bills tell of what came back to be washed again, on whichever day of the month one looks.
  const approved = byHand.filter(
    ({ orderId, orderType, billType, state }) =>
      orderType === 0 &&
      billType === 1 &&
      state === 1 &&
      submits.find((each) => each.orderId === orderId)?.checkState === 1,
  )
  for (const rewashed of [approved[0]!, approved[approved.length - 1]!]) {
    Object.assign(rewashed, { washingType: 1, washingAmount: 0 })
  }
  for (const applyState of [1, 2, 3] as const) {
    const applyReason = '台布少记了2条'
    const checkNote = ['', '', '请改正', '底单数量一致，无需修改'][applyState]!
    Object.assign(byHand[applyState + 2]!, { applyState, applyReason, checkNote })
  }
  // Of the first and of the last delivery that arrived some pieces are missing.
  const arrived = workOrders.where((each) => each.orderState === 1 && each.chipCodes.length > 0)
  for (const [short, missing] of [
    [arrived[0]!, 2],
    [arrived[arrived.length - 1]!, 3],
  ] as const) {
    const [line] = short.workOrderDetailList
    const isGone = (code: string) => {
      const { productId, place } = linen.chips.get(code)!
      return productId === line!.refProductId && place === 'customer'
    }
    const gone = new Set(short.chipCodes.filter(isGone).slice(0, missing))
    short.realQty -= gone.size
    line!.realCount -= gone.size
    short.readCodes = short.chipCodes.filter((code) => !gone.has(code))
  }
  // For one kind of linen in the newest delivery nobody has agreed on a price yet.
  const unpriced = byHand.filter((each) => each.orderType === 1).pop()!
  const [unpricedLine] = unpriced.workOrderDetailList
  linen.products.get(unpricedLine!.productId)!.washingPrice = unpricedLine!.washingPrice = 0
  unpriced.washingAmount = worthOf(unpriced)
  // This morning's first collections wait for the pipeline department to submit them.
  const today = calendar.day()
  for (const each of byHand.filter(
    (row) => row.orderType === 0 && row.createTime.startsWith(today),
  )) {
    const submitted = submits.find((row) => row.orderId === each.orderId)!
    submits.remove(submitted.submitId)
  }

  // Of last month, as far as it lies further back, there is what was counted by hand: all months are billed whole.
  const rooms = people.depts.find((dept) => dept.deptName === '客房部')
  const kinds = linen.products.where(
    (each) => each.cusComId === large.comId && each.cusDeptId === rooms?.deptId,
  )
  const served = [...counting, { customer: large, dept: rooms, kinds, driver: drivers[0] }]
  for (let ago = days + 3; calendar.day(ago).slice(0, 7) >= calendar.month(1); ago++) {
    for (const [index, { kinds, ...each }] of served.entries()) {
      if ((ago + index) % 4) continue
      const lines = kinds
        .filter(() => chance.happens(0.7))
        .map((product) => ({ product, count: chance.between(4, 60) }))
      order(0, { ...each, lines, ago, time: '08:05:00', chips: [] })
      order(1, { ...each, lines, ago: ago - 2, time: '08:20:00', chips: [] })
    }
  }

  return { packs, outOrders, repairOrders, workOrders, submits }
}
