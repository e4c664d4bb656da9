// /report/rptSalaryInfo/… and the calls beside it: what staff earn. Everybody sees their own, those who pay them all.
import { earned, incomeOf, makeSalaries, sendAll, staffOf, sum, wonBy } from '../world/makeSalaries'
import { wholeMonth } from '../world/sampleStatements'
import { groupBy } from '../world/table'
import type { World } from '../world/world'
import { type Calls, ok, type Request, refuse, save } from './call'
import { accountants, hasRight } from './company-staffInfo-members'
import { spreadsheet } from './download'

const missing = () => refuse('工资报表不存在！')

/**
 * The right is checked on top of company and state, so an unknown id, another company's report,
 * one whose state is no longer 1 and a person without the right all come to undefined. Callers
 * answer all four alike. The id comes from the request unless the caller already holds one, as the
 * list and the calls that start from a detail do.
 */
const findReport = (request: Request, id: unknown = request.params.text('reportId')) => {
  const report = request.world.salaryReports.get(id)
  const isOwn = report?.comId === request.staff.comId && report.state === 1
  return isOwn && hasRight(request, accountants) ? report : undefined
}

const detailsOf = (world: World, reportId: number) =>
  world.salaryDetails.where((each) => each.reportId === reportId)

const period = ({ params }: Request) => ({
  startDate: params.text('startDate'),
  endDate: params.text('endDate'),
})

/** Of this month as far as it has come, unless another one is named. */
const monthIn = ({ params, world }: Request) => params.text('month') || world.calendar.month()

/**
 * Adds up what each member of staff earned in the whole month. Those whose sum is 0 are dropped,
 * so the total and the exported sheet hold paid people only.
 */
const payrollOf = ({ staff, world }: Request, month: string) =>
  staffOf(world, staff.comId)
    .map(({ staffId, nickname }) => ({
      nickname,
      amount: sum(earned(world, staff.comId, staffId, wholeMonth(month))),
    }))
    .filter(({ amount }) => amount)

/**
 * Counts calendar months and ignores the day. From 2023-11-30 to 2024-02-01 it is (2024 - 2023) *
 * 12 + 2 - 11 = 3, and from 31 January to 1 February it is already 1.
 */
const monthsSince = (since: string, today: string) =>
  (Number(today.slice(0, 4)) - Number(since.slice(0, 4))) * 12 +
  Number(today.slice(5, 7)) -
  Number(since.slice(5, 7))

