// /company/deptInfo/…: the departments of a company.
import { type Calls, ok } from './call'

export const deptInfo: Calls = {
  '/company/deptInfo/ajax/loadDeptInfoListForPicker': ({ params, staff, world }) => {
    const comId = params.number('comId') || staff.comId
    const depts = world.depts
      .where((dept) => dept.comId === comId)
      .filter((dept) => !params.has('deptType') || dept.deptType === params.number('deptType'))
      .map((dept) => ({ value: dept.deptId, text: dept.deptName, data: JSON.stringify(dept) }))
    return ok(depts, { time: Date.now() })
  },
}
