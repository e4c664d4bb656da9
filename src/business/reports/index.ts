// What reports have in common.
export { money, ratio } from './figures'
