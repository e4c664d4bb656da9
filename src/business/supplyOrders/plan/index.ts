// Instalments as a list that can be folded away, for an order, for its contract, and for what is overdue.
export { awaitedState } from './awaitedState'
export { instalmentName, numberedName } from './instalmentName'
export { type PlanRow, planCard } from './planCard'
