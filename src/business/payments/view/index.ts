// One payable order: what it bills, what has been paid, and the way to pay the rest.
export { billView, orderLinks } from './billView'
