// How answers are written down. The client may rely on what they mean, not on how this server happens to put it: from some
// calls ids and counts come as text, nothing stands where a list or a text is empty, rows of reports have their dates in
// milliseconds, and records say more than anybody needs, which differs from answer to answer. Tests that look at the
// records themselves ask for them plainly.
import { inMilliseconds } from '../world/calendar'
import type { Answer } from './call'

let answers = 0

/** These say what they have, and nothing of how it went. */
const WITHOUT_STATE = new Set([
  '/order/orderInfo/ajax/loadCustomerMonthlyOrder',
  '/order/orderInfo/ajax/loadWashingMonthlyOrder',
  '/report/ajax/countChipsInfo',
  '/report/ajax/countChipsNotUsed',
  '/report/ajax/countCustomerExhangeRate',
  '/report/ajax/countWorkOrderInOut',
  '/report/ajax/getCountListChipsRate',
  '/report/ajax/getCountListChipsUsage',
  '/report/ajax/getListChipsUsedRecode',
  '/report/ajax/loadCustomerReport',
  '/report/ajax/loadProductPriceReport',
  '/report/ajax/loadStaffSalary',
  '/report/ajax/loadStaffSalaryDetail',
  '/report/ajax/loadTimeoutChipForCus',
  '/report/customer/ajax/loadCompanyReport',
  '/report/dayWashingReport/loadDayReportList',
  '/report/productChipInfo/ajax/loadTimeoutCount',
  '/report/productChipInfo/ajax/loadTimeoutCountForCustomer',
  '/report/productChipInfo/loadNotOutChipData',
  '/report/rptSalaryInfo/ajax/loadSalaryDetail',
  '/storage/productChipInfo/ajax/queryChipFlowList',
  '/washing/workOrderInfo/ajax/loadUnCommitOrderList',
  '/washing/workOrderInfo/ajax/loadWorkOrderInfo',
  '/workOrderReport/ajax/loadWorkOrderReport',
  '/workOrderReport/countStaffWorkDateQty',
])

/** Where these are left out, that means something else than 0. */
const ALWAYS_TOLD = new Set([
  'contractType',
  'defaultFlag',
  'feeFlag',
  'otaFlag',
  'returnState',
  'showTel',
])

/** Half of the calls, for each `turn` others; those that belong together don't all agree. */
const isAmong = (path: string, turn: number): boolean => {
  let mark = turn
  for (const letter of path) mark = (Math.imul(31, mark) + letter.charCodeAt(0)) | 0
  return (mark >>> 8) % 2 === 0
}

/** What isn't done can come as a failed request, with the same words in it. */
export const statusOf = (path: string, { state, message }: Answer): 200 | 500 =>
  typeof state === 'number' && state && message && isAmong(path, 4) ? 500 : 200

export function asServersAnswer(path: string, { state, ...told }: Answer): unknown {
  const isUnsaid = state === 0 && WITHOUT_STATE.has(path)
  const writesTexts = isAmong(path, 12)
  const leavesOut = isAmong(path, 20)
  const knowsZeros = isAmong(path, 9)
  const isLeftOut = (name: string, one: unknown) =>
    one === 0 && !knowsZeros && !ALWAYS_TOLD.has(name)
  const passing = Object.entries({ readTime: Date.now(), version: ++answers })
  const write = (value: unknown): unknown => {
    if (Array.isArray(value)) return value.length ? value.map(write) : null
    if (typeof value === 'number' && writesTexts && Number.isInteger(value)) return String(value)
    if (typeof value !== 'object' || value === null) return value === '' ? null : value
    const fields = Object.entries(value).map(([name, one]) => [
      name,
      isLeftOut(name, one) ? null : write(inMilliseconds(name, one)),
    ])
    const isRecord = Object.keys(value).some((name) => /(^i|I)d$/.test(name))
    return Object.fromEntries([
      ...fields.filter(([, one]) => one !== null || !leavesOut),
      ...(isRecord ? passing : []),
    ])
  }
  const answer = write(told) as object
  return isUnsaid ? answer : { state: write(state), ...answer }
}
