// What a washing company does with its statements: sending them, taking them back, changing what is to be paid.
export { changeAmount } from './amount'
export { changeSendState, sendBatch } from './sending'
