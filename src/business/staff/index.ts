// Departments and people.
export type { DeptInfo, StaffInfo } from './staff'
