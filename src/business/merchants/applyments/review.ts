// What becomes of an application at the payment channel.
import { type Choice, choice, count, type Field, radio, text, unseen } from '#blocks/recordScreen'
import type { PayMerchantApplyment } from '#business/merchants'
import { t } from '#runtime'

/**
 * Reads texts under the `applyment.` prefix, at each call.
 */
const label = (key: string) => t(`applyment.${key}`)

/**
 * Used by position: `resultFields` drops the first entry with `slice(1)`, so an administrator can
 * pick 1, 2 or 3 but not 0. Keep 0 in front.
 */
export const applyStates = (): Choice[] =>
  [0, 1, 2, 3].map((value) => ({ value, text: label(`optState${value}`) }))

/**
 * Each code is both the value and the end of its text's key: 'CCB' reads `applyment.optBankCCB`.
 */
export const channels = (): Choice[] =>
  ['WEIXIN', 'CCB', 'HUIFU'].map((value) => ({ value, text: label(`optBank${value}`) }))

/** What the platform's administrator writes down. */
export const resultFields = (): Field<PayMerchantApplyment>[] => [
  unseen('id'),
  radio('applyState', label('lblState'), applyStates().slice(1)),
  choice('payBank', label('lblPayBank'), channels()),
  count('wxMchId', label('lblWxMchId')),
  text('checkResult', label('lblCheckResult')),
]
