// The record of a share, as it can be entered by hand.
import { amount, date, type Field, text, unseen } from '#blocks/recordScreen'
import type { FinDistributionShareInfo } from './share'
import { shareText } from './shareRow'

/**
 * Taken from the first parameter of text, so the names allowed here follow what that function
 * accepts.
 */
type Name = Parameters<typeof text<FinDistributionShareInfo>>[0]

const field = (name: Name, label: string, preset?: string) =>
  text<FinDistributionShareInfo>(name, shareText(label), { preset })

/**
 * Makes an input that starts at 0.00; it is not the runtime's money, which formats an amount for
 * display.
 */
const money = (name: Name, label: string) =>
  amount<FinDistributionShareInfo>(name, shareText(label), { preset: '0.00' })

/**
 * The two ids are carried unseen for edits only. Type and state are typed in as codes and start at
 * 0, which for the state means not paid out.
 */
export const shareFields = (): Field<FinDistributionShareInfo>[] => [
  unseen('id', { on: ['edit'] }),
  unseen('comId', { on: ['edit'] }),
  field('orderId', 'lblRecordOrder'),
  field('staffId', 'lblRecordStaff'),
  field('openId', 'lblOpenId'),
  money('orderAmount', 'lblOrderAmount'),
  money('shareAmount', 'lblRecordShare'),
  field('shareType', 'lblShareType', '0'),
  field('shareState', 'lblShareState', '0'),
  money('payedAmount', 'lblRecordPayed'),
  money('unpaidAmount', 'lblRecordUnpaid'),
  field('returnState', 'lblReturnState'),
  date('returnTime', shareText('lblReturnTime')),
]
