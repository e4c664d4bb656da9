// Whether money can still come in for an instalment, and through whom: every button that pays or books one asks here.
import { isUnderWay, type PaidFor } from '#business/payments'
import { isOwnCompany } from '#runtime'
import { isOpen } from './amounts'
import type { FacOrderInfo, FacOrderPayPlan } from './supplyOrder'

/** The platform has taken the order back: nothing is paid or done for it any more. */
export const isVoid = ({ state }: Pick<FacOrderInfo, 'state'>): boolean => Number(state) > 1

/** Those that aren't paid as far as the server knows, as payments are known by. */
export const openAmong = (plans: FacOrderPayPlan[] | null | undefined): PaidFor => ({
  instalment: (plans ?? []).filter(isOpen).map(({ id }) => id),
})

/** It has just been paid, and the server hasn't heard of it. */
export const awaitsConfirmation = (plan: FacOrderPayPlan): boolean => isUnderWay(openAmong([plan]))

export const takesMoney = (plan: FacOrderPayPlan, order: Pick<FacOrderInfo, 'state'>): boolean =>
  isOpen(plan) && !isVoid(order) && !awaitsConfirmation(plan)

/** What is left of an instalment can be paid, too. */
export const canPay = (
  plan: FacOrderPayPlan,
  order: Pick<FacOrderInfo, 'state' | 'cusComId'>,
): boolean => takesMoney(plan, order) && isOwnCompany(order.cusComId)
