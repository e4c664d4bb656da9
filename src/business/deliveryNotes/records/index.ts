// Delivery notes, their lines and their pieces as plain records, the way the server keeps them.
export { chipFields, lineFields, noteFields } from './fields'
