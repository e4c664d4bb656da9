// Departments: the fields of their forms, their rows in lists, who joins them, and how one of them goes.
export { deptFields, newDeptFields } from './deptFields'
export { deptRow } from './deptRow'
export { joinDept } from './joinDept'
export { removeDept } from './removeDept'
