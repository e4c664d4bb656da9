// A company's people as lists show them.

export { showStaff } from './showStaff'
export { nameWith, staffList } from './staffList'
