// What reports have in common.
export { ratio } from './figures'
