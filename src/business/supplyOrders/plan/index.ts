// Instalments as a list that can be folded away, for an order and for its contract.
export { awaitedState } from './awaitedState'
export { type PlanRow, planCard } from './planCard'
