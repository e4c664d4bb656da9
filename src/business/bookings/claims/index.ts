// Hotels of the platform that washing companies claim as their customers.
export { approveClaim } from './approval'
export { claimFields, claimForm, newClaimForm } from './forms'
export { claimDeletion, claimList, claimRow } from './list'
