// What people did, as the log tells it.
import type { SysLogInfo } from '#business/platform'
import type { Calendar } from './calendar'
import type { People } from './people'
import { Table } from './table'

export interface Logs {
  logs: Table<SysLogInfo, 'id'>
}

/** What happens in a laundry's office, the last thing first. */
const deeds: [module: string, note: string][] = [
  ['order', '确认收款：账单已入账'],
  ['productInfo', '修改品类“床单”的洗涤价格'],
  ['staffInfo', '修改员工角色：增加收货员'],
  ['productChipInfo', '停用损坏的标签3个'],
  ['report', '生成客户对账单'],
  ['contractInfo', '上传纸质合同'],
  ['company', '修改公司联系电话'],
]

export function makeLogs({ cast }: People, calendar: Calendar): Logs {
  // Counts down so that the entry with the largest `ago` is added first and the rows end up in
  // order of time.
  const logs = new Table<SysLogInfo, 'id'>('id', 600001)
  const { laundry, manager, storekeeper } = cast
  for (let ago = 24; ago > 0; ago--) {
    // With seven deeds the remainder stays within 0 to 6, so the lookup can't miss: 24 % 7 = 3
    // picks `productChipInfo`.
    const [module, note] = deeds[ago % deeds.length]!
    const { nickname } = module === 'productChipInfo' ? storekeeper : manager
    // The remainder by 8 keeps the hour between 10 and 17.
    const createTime = calendar.time(ago, `1${ago % 8}:12:30`)
    logs.add({ comId: laundry.comId, module, note, nickname, createTime })
  }
  return { logs }
}
