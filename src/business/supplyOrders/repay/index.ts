// Paying instalments online, one by one or all that are late, wherever they are shown.
export { payInstalment, payOverdue } from './repay'