export const salaryReports: Calls = {
  '/report/rptSalaryInfo/makeReportData': save((request) => {
    const { params, staff, world } = request
    if (!hasRight(request, accountants)) return refuse('没有权限！')
    const asked = period(request)
    // Either date may be left out. With the end 2024-03-20 alone the period starts on 2024-03-01.
    // With neither it starts on the first of the current month. The end is filled in afterwards
    // because it depends on this start: it becomes the last day of the start's month, even if that
    // is still to come.
    const startDate = asked.startDate || `${(asked.endDate || world.calendar.day()).slice(0, 7)}-01`
    const endDate = asked.endDate || wholeMonth(startDate.slice(0, 7)).endDate
    const staffIds = params.split('staffId').map(Number)
    return ok(undefined, {
      reportId: makeSalaries(world, staff.comId, { startDate, endDate }, staffIds),
    })
  }),

  '/report/rptSalaryInfo/ajax/loadRptSalaryInfoList': (request) =>
    ok({
      entities: request.world.salaryReports.rows
        .filter(({ reportId }) => findReport(request, reportId))
        .reverse(),
    }),

  '/report/rptSalaryInfo/ajax/updateState': save((request) => {
    const report = findReport(request)
    if (!report) return missing()
    // The row stays in the table, but findReport takes state 1 only. From here on the report is
    // gone from the list, the details and the export, staff lose sight of their own part, and a
    // second call for it is answered as missing.
    report.state = 3
    return ok()
  }),

  '/report/rptSalaryInfo/ajax/updateSendFlag': save((request) => {
    const report = findReport(request)
    if (!report) return missing()
    sendAll(request.world, report.reportId)
    return ok()
  }),

  '/report/rptSalaryInfo/ajax/loadSalaryDetailList': (request) => {
    const report = findReport(request)
    if (!report) return missing()
    return ok(detailsOf(request.world, report.reportId), { rptSalaryInfo: report })
  },

  '/report/rptSalaryInfo/ajax/loadSalaryDetail': (request) => {
    const { params, staff, world } = request
    const detail = world.salaryDetails.get(params.text('detailId'))
    const report = world.salaryReports.get(detail?.reportId)
    // People see their own detail only after it was sent and while its report is still in state 1.
    // Accountants come in through findReport below instead, so they can open details that were not
    // sent yet.
    const isOwn = detail?.staffId === staff.staffId && detail.sendState === 1 && report?.state === 1
    if (!detail || !(isOwn || findReport(request, detail.reportId))) return missing()
    return ok(detail, { rptSalaryInfo: report })
  },

  '/report/rptSalaryInfo/ajax/updateDetailSendState': save((request) => {
    const detail = request.world.salaryDetails.get(request.params.text('detailId'))
    if (!detail || !findReport(request, detail.reportId)) return missing()
    // Whatever is not 1 is stored as 0, because the calls for staff compare with exactly 1.
    // Setting 0 therefore takes the detail out of that person's sight again.
    detail.sendState = request.params.number('sendState') === 1 ? 1 : 0
    return ok()
  }),

  '/report/rptSalaryInfo/exportToExcel': (request) => {
    const report = findReport(request)
    // Without a report the rows are undefined, and so is the result: no sheet is made, and no
    // refusal is sent either. A kind of pay that a detail lacks is written as 0.
    const rows = report && detailsOf(request.world, report.reportId)
    return (
      rows &&
      spreadsheet('工资表', [
        ['姓名', '计件工资', '管理工资', '分销工资'],
        ...rows.map((each) => [
          each.nickname,
          each.salary ?? 0,
          each.manageSalary ?? 0,
          each.distributionSalary ?? 0,
        ]),
      ])
    )
  },

  '/report/rptSalaryInfo/ajax/loadStaffSalaryList': ({ staff, world }) =>
    ok(
      world.salaryDetails
        .where(({ staffId, sendState }) => staffId === staff.staffId && sendState === 1)
        .filter(({ reportId }) => world.salaryReports.get(reportId)?.state === 1)
        .reverse(),
    ),

  '/workOrderReport/countBusinessStaffIncome': (request) => {
    const { params, staff, world } = request
    const named = params.number('staffId')
    // A named person counts only when an accountant asks. Anybody else gets their own figures and
    // no refusal.
    const staffId = named && hasRight(request, accountants) ? named : staff.staffId
    const today = world.calendar.day()
    // This list and the one for today are joined by index further down. That holds only as long as
    // wonBy returns the same customers in the same order whatever the period, including those who
    // brought nothing today.
    const month = wonBy(world, staff.comId, staffId, wholeMonth(today.slice(0, 7)))
    const day = wonBy(world, staff.comId, staffId, { startDate: today, endDate: today })
    return ok(
      month.map(({ cusComId, since, fees, commissions }, index) => ({
        com_name: world.companies.get(cusComId)?.comName,
        month_cnt: monthsSince(since, today),
        total_amt: fees,
        month_amt: sum(commissions),
        today_amt: sum(day[index]!.commissions),
      })),
    )
  },

  '/report/ajax/loadStaffSalary': (request) => {
    const { staff, world } = request
    return ok(sum(earned(world, staff.comId, staff.staffId, period(request))))
  },

  '/report/ajax/loadStaffSalaryDetail': (request) => {
    const { staff, world } = request
    const wages = earned(world, staff.comId, staff.staffId, period(request))
    // The default sort compares each pair as text, which begins with the date, so the days come
    // out oldest first. Dates are unique as group keys, so the lists behind them do not decide the
    // order. A day without wages has no entry.
    const days = [...groupBy(wages, ({ order }) => order.orderDate)].sort()
    return ok(days.map(([orderDate, list]) => ({ orderDate, salary: sum(list) })))
  },

  '/report/ajax/loadStaffSalaryForCompany': (request) => {
    const { staff, world } = request
    if (!hasRight(request, accountants)) return refuse('没有权限！')
    // Taken once, so that the rows, the month that is told and the company's income belong to the
    // same month.
    const month = monthIn(request)
    const rows = payrollOf(request, month)
    return ok(rows, {
      companyInfo: world.companies.get(staff.comId),
      salaryMonth: month,
      totalSalary: sum(rows),
      companyBenifit: incomeOf(world, staff.comId, wholeMonth(month)),
    })
  },

  '/report/exportStaffSalaryForCompany': (request) => {
    // Where the call above refuses with a message, this one returns undefined, since its answer
    // would be a sheet.
    if (!hasRight(request, accountants)) return undefined
    const rows = payrollOf(request, monthIn(request))
    return spreadsheet('工资表', [
      ['姓名', '工资'],
      ...rows.map(({ nickname, amount }) => [nickname, amount]),
    ])
  },
}
