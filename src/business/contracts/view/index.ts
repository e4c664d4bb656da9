// A contract in view, for all who have to do with it: who its parties are, how far its signing has come, and what the
// one who looks at it can do next. The screens differ in the steps that they offer and in what else they show.
export { type ContractStep, contractView } from './contractView'
export { goodsField } from './goods'
export { payPlan } from './payPlan'
export type { ShownContract } from './shownContract'
export { approve, revoke, sendForSigning, sign, sync } from './steps'
