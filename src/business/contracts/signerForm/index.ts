// The form in which the signer of a party is entered, or chosen from those who were entered before.
export { receiptForm } from './receiptForm'
export { SignerForm, type SignerFormOptions } from './signerForm'
export { toPlatform } from './toPlatform'
