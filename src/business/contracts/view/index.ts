// A contract in view, for all who have to do with it: who its parties are, how far its signing has come, and what the
// one who looks at it can do next. The screens differ in the steps that they offer and in what else they show.
export { type ContractStep, contractView } from './contractView'
export { payPlan } from './payPlan'
export { approve, revoke, sendForSigning, sign, sync } from './steps'
