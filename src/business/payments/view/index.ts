// One payable order: what it bills, what has been paid, and the way to pay the rest.
export { type OrderViewOptions, orderLinks, orderView } from './orderView'
