// Contracts for the linen that the laundry has bought and rents out: some signed, and paid by instalments or not yet,
// one that nobody has signed.
import type { FacOrderPayPlan } from '#business/supplyOrders'
import { recharge } from './balances'
import { payInstalment } from './instalments'
import { cents } from './money'
import { termsOf } from './people'
import { newContract } from './signing'
import { addPurchase, addRental } from './supplyOrders'
import type { World } from './world'

/**
 * Turns the maker's first two supply orders into a purchase by instalments with a signed contract
 * and one whose contract is still open, then adds a longer purchase and a rental. A contract
 * points to its order through `sourceRefId`, so the order has to exist first. The first order's
 * plans are attached before two of them are paid, and the dates of those payments are set back
 * afterwards.
 */
export function makeSampleContracts(world: World) {
  const { laundry, maker } = world.cast
  const [bought, fresh] = world.supplyOrders.where(({ comId }) => comId === maker.comId)
  // Plan 0 bears no interest, as `planNo && 10.5` gives 0 for it; the later ones bear 10.5.
  const plan = (planNo: number, daysAgo: number): FacOrderPayPlan => ({
    id: 2990 + planNo,
    orderId: bought!.id,
    planNo,
    planDate: world.calendar.day(daysAgo),
    planAmount: 310.5,
    interest: planNo && 10.5,
    overdueInterest: 0,
    realAmount: 0,
    payState: 0,
  })
  // Days back from today, so negative ones lie ahead. The position becomes `planNo`: 0 fell due 40
  // days ago, 2 falls due today, and 3 in 40 days.
  const plans = [40, 9, 0, -40, -70, -100, -130].map((day, planNo) => plan(planNo, day))
  // Seven plans make the total of 2173.5, but six make the credit of 1863: plan 0 is paid at
  // signing and not borrowed.
  Object.assign(bought!, {
    monthCount: 6,
    totalAmount: 7 * 310.5,
    creditAmount: 6 * 310.5,
    orderState: 2,
    signTime: world.calendar.time(40, '10:10:00'),
    createTime: world.calendar.time(40, '08:50:00'),
    facOrderPayPlanList: plans,
  })
  const [first, late] = plans as [FacOrderPayPlan, FacOrderPayPlan]
  // Set before the payment below, so that the plan already carries it when `payInstalment` gets
  // it.
  late.overdueInterest = 1.4
  for (const [paid, payAmount, day] of [
    [first, 310.5, 40],
    [late, 100, 9],
  ] as const) {
    const { linkName: nickname } = laundry
    payInstalment(bought!, paid, { payAmount, payType: 'WEIXIN', nickname })
    // The plan and its first log entry get the same past time. This needs the log that
    // `payInstalment` has written, so it can't go before that call.
    paid.completeDate = world.calendar.time(day, '11:20:00')
    paid.facOrderPayLogList![0]!.createTime = paid.completeDate
  }
  const parties: [number, number] = [maker.comId, laundry.comId]
  const title = '布草采购合同'
  newContract(world, parties, {
    title,
    sourceType: 1,
    sourceRefId: bought!.id,
    createTime: bought!.createTime,
    rmNotifyTime: world.calendar.time(40, '10:10:00'),
  })
  newContract(world, parties, {
    title,
    sourceType: 1,
    sourceRefId: fresh!.id,
    createTime: fresh!.createTime,
    contractState: 0,
  })
  buyByInstalments(world)
  rentOut(world)
}

/** A year's instalments, of which nothing has been paid in the first four months. */
function buyByInstalments(world: World) {
  const { laundry, maker } = world.cast
  const signTime = world.calendar.time(130, '15:40:00')
  // Read before the order and the recharge are made, and put back after both.
  const credit = laundry.creditBalance
  const lines = world.templates.rows.slice(0, 3).map(({ sysProductId: productId, ...kind }, i) => {
    // The three kinds get 120, 90 and 60 pieces, and the whole quantity counts as sent.
    const qty = 120 - 30 * i
    return { ...kind, productId, realPrice: kind.price, qty, outedQty: qty }
  })
  const parties = { comId: maker.comId, cusComId: laundry.comId }
  const order = addPurchase(world, parties, lines, {
    monthCount: 12,
    createTime: world.calendar.time(130, '09:05:00'),
    orderState: 4,
    signTime,
    erpNo: 'HZ-240817',
  })
  const note = '采购预存'
  recharge(world, termsOf(world, parties)!, { rechargeAmount: 500, rechargeType: 1, note })
  // What the laundry can still borrow is told as of today.
  laundry.creditBalance = credit
  for (const plan of order.facOrderPayPlanList) {
    const days = (Date.parse(world.calendar.day()) - Date.parse(plan.planDate)) / 86_400_000
    // 0.05% of the planned amount for each day overdue: 300 due 20 days ago gives 3. Plans still
    // ahead have negative days, which `Math.max` turns into 0.
    plan.overdueInterest = cents(Math.max(days, 0) * plan.planAmount * 0.0005)
  }
  newContract(world, [maker.comId, laundry.comId], {
    title: '布草采购合同',
    sourceType: 1,
    sourceRefId: order.id,
    createTime: order.createTime,
    rmNotifyTime: signTime,
  })
}

/** The hotel has signed, and still has to pay in advance for the washing. */
function rentOut(world: World) {
  const { laundry, payer } = world.cast
  const signTime = world.calendar.time(3, '16:20:00')
  const lines = world.templates.rows.slice(0, 2).map(({ sysProductId: productId, ...kind }) => ({
    ...kind,
    productId,
    washingPrice: 2.4,
    qty: 60,
    outedQty: 0,
  }))
  // Here the laundry is the supplier and the hotel its customer, the other way round than in a
  // purchase. The contract below names the two in the same order.
  const rental = addRental(world, { comId: laundry.comId, cusComId: payer.comId }, lines, {
    createTime: world.calendar.time(3, '09:45:00'),
    orderState: 3,
    signTime,
    creditAmount: 2000,
    minWashingAmount: 1500,
  })
  newContract(world, [laundry.comId, payer.comId], {
    title: '布草租洗合同',
    sourceType: 7,
    sourceRefId: rental.id,
    createTime: rental.createTime,
    rmNotifyTime: signTime,
  })
}
