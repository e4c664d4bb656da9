// Deliveries that arrive at the customer, with what was read there.
export {
  arrivedView,
  dueOf,
  isDescribed,
  latest,
  numberOf,
  outcome,
  saveArrival,
} from './arrival'
export { deliverySheet } from './deliverySheet'
