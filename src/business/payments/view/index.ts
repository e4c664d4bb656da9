// One payable order: what it bills, what has been paid, and the way to pay the rest.
export { orderLinks, orderView } from './orderView'
