// What the tax platform wants before it goes on, in one place for all screens: each hands the refusals of its calls to
// `meetDemand`, and the user repeats what was refused once the demand is met.
export { buyerSuggestions } from './buyerSuggestions'
export {
  askPlatformQuietly,
  meetDemand,
  syncGovCustomer,
  syncGovProduct,
  wanted,
} from './demands'
export { endDemand } from './openDemand'
export { SyncedChoices } from './syncedChoices'
