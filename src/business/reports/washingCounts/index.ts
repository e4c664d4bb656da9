// How much each customer had collected and delivered, and is still owed.
export { type Area, areasIn, type ProductCount } from './areas'
