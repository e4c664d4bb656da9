// Contracts for the linen that the laundry has bought: one signed and paid by instalments, one that nobody has signed.
import type { FacOrderPayPlan } from '#business/supplyOrders'
import { newContract } from './signing'
import type { World } from './world'

export function makeSampleContracts(world: World) {
  const { laundry, maker } = world.cast
  const [bought, fresh] = world.supplyOrders.where(({ comId }) => comId === maker.comId)
  const plan = (planNo: number, daysAgo: number): FacOrderPayPlan => ({
    ...{ id: 2990 + planNo, planNo, planDate: world.calendar.day(daysAgo), planAmount: 310.5 },
    ...{ interest: planNo && 10.5, overdueInterest: 0, realAmount: 0, payState: 0 },
  })
  const [first, late, ...later] = [40, 9, 0, -40, -70].map((day, planNo) => plan(planNo, day))
  bought!.facOrderPayPlanList = [
    {
      ...first!,
      payState: 2,
      realAmount: 310.5,
      completeDate: world.calendar.time(40, '11:20:00'),
    },
    { ...late!, payState: 1, realAmount: 100, overdueInterest: 1.4 },
    ...later,
  ]
  bought!.repayMonthCount = 1
  const parties: [number, number] = [maker.comId, laundry.comId]
  const title = '布草采购合同'
  newContract(world, parties, {
    ...{ title, sourceType: 1, sourceRefId: bought!.id },
    rmNotifyTime: world.calendar.time(40, '10:10:00'),
  })
  newContract(world, parties, {
    ...{ title, sourceType: 1, sourceRefId: fresh!.id, contractState: 0 },
  })
}
