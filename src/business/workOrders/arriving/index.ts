// Deliveries that arrive at the customer, and whose the linen is that was read there.
export {
  arrived,
  arrivedCount,
  arrivedView,
  type DeliveryReader,
  outcome,
  saveArrival,
} from './arrival'
export { deliverySheet } from './deliverySheet'
export {
  type Delivery,
  findAwaited,
  findDeliveries,
  numberOf,
  type ReadDeliveries,
} from './readDeliveries'
