// Deliveries that arrive at the customer, with what was read there.
export {
  arrivedView,
  type Delivery,
  dueOf,
  isDescribed,
  latest,
  numberOf,
  outcome,
  saveArrival,
} from './arrival'
export { deliverySheet } from './deliverySheet'
