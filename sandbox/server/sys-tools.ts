// /sys/…: what administrators do beyond the records of a single company, and the log of what people did.

import { type Calls, forAdministrators, ok, page, refuse, save } from './call'
import { isWithin } from './transactions'

const administration = forAdministrators({
  /** The chips that were read are all recorded here: nothing is to be repaired. */
  '/sys/tmp/repair/repairErrorWorkOrder': save(({ params, world }) => {
    if (!params.has('startDate') || !params.has('endDate')) return refuse('请选择工单日期！')
    return world.companies.get(params.text('comId')) ? ok() : refuse('公司不存在！')
  }),

  '/sys/cache/setRedisCache': save(({ params, site }) => {
    site.cache.set(`${params.number('db')} ${params.text('key')}`, params.text('value'))
    return ok()
  }),

  '/sys/cache/delRedisCache': save(({ params, site }) =>
    site.cache.delete(`${params.number('db')} ${params.text('key')}`) ? ok() : refuse('键不存在！'),
  ),

  /** Work orders and stock checks go; with the storages also what lies there. */
  '/sys/sysAdminExecute/clearWashingData': save(({ params, site, staff, world }) => {
    if (!staff.superStaffMax) return refuse('没有权限！')
    const company = world.companies.get(params.text('comId'))
    if (company?.comType !== '01') return refuse('洗涤公司不存在！')
    if (!site.takeSmsCode(staff.loginName, params.text('smsCode'))) return refuse('验证码错误！')
    const isTheirs = ({ comId }: { comId: number }) => comId === company.comId
    for (const order of world.workOrders.where(isTheirs)) order.state = 3
    for (const check of world.stockChecks.where(isTheirs)) check.state = 3
    if (params.number('onlyBusData') === 1) {
      for (const chip of world.chips.where((each) => each.atComId === company.comId)) {
        if (chip.place === 'storage') chip.state = 3
      }
    }
    return ok()
  }),
})

export const sysTools: Calls = {
  ...administration,

  /** Companies see what was done in theirs. */
  '/sys/sysLogInfo/ajax/loadSysLogInfoList': (request) => {
    const { params, staff, world } = request
    const found = world.logs.where(
      (entry) =>
        (staff.superStaff === 1 || entry.comId === staff.comId) &&
        (!params.has('module') || entry.module === params.text('module')) &&
        entry.note.includes(params.text('note')) &&
        isWithin(request, entry.createTime, 'startDate', 'endDate'),
    )
    return ok(page(found.reverse(), params))
  },
}
