// /company/deptInfo/…: the departments of a company, or of one of its customers.
import type { DeptInfo } from '#business/staff'
import type { World } from '../world'
import { now } from '../world/calendar'
import { mergeDepts } from '../world/mergingDepts'
import { newDept } from '../world/staff'
import { ask, type Calls, ok, page, type Request, refuse, save } from './call'
import { companyAsked, hasRight, heads, notAllowed, office } from './company-staffInfo-members'

/** With the names of its heads, and with the wage that holds today. */
function deptRecord(world: World, dept: DeptInfo): DeptInfo {
  const { newCheckPrice, newCheckPriceAviliableDate: from } = dept
  // A planned wage takes effect the first time the department is read on or after its date: it is
  // written into the stored record, and both planning fields are emptied so that it happens once.
  // An empty or unreadable wage becomes 0. Until such a read, `checkPrice` still holds the old
  // value.
  if (from && from <= now().slice(0, 10)) {
    const checkPrice = Number(newCheckPrice) || 0
    Object.assign(dept, { checkPrice, newCheckPrice: '', newCheckPriceAviliableDate: '' })
  }
  // Who heads a department is kept with the members, not with the department, so it is looked up
  // on each read. Members whose state is not 1 do not count.
  const ids = world.members
    .where(({ headOf, state }) => state === 1 && headOf.includes(dept.deptId))
    .map(({ staffId }) => staffId)
  // Names are made from the ids in the same order, so the entries of both comma-separated texts
  // belong together by position, for instance "7,9" beside two names.
  const deptManagerName = ids.map((id) => world.people.get(id)!.nickname).join()
  return { ...dept, deptManager: ids.join(), deptManagerName }
}

const deptsOf = (request: Request) => {
  // If the user may not ask about the company, this is undefined, and no department matches.
  const comId = companyAsked(request)
  return request.world.depts.where((dept) => dept.comId === comId)
}

const find = (request: Request) => {
  const id = request.params.number('deptId')
  // The search runs only through the departments of the company asked about, so a valid id of
  // another company counts as missing.
  return deptsOf(request).find(({ deptId }) => deptId === id)
}

const missing = () => refuse('部门不存在！')

export const deptInfo: Calls = {
  '/company/deptInfo/ajax/loadDeptInfoListForPicker': ({ params, staff, world }) => {
    const comId = params.number('comId') || staff.comId
    const depts = world.depts
      .where((dept) => dept.comId === comId)
      .filter((dept) => !params.has('deptType') || dept.deptType === params.number('deptType'))
      .map((dept) => ({ value: dept.deptId, text: dept.deptName, data: JSON.stringify(dept) }))
    return ok(depts, { time: Date.now() })
  },

  '/company/deptInfo/ajax/loadDeptInfoList': (request) =>
    ok(
      page(
        deptsOf(request).map((dept) => deptRecord(request.world, dept)),
        request.params,
      ),
    ),

  /** The office sees all departments, everybody else those that they head. */
  '/company/deptInfo/ajax/loadManagedDeptInfoList': (request) => {
    const { member, world, params } = request
    const seesAll = hasRight(request, office)
    // Without the office right, a user who is no member at all gets an empty list, because
    // `member?.headOf` is then undefined.
    const depts = deptsOf(request).filter(
      ({ deptId }) => seesAll || member?.headOf.includes(deptId),
    )
    const rows = depts.map((dept) => deptRecord(world, dept))
    // Only the rows of the page are sent, without the page counts that `loadDeptInfoList` gives.
    return ok(page(rows, params).entities)
  },

  '/company/deptInfo/ajax/loadDeptInfo': (request) => {
    const dept = find(request)
    return dept ? ok(deptRecord(request.world, dept)) : missing()
  },

  '/company/deptInfo/ajax/saveDeptInfo': save((request) => {
    const { params, world } = request
    const comId = companyAsked(request)
    if (!comId || !hasRight(request, heads)) return notAllowed()
    const deptName = params.text('deptName')
    if (!deptName) return refuse('部门名称不能为空！')
    const others = deptsOf(request)
    // A name that exists already is a question and not a refusal: sent again with `confirm` 1, the
    // department is added beside its namesake.
    if (others.some((dept) => dept.deptName === deptName) && params.number('confirm') !== 1) {
      return ask(`已经有名称为“${deptName}”的部门，确定要再添加一个吗？`, 2)
    }
    // With two departments there already, the new one gets `sort` 2 and so the next place after 0
    // and 1. The first department of a company becomes its default, which `updateState` refuses to
    // delete.
    const dept = newDept({
      comId,
      deptName,
      deptType: params.number('deptType') as DeptInfo['deptType'],
      checkPrice: params.number('checkPrice'),
      description: params.text('description'),
      sort: others.length,
      defaultFlag: others.length ? 0 : 1,
    })
    return ok(world.depts.add(dept))
  }),

  '/company/deptInfo/ajax/updateDeptInfo': save((request) => {
    const { params } = request
    if (!hasRight(request, heads)) return notAllowed()
    const dept = find(request)
    if (!dept) return missing()
    // The wage is only planned here. `checkPrice` stays untouched until `deptRecord` finds that
    // the date has come.
    Object.assign(dept, {
      deptName: params.text('deptName'),
      description: params.text('description'),
      sort: params.number('sort'),
      opType: params.number('opType'),
      newCheckPrice: params.text('newCheckPrice'),
      newCheckPriceAviliableDate: params.text('newCheckPriceAviliableDate'),
    })
    return ok()
  }),

  /** `id` names the department that takes over what belongs to the other one. Nobody says whose they are. */
  '/company/deptInfo/ajax/updateState': save((request) => {
    const { params, world } = request
    if (!hasRight(request, heads)) return notAllowed()
    const dept = world.depts.get(params.number('deptId'))
    // The company is taken from the department and handed to `companyAsked`, which then checks
    // that it is the user's own or a customer.
    if (!dept || !companyAsked(request, dept.comId)) return missing()
    if (dept.defaultFlag) return refuse('不能删除默认部门！')
    // The department itself is left out, so it cannot be named as its own successor.
    const others = world.depts.where((each) => each.comId === dept.comId && each !== dept)
    const into = others.find(({ deptId }) => deptId === params.number('id'))
    // A successor may be missing only if there is no other department; `mergeDepts` then gets
    // undefined.
    if (!into && others.length) return refuse('请选择一个数据归属部门！')
    mergeDepts(world, dept, into)
    return ok()
  }),
}
