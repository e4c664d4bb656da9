// Somebody signs with a finger.
export { askSignature } from './signature'
