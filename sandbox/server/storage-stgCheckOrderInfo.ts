// /storage/stgCheckOrderInfo/…: linen that was counted at customers.
import type { StgCheckOrderDetail } from '#business/storages'
import { distinct } from '../world/register'
import { type StockCheck, writeDown } from '../world/stockChecks'
import { type Calls, forAdministrators, ok, page, type Request, refuse, save } from './call'
import type { Params } from './params'
import { isWithin } from './transactions'

/**
 * Keeps the stock checks made at customers, from writing them down to approving or deleting them.
 * Requests for one check go through `find`, which lets super staff reach those of other companies
 * too; both lists are made by `listOf`, and answers take their form from `told`. Approval sets
 * `checkState` to 1 and administrators can set it back to 0. A deleted check gets state 3, after
 * which neither `find` nor the lists give it.
 */
const find = ({ params, staff, world }: Request): StockCheck | undefined => {
  const check = world.stockChecks.get(params.text('id') || params.list('id')[0])
  const isTheirs = staff.superStaff === 1 || check?.comId === staff.comId
  return isTheirs && check?.state === 1 ? check : undefined
}

const missing = () => refuse('盘点表不存在！')

/**
 * The chip codes are left out of the answer, and the name of the state is worked out anew each
 * time, so it cannot differ from `checkState`.
 */
const told = ({ chipCodes, ...check }: StockCheck) => ({
  ...check,
  checkStateName: check.checkState ? '已审批' : '未审批',
})

function linesIn(params: Params, nameOf: (id: number) => string): StgCheckOrderDetail[] {
  const lines: StgCheckOrderDetail[] = []
  for (;;) {
    // The index is the number of lines read so far, so each `push` moves on to the next line.
    const field = (name: string) => `stgCheckOrderDetailList[${lines.length}].${name}`
    // The first line without a `checkQty` ends the reading, so every line must send one, even if
    // it is 0.
    if (!params.has(field('checkQty'))) return lines
    // A product id of 0 becomes an empty id, and the line is then named as an unknown product.
    const productId = params.number(field('productId')) || ''
    lines.push({
      productId,
      productName: productId ? nameOf(productId) : '未知品类',
      scanQty: params.number(field('scanQty')),
      checkQty: params.number(field('checkQty')),
    })
  }
}

const path = '/storage/stgCheckOrderInfo/'

function listOf(request: Request, isSeen: (check: StockCheck) => boolean) {
  const { params, world } = request
  // A filter counts only if the request has it, so `checkState` 0 can be asked for and differs
  // from not asking.
  const isAsked = (name: 'cusComId' | 'checkState', value: number) =>
    !params.has(name) || params.number(name) === value
  const found = world.stockChecks.where(
    (each) =>
      isSeen(each) &&
      each.state === 1 &&
      isWithin(request, each.checkDate, 'startDate', 'endDate') &&
      isAsked('cusComId', each.cusComId) &&
      isAsked('checkState', each.checkState),
  )
  // Reversing comes before paging, so the first page holds the end of the list and not just its
  // own rows turned round.
  const { entities, ...pages } = page(found.reverse(), params)
  return ok({ ...pages, entities: entities.map(told) })
}

export const stgCheckOrderInfo: Calls = {
  [`${path}loadStgCheckOrderInfoList`]: (request) =>
    listOf(request, ({ comId }) => comId === request.staff.comId),

  ...forAdministrators({
    [`${path}loadStgCheckOrderInfoListForSys`]: (request) => listOf(request, () => true),

    [`${path}updateCheckStateForSys`]: save((request) => {
      const check = find(request)
      if (!check) return missing()
      // Only an approved check can be reopened; one at 0 is refused.
      if (!check.checkState) return refuse('盘点表还没有审批！')
      check.checkState = 0
      return ok()
    }),
  }),

  [`${path}loadStgCheckOrderInfo`]: (request) => {
    const check = find(request)
    return check ? ok(told(check)) : missing()
  },

  [`${path}saveStgCheckOrderInfo`]: save(({ params, staff, world }) => {
    const customer = world.companies.get(params.text('cusComId'))
    if (!customer) return refuse('请选择客户！')
    const lines = linesIn(params, (id) => world.companyProducts.get(id)?.productName ?? '')
    // What counts here are the lines, not the chip codes: a check with lines but no codes is
    // accepted.
    if (!lines.length) return refuse('请先扫描标签！')
    const check = writeDown(world, staff, {
      cusComId: customer.comId,
      cusDeptId: params.number('cusDeptId'),
      checkDate: params.text('checkDate'),
      chipCodes: distinct(params.split('chipIds')),
      stgCheckOrderDetailList: lines,
    })
    return ok(told(check))
  }),

  [`${path}updateStgCheckOrderInfo`]: save((request) => {
    const { params } = request
    const check = find(request)
    if (!check) return missing()
    // All six fields are overwritten whether or not the request names them, so a caller has to
    // send the complete set. A `checkState` other than 1 is stored as 0.
    Object.assign(check, {
      checkDate: params.text('checkDate'),
      checkState: params.number('checkState') === 1 ? 1 : 0,
      comType: params.text('comType'),
      cusComId: params.number('cusComId'),
      storageId: params.number('storageId'),
      totalQty: params.number('totalQty'),
    })
    return ok()
  }),

  [`${path}updateState`]: save((request) => {
    const check = find(request)
    if (!check) return missing()
    // An approved check has to go back to 0 before it can be deleted.
    if (check.checkState === 1) return refuse('盘点表已经审批，不能删除！')
    check.state = 3
    return ok()
  }),

  [`${path}updateCheckState`]: save((request) => {
    const check = find(request)
    if (!check) return missing()
    if (check.checkState === 1) return refuse('盘点表已经审批！')
    check.checkState = 1
    return ok()
  }),
}
