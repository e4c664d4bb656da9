// What bookings are settled at, by type of room.
export { nameRow } from './nameRow'
export { PriceForm } from './priceForm'
export { loadSettlePrices, type SettlePrice } from './settlePrices'
