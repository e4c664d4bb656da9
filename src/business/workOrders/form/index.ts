// Work orders that people write, and their correction.
export { correction } from './correction'
export { newChipOrder } from './newChipOrder'
export { newOrder } from './newOrder'
export { WaitingOrders } from './waitingOrders'
