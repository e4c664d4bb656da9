// Before somebody approves, ships, pays or deletes: whether that is still what they have in sight.
export { asSeen, type Basis, type DecidedBy, type Found, newsBetween, type Seen } from './decision'
export { absence, allLooks, loadAgain } from './loadAgain'
