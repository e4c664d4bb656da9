// Taking over clean linen: a dispatch order becomes a delivery.
export { openSending } from './sending'
export { takeOver } from './takeOver'
