// The papers of merchant applications: the forms that hand them in, how they are read, and what came of them.
export { accountFacts, applymentFields, applymentRow } from './applymentFields'
export { openApplymentForm } from './form'
export { nestedFields, personFields } from './older'
export { applyStates, resultFields } from './review'
