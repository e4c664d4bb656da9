// Reading linen chips: device, count and buttons.
export { ChipReader } from './chipReader'
