// The record of a share, as it can be entered by hand.
import { date, type Field, text, unseen } from '#blocks/recordScreen'
import type { FinDistributionShareInfo } from './share'
import { shareText } from './shareRow'

const field = (
  name: Parameters<typeof text<FinDistributionShareInfo>>[0],
  label: string,
  preset?: string,
) => text<FinDistributionShareInfo>(name, shareText(label), { preset })

export const shareFields = (): Field<FinDistributionShareInfo>[] => [
  unseen('id', { on: ['edit'] }),
  unseen('comId', { on: ['edit'] }),
  field('orderId', 'lblRecordOrder'),
  field('staffId', 'lblRecordStaff'),
  field('openId', 'lblOpenId'),
  field('orderAmount', 'lblOrderAmount', '0.00'),
  field('shareAmount', 'lblRecordShare', '0.00'),
  field('shareType', 'lblShareType', '0'),
  field('shareState', 'lblShareState', '0'),
  field('payedAmount', 'lblRecordPayed', '0.00'),
  field('unpaidAmount', 'lblRecordUnpaid', '0.00'),
  field('returnState', 'lblReturnState'),
  date('returnTime', shareText('lblReturnTime')),
]
