import { type Field, text } from '#blocks/recordScreen'
import { t } from '#runtime'

/** How much linen a customer had kept too long when it was counted. */
export interface RptCustomerChipTimeout {
  id: number
  cusComId: number
  /** The washing company whose linen it is. */
  comId: number
  /** Linen counts when it was delivered more days ago. */
  intervalDay: number
  state: number
  createTime: string
  updateTime: string
  sendState: number
  cusComName?: string
  totalQty?: number
  /** A list of products with their pieces, as text. */
  dataJson?: string
}

export const snapshotText = (key: string): string => t(`rptCustomerChipTimeout.${key}`)

const path = '/report/rptCustomerChipTimeout/ajax/'
export const snapshotCalls = {
  list: `${path}loadRptCustomerChipTimeoutList`,
  load: `${path}loadRptCustomerChipTimeout`,
  add: `${path}saveRptCustomerChipTimeout`,
  update: `${path}updateRptCustomerChipTimeout`,
}

/** As its forms have them; a new one needs most of them. */
export const snapshotFields = ({ isNew = false } = {}): Field<RptCustomerChipTimeout>[] => {
  const required = isNew
  return [
    text('id', snapshotText('lblId'), { required }),
    text('cusComId', snapshotText('lblCusComId'), { required }),
    text('intervalDay', snapshotText('lblIntervalDay'), { required }),
    text('comId', snapshotText('lblComId'), { required }),
    text('state', snapshotText('lblState'), { preset: 1 }),
    text('createTime', snapshotText('lblCreateTime'), { required }),
    text('updateTime', snapshotText('lblUpdateTime')),
    text('sendState', snapshotText('lblSendState'), { preset: 0 }),
  ]
}
