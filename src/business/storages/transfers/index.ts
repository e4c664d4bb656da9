// Linen on its way from one storage to another: the lists of transfers, and what is done with one.
export { showTransferList } from './transferList'
export { bookingIn, sendingOut, showTransfer } from './transferView'
