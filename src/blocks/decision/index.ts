// Before somebody approves, ships, pays or deletes: whether that is still what they have in sight.
export { type DecidedBy, isAsSeen, lookAt, newsBetween } from './decision'
