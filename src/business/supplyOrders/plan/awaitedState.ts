import { awaitsConfirmation, type FacOrderPayPlan } from '#business/supplyOrders'
import { t } from '#runtime'
import type { PlanRow } from './planCard'

/** Stands in the place of an instalment's state until the server has heard of its payment. */
export const awaitedState = (plan: FacOrderPayPlan): PlanRow['state'] =>
  awaitsConfirmation(plan) ? { text: t('common.txtPayConfirming'), look: 'wait' } : undefined
