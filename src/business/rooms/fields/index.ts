// The tables of fields for the screens of room types, of their linen, and of how many were occupied.
export { roomFields } from './roomFields'
export { roomLinenFields } from './roomLinenFields'
export { roomSaleFields } from './roomSaleFields'
