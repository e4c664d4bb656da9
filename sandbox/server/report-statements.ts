// /report/…: the statements that washing companies make, send and take back, and that hotels sign.
import type { DeptStatement, RepInfo, StatementAnswer } from '#business/statements'
import { now } from '../world/calendar'
import {
  billOf,
  changeAmount,
  customersDue,
  makeStatements,
  partsOf,
  removeStatement,
  send,
  siblingsOf,
  standingFor,
  takeBack,
  tellBatch,
  tellStatement,
} from '../world/makeStatements'
import { termsOf } from '../world/people'
import type { Cover, Statement } from '../world/statements'
import { type Answer, ask, type Calls, ok, type Request, refuse, save } from './call'
import { type Download, spreadsheet } from './download'
import { readMessage } from './sys-messageInfo'

const missing = () => refuse('账单不存在！')

/** The washing company sees what it made, a hotel what was sent to it. */
function isSeen({ staff, world }: Request, statement: Statement | Cover): boolean {
  // Whoever made the statement and super staff are let through before the tests that hotels must
  // pass, so they also see what is unsent or billed in parts.
  if (statement.comId === staff.comId || staff.superStaff === 1) return true
  // A hotel needs two things: the statement is addressed to it, and it is marked as sent. After
  // that the order ids of the parts decide. Parts with the ids 7 and 7 leave one value in the set
  // and the whole is shown; 7 and 8 leave two and it is hidden.
  if (statement.cusComId !== staff.comId || tellStatement(world, statement).sendState !== 1) {
    return false
  }
  // Departments that were billed apart are paid apart, so each is a statement of its own to the hotel.
  return new Set(partsOf(world, statement).map(({ orderId }) => orderId)).size === 1
}

/**
 * An unknown statement and one that this person may not see both give undefined, so callers cannot
 * tell them apart and answer the same for both.
 */
function find(request: Request, id = request.params.text('repId')) {
  const statement = request.world.statements.get(id)
  return statement && isSeen(request, statement) ? statement : undefined
}

/**
 * Narrower than find: hotels and super staff may see a statement without having made it, and they
 * get undefined here. Sending, removing and changing the amount all go through this.
 */
function findOwn(request: Request) {
  const statement = find(request)
  return statement?.comId === request.staff.comId ? statement : undefined
}

/** Of a customer's departments one has got its own. */
const isBegun = ({ world }: Request, statement: Statement | Cover) =>
  partsOf(world, statement).some((each) => {
    // One part that is sent or paid is enough to close the whole statement to removal and to a new
    // amount.
    const { sendState, payState } = tellStatement(world, each)
    return sendState === 1 || payState > 0
  })

/**
 * Finds batches whose period overlaps the one asked for, with both ends included: a batch from
 * 2024-03-01 to 2024-03-31 is found when the search starts on 2024-03-31. If a customer is named,
 * the batch must hold a statement for it. The newest come first, and the higher reportId wins when
 * two were created at the same time.
 */
function batchesOf({ world, staff, params }: Request) {
  // Dates are compared as text, and '9' sorts after any date that begins with 1 or 2, so a search
  // without an end is open.
  const [from, to] = [params.text('startDate'), params.text('endDate') || '9']
  return world.batches
    .where(({ comId }) => comId === staff.comId)
    .filter(
      ({ startDate, endDate }) => endDate.slice(0, 10) >= from && startDate.slice(0, 10) <= to,
    )
    .filter(
      ({ reportId }) =>
        !params.has('cusComId') ||
        world.statements.find(
          (each) => each.reportId === reportId && each.cusComId === params.number('cusComId'),
        ),
    )
    .sort((a, b) => b.createTime.localeCompare(a.createTime) || b.reportId - a.reportId)
}

/**
 * Super staff get no exception here: a batch is open only to the company that made it.
 */
const ownBatch = ({ world, staff, params }: Request) => {
  const batch = world.batches.get(params.text('reportId'))
  return batch?.comId === staff.comId ? batch : undefined
}

