import type { FacOrderInfo, FacOrderPayPlan } from '#business/supplyOrders'
import { isZero, t } from '#runtime'

type Numbered = Pick<FacOrderPayPlan, 'planNo'>

export const numberedName = ({ planNo }: Numbered): string =>
  isZero(planNo) ? t('showFacOrder.lblFirstPay') : t('showFacOrder.lblPlanNo', { no: planNo })

/** By its number; what is paid at once is neither the first payment nor an instalment. */
export const instalmentName = (
  plan: Numbered,
  { monthCount }: Pick<FacOrderInfo, 'monthCount'>,
): string =>
  isZero(plan.planNo) && isZero(monthCount) ? t('showFacOrder.lblPayInfo') : numberedName(plan)
