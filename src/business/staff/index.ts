// Departments and people.
export { isCreator, rolesFor, rolesOf } from './roles'
export type { DeptInfo, DeptStaff, StaffInfo } from './staff'