const statementsOf = ({ world }: Request, reportId: number) =>
  world.statements.where((each) => each.reportId === reportId)

/**
 * The list must not be empty, because the first statement is used unchecked. The batch and the
 * terms are read from that one alone, so all the statements have to belong to one customer and one
 * batch.
 */
function detailOf({ world }: Request, statements: Statement[]) {
  const [first] = statements as [Statement]
  // Statements without a bill add nothing here, so the list can be shorter than that of the
  // statements, or empty.
  const bills = statements.flatMap((each) => billOf(world, each) ?? [])
  // A paid bill goes before an unpaid one wherever it stands. If none is paid the first is told,
  // and if there is no bill at all orderInfo stays undefined.
  const bill = bills.find(({ payState }) => payState) ?? bills[0]
  // Keyed by department, so each department can appear once: a second statement for the same one
  // would replace the first.
  const datas = statements.map((each): [string, DeptStatement] => [
    String(each.cusDeptId),
    { repInfo: tellStatement(world, each), datas: each.lines, signList: each.signList },
  ])
  return {
    datas: Object.fromEntries(datas),
    more: {
      reportInfo: tellBatch(world, world.batches.get(first.reportId)!),
      cusRef: termsOf(world, first),
      orderInfo: bill && { ...bill, state: undefined },
      signList: statements.flatMap((each) => each.signList),
    } satisfies Partial<StatementAnswer>,
  }
}

/**
 * Both sides get the same content, but the map of departments goes under the key that the caller
 * names. The statement is split into its parts for that map, while cusInfo tells the one that was
 * asked for.
 */
function detail(request: Request, name: 'data' | 'datas'): Answer {
  const statement = find(request)
  if (!statement) return missing()
  // Comes after the check, so a statement that cannot be seen never gets as far as the message.
  readMessage(request)
  const { datas, more } = detailOf(request, partsOf(request.world, statement))
  return ok(undefined, { ...more, [name]: datas, cusInfo: tellStatement(request.world, statement) })
}

/** Those that one bill is for. */
const billedBy = ({ world, params }: Request) =>
  world.statements
    .where((each) => 'lines' in each && String(each.orderId) === params.text('orderId'))
    .filter((each): each is Statement => 'lines' in each && !!billOf(world, each))

const isTogether = (world: Request['world'], statement: Statement | Cover) =>
  siblingsOf(world, statement).length > 1

function exported(title: string, rows: RepInfo[]): Download {
  return spreadsheet(title, [
    ['客户', '账单金额', '应付金额', '备注', '发送', '支付'],
    ...rows.map((each) => [
      each.cusComName,
      each.totalAmount,
      each.realAmount,
      each.realAmountNote,
      each.sendState ? '已发送' : '未发送',
      each.payState ? '已支付' : '未支付',
    ]),
  ])
}

