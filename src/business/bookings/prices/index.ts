// What bookings are settled at, by type of room.
export { nameRow } from './nameRow'
export { PriceForm } from './priceForm'
export { type Hotel, loadSettlePrices, type SettlePrice } from './settlePrices'
