// The home menus, one for each type of company.
export { centre, olderCentre } from './centre'
export { customerHome, shareHome } from './customer'
export { bindWechat, openHome } from './home'
export { olderHome } from './older'
export { washingHome } from './washing'
