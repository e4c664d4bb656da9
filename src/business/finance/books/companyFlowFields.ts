/*
 * Lists the fields for a payment from one company to another, with its amount, interest, time and
 * kinds.
 */
import { amount, choice, date, type Field, picked, text, unseen } from '#blocks/recordScreen'
import type { FinCompanyFlowInfo } from '#business/finance'
import { t } from '#runtime'

const label = (key: string) => t(`finCompanyFlowInfo.${key}`)

/** Any company on the platform can pay another one: a hotel its laundry, a laundry its maker. */
const anyCompany = { from: 'anyCompany', required: true } as const

/**
 * Payer and receiver share the same picker options and differ in the id they set and the name they
 * show. Each needs its own name in shows, or one company would appear under the other's label.
 */
export const companyFlowFields = (): Field<FinCompanyFlowInfo>[] => [
  unseen('id', { on: ['edit'] }),
  picked('comId', label('lblComName'), { ...anyCompany, shows: 'comName' }),
  picked('receiveComId', label('lblReceiveComName'), { ...anyCompany, shows: 'receiveComName' }),
  text('sourceType', label('lblSourceType')),
  amount('amount', label('lblAmount')),
  amount('interest', label('lblInterest')),
  date('payTime', label('lblPayTime')),
  choice('payType', label('lblPayType'), 'fin_pay_type', { hint: label('phPayType') }),
  choice('finType', label('lblFinType'), 'flow_fin_type', { hint: label('phFinType') }),
]
