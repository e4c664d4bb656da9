import type { FacOrderInfo, FacOrderPayPlan } from '#business/supplyOrders'
import { isZero, t } from '#runtime'

/** By its number; what is paid at once is neither the first payment nor an instalment. */
export function instalmentName(
  { planNo }: Pick<FacOrderPayPlan, 'planNo'>,
  { monthCount }: Pick<FacOrderInfo, 'monthCount'>,
): string {
  if (!isZero(planNo)) return t('showFacOrder.lblPlanNo', { no: planNo })
  return t(`showFacOrder.${isZero(monthCount) ? 'lblPayInfo' : 'lblFirstPay'}`)
}
