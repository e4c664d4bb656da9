// Departments and people.
export { staffForm } from './address'
export { isCreator, rolesFor, rolesGiven, rolesOf, roleText, type Whose } from './roles'
export type { DeptInfo, DeptStaff, StaffInfo } from './staff'
