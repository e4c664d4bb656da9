// Deliveries that arrive at the customer, and which of the pieces that were read there are theirs.
export { arrivedView, type DeliveryReader, isDescribed, outcome, saveArrival } from './arrival'
export {
  type Delivery,
  dueOf,
  findAwaited,
  findDeliveries,
  numberOf,
  type ReadDeliveries,
} from './deliveries'
export { deliverySheet } from './deliverySheet'
