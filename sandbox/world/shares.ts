// What washing companies are paid is divided: a part goes to the distributor who has brought the customer in, parts to
// the company's partners, the rest is its own.
import type { FinDistributionShareInfo } from '#business/distributors/shares'
import type { SplitLine } from '#business/distributors/splitting'
import type { OrderInfo, OrderPayLog } from '#business/payments'
import { now } from './calendar'
import { cents } from './money'
import { carriesOn } from './paying'
import type { World } from './world'

const washingFees = [1, 4]
const kindNames = ['分销', '分红', '收入']
const stateNames = ['未分完', '已分完', '部分分佣']

/** Payments have no number of their own. */
export const payNoOf = (order: OrderInfo, payment: OrderPayLog): string =>
  `${order.orderId}${String(order.orderPayLogs.indexOf(payment) + 1).padStart(3, '0')}`

/** Percent of the bill, by how many years the customer has been one. */
const commission = [5, 3.33, 1.66]

function yearsSince(time: string): number {
  const [from, to] = [time, now()].map(
    (each) => Number(each.slice(0, 4)) * 12 + Number(each.slice(5, 7)),
  )
  return Math.floor((to! - from!) / 12)
}

/** What the washing company pays to whoever has brought the customer, in percent; nothing after some years. */
export const commissionOf = ({ since }: World['brought'][number]): number =>
  commission[yearsSince(since)] ?? 0

type Line = SplitLine & Pick<FinDistributionShareInfo, 'sharedMchType' | 'staffId'>

export function splitOf(world: World, order: OrderInfo, payment: OrderPayLog): Line[] {
  const { comId: cusComId, receiveComId: comId, receiveComName } = order
  const bringer = world.brought.find((each) => each.comId === comId && each.cusComId === cusComId)
  const part = (line: Omit<Line, 'amount'>): Line => ({
    ...line,
    amount: cents((payment.payAmount * line.shareRatio) / 100),
  })
  const parts = world.splitReceivers
    .where((each) => each.comId === comId && each.state === 1)
    .map(({ refComName, shareRatio }) =>
      part({ shareName: refComName, shareRatio: Number(shareRatio), sharedMchType: 1, staffId: 0 }),
    )
  const shareRatio = bringer && commissionOf(bringer)
  if (shareRatio) {
    const { staffId } = bringer
    const shareName = world.people.get(staffId)!.nickname
    parts.unshift(part({ shareName, shareRatio, sharedMchType: 0, staffId }))
  }
  const sumOf = (name: 'amount' | 'shareRatio') =>
    cents(parts.reduce((sum, each) => sum + each[name], 0))
  const amount = cents(payment.payAmount - sumOf('amount'))
  const rest = cents(100 - sumOf('shareRatio'))
  return [
    ...parts,
    { shareName: receiveComName, shareRatio: rest, amount, sharedMchType: 2, staffId: 0 },
  ]
}

const standing = (shareState: 0 | 1 | 2) => ({
  shareState,
  shareStateName: stateNames[shareState]!,
})

/** Partners and the company have their parts at once; distributors are paid by the company. */
export function divide(world: World, order: OrderInfo, payment: OrderPayLog): void {
  const payNo = payNoOf(order, payment)
  if (world.divided.has(payNo)) return
  world.divided.add(payNo)
  for (const line of splitOf(world, order, payment)) {
    const { shareName, shareRatio, amount, sharedMchType, staffId } = line
    const isPaid = sharedMchType !== 0
    const member = world.members.find(
      (each) => each.staffId === staffId && each.comId === order.receiveComId,
    )
    world.shares.add({
      comId: order.receiveComId,
      comName: order.receiveComName,
      orderId: order.orderId,
      orderTitle: order.title,
      orderAmount: order.orderAmount,
      sharedMchType,
      sharedMchTypeName: kindNames[sharedMchType]!,
      staffId,
      staffName: staffId ? shareName : '',
      sharedMchName: staffId ? '' : shareName,
      openId: '',
      shareType: '0',
      shareTypeName: '按比例',
      shareRatio,
      shareAmount: amount,
      payedAmount: isPaid ? amount : 0,
      unpaidAmount: isPaid ? 0 : amount,
      ...standing(isPaid ? 1 : 0),
      distributionFlag: member?.distributionFlag ?? 1,
      returnState: isPaid ? 'S' : '0',
      returnStateName: isPaid ? '成功' : '未支付',
      returnTime: '',
      createTime: payment.payTime,
      state: 1,
    })
  }
}

/** A payout to a receiver; less than is due can be all that they get. */
export function payOut(share: FinDistributionShareInfo, amount: number, isSettled: boolean): void {
  share.payedAmount = cents(share.payedAmount + amount)
  share.unpaidAmount = cents(share.shareAmount - share.payedAmount)
  const isDone = isSettled || share.unpaidAmount <= 0
  Object.assign(share, standing(isDone ? 1 : 2), {
    returnState: isDone ? 'S' : '0',
    returnStateName: isDone ? '成功' : '部分支付',
    returnTime: isDone ? now() : '',
  })
}

export const isWashingFee = ({ orderType }: OrderInfo): boolean => washingFees.includes(orderType)

/** What was booked by hand, or taken from a balance, waits until the platform divides it. */
carriesOn('shares', (world, order, payment) => {
  const isOnline = ['WEIXIN', 'CCB', 'HUIFU'].includes(payment.payType)
  if (isOnline && isWashingFee(order)) divide(world, order, payment)
})

/** The sample bills were paid long ago, and the distributor has had a share of the first one since. */
export function makeSampleShares(world: World): void {
  for (const share of world.shares.rows) {
    share.createTime = world.payables.get(share.orderId)!.payTime
  }
  const first = world.shares.find(({ sharedMchType }) => sharedMchType === 0)
  if (!first) return
  payOut(first, first.shareAmount, true)
  first.returnTime = first.createTime
}