export const statements: Calls = {
  '/report/ajax/makeAllCustomerReport': save(({ params, staff, world }) => {
    // The two dates count only as a pair. If just one is given it is ignored, and the period runs
    // from the first of this month to today.
    const hasPeriod = params.has('startDate') && params.has('endDate')
    const startDate = hasPeriod ? params.text('startDate') : `${world.calendar.month()}-01`
    const endDate = hasPeriod ? params.text('endDate') : world.calendar.day()
    const cusComId = params.number('cusComId')
    const customers = world.cusRefs.where(
      (terms) =>
        terms.comId === staff.comId &&
        terms.state === 1 &&
        (!cusComId || terms.cusComId === cusComId),
    )
    if (!customers.length) return refuse('没有需要生成账单的客户！')
    // ISO dates sort as text in the order of time, so no parsing is needed here or in the
    // comparison of months below: 2024-03-31 to 2024-04-01 is refused although it is two days.
    if (startDate > endDate) return refuse('开始日期不能大于结束日期！')
    if (startDate.slice(0, 7) !== endDate.slice(0, 7)) return refuse('只能生成同一个月的账单！')
    const period = { startDate, endDate }
    // Asked before the question about replacing, so that nobody has to confirm something that is
    // refused afterwards.
    if (!customersDue(world, customers, period).length) return refuse('这些客户的账单都已发送！')
    // Nothing is changed until the question is answered. The client then repeats the call with
    // confirmFlag 1, and all the checks above run again.
    const before = standingFor(world, customers, period)
    if (before.length && params.text('confirmFlag') !== '1') {
      // Counts customers and not statements: three statements for two customers are told as 2.
      const count = new Set(before.map((each) => each.cusComId)).size
      return ask(`${count}个客户在此期间已有账单。已发送的保留，未发送的重新生成，确定继续吗？`, 1)
    }
    makeStatements(world, customers, period, staff.nickname)
    return { ...ok(), message: '账单已生成！' }
  }),

  '/report/ajax/loadHistoryReportList': (request) =>
    ok(batchesOf(request).map((batch) => tellBatch(request.world, batch))),

  '/report/ajax/removeCustomerReportInfo': save((request) => {
    const batch = ownBatch(request)
    if (!batch) return missing()
    const made = statementsOf(request, batch.reportId)
    const isSent = (each: Statement | Cover) => tellStatement(request.world, each).sendState
    // The whole list is tested before the first removal, so a refusal leaves the batch complete.
    if (made.some(isSent)) return refuse('有账单已经发送给客户，不能删除！')
    for (const each of made) removeStatement(request.world, each)
    request.world.batches.remove(batch.reportId)
    return ok()
  }),

  '/report/ajax/loadReportCustomerList': (request) => {
    const { params, world } = request
    const batch = ownBatch(request)
    if (!batch) return missing()
    const rows = statementsOf(request, batch.reportId)
      .filter((each) => !params.has('cusComId') || each.cusComId === params.number('cusComId'))
      .map((each) => tellStatement(world, each))
      .sort((a, b) => a.cusComId - b.cusComId || a.cusDeptId - b.cusDeptId)
    return ok(rows, { cusInfo: { startDate: batch.startDate, endDate: batch.endDate } })
  },

  '/report/customer/ajax/loadReportCustomerList': (request) => {
    const { params, staff, world } = request
    // The customer is tested besides isSeen, because isSeen lets super staff and the maker through
    // for statements that are addressed to others.
    const seen = world.statements
      .where((each) => each.cusComId === staff.comId && isSeen(request, each))
      .filter((each) => !params.has('reportId') || each.reportId === params.number('reportId'))
    // A customer whose departments are billed together finds them in one.
    const covered = seen.flatMap((each) => ('parts' in each ? each.parts : []))
    // If a visible cover has the parts 12 and 13, those two are left out and the cover stands for
    // them. A cover that is hidden because its parts were billed apart is not in the list of seen
    // ones, so its parts remain.
    const rows = seen.filter(({ repId }) => !covered.includes(repId)).reverse()
    return ok(rows.map((each) => tellStatement(world, each)))
  },

  '/report/ajax/loadReportCustomerDetail': (request) => detail(request, 'datas'),
  '/report/customer/ajax/loadReportCustomerDetail': (request) => detail(request, 'data'),

  '/report/customer/ajax/loadReportCustomerDetailByOrderId': (request) => {
    // One bill can be for several departments, so this gives a list, and each statement in it must
    // be visible by itself.
    const billed = billedBy(request).filter((each) => isSeen(request, each))
    if (!billed.length) return missing()
    const { datas, more } = detailOf(request, billed)
    // The joint list of signatures is blanked, but each department's entry still carries its own.
    return ok(datas, { ...more, signList: undefined })
  },

  '/report/ajax/updateSendState': save((request) => {
    const { params, world } = request
    const statement = findOwn(request)
    if (!statement) return missing()
    const all = siblingsOf(world, statement)
    const isWhole = params.text('confirmFlag') === '1' || 'parts' in statement
    // A confirmed call and a cover reach all siblings. Otherwise only the department that was
    // named is sent or taken back.
    const chosen = isWhole ? all : partsOf(world, statement)
    if (params.text('sendState') === '0') {
      // Taking back is settled before the question below, so it is never asked about. A reason
      // means that it was turned down, and the client can tell this by the state -3.
      const reason = takeBack(world, chosen)
      return reason ? refuse(reason, { state: -3 }) : ok()
    }
    // The question comes only while confirmFlag is 0. The answer 1 sends all departments, and any
    // other number sends just the chosen one.
    if (params.number('confirmFlag') === 0 && isTogether(world, statement)) {
      return ask(`${statement.cusComName}有${all.length}张部门账单，全部发送后客户一次支付。`)
    }
    send(world, chosen)
    return ok()
  }),

  '/report/ajax/updateAllSendStateByReportId': save((request) => {
    const batch = ownBatch(request)
    if (!batch) return missing()
    const made = statementsOf(request, batch.reportId)
    // Keeps one statement for each customer, whichever came last. siblingsOf leads from it to the
    // others, so a customer with three departments is sent once and not three times.
    const customers = new Map(made.map((each) => [each.cusComId, each]))
    for (const each of customers.values()) send(request.world, siblingsOf(request.world, each))
    return ok()
  }),

  '/report/ajax/removeCustomerListReport': save((request) => {
    const statement = findOwn(request)
    if (!statement) return missing()
    // Judged by the parts, so a cover cannot be removed while one of its departments is sent or
    // paid.
    if (isBegun(request, statement)) return refuse('账单已经发送，不能删除！')
    removeStatement(request.world, statement)
    return ok()
  }),

  '/report/customer/ajax/updateRealAmount': save((request) => {
    const { params, world } = request
    const statement = findOwn(request)
    if (!statement) return missing()
    if (isBegun(request, statement)) return refuse('账单已经发送，不能修改！')
    changeAmount(world, statement, params.number('realAmount'), params.text('realAmountNote'))
    return ok()
  }),

  '/report/customer/ajax/saveSign': save((request) => {
    const { params, staff, world } = request
    const statement = find(request)
    // Signing works from a statement or, if none is found, from the bill. Either way it ends up as
    // a list of department statements.
    const signed = statement ? partsOf(world, statement) : billedBy(request)
    // Only the hotel itself signs. Staff of the washing company can see the statement too, but
    // nothing of it remains for them here, and they are told that it is missing.
    const due = signed.filter(({ cusComId }) => cusComId === staff.comId)
    if (!due.length) return missing()
    if (!params.text('content').startsWith('data:image/png')) return refuse('请先签名！')
    for (const each of due) {
      // Signatures are kept on each department's statement, so one signing adds an entry to every
      // one of them.
      each.signList.push({
        content: params.text('content'),
        signCname: staff.nickname,
        createTime: now(),
        staffId: staff.staffId,
      })
    }
    return ok()
  }),

  '/report/customer/exportAllCustomerReportDetailToExcel': (request) => {
    // The batch is not tested for its owner. Each statement is tested instead, so the maker gets
    // the whole batch and a hotel only its own lines. If nothing is left, the sheet has just its
    // headings.
    const made = statementsOf(request, request.params.number('reportId'))
    const seen = made.filter((each) => isSeen(request, each))
    return exported(
      '账单',
      seen.map((each) => tellStatement(request.world, each)),
    )
  },

  '/report/customer/exportCustomerReportDetailToExcelSingle': (request) => {
    const statement = find(request)
    return statement && exported('账单', [tellStatement(request.world, statement)])
  },

  '/report/customer/exportCustomerReportDetailToExcel': (request) => {
    const statement = find(request)
    // Statements that come by way of the bill have not been through isSeen yet, hence the filter
    // after both ways.
    const billed = (statement ? [statement] : billedBy(request)).filter((each) =>
      isSeen(request, each),
    )
    return exported(
      '账单',
      billed.map((each) => tellStatement(request.world, each)),
    )
  },
}
