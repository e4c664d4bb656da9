// Home menus: `openHome` with what differs by company type.
export * from './customer'
export { type HomeOptions, openHome } from './home'
export { olderHome } from './older'
export { washingHome } from './washing'
