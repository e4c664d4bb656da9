export { areSame, asSeen, type Facts, newsBetween } from './decision'
