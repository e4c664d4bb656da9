// What every screen stands on.
export * from './account'
export { addImage } from './addImage'
export * from './address'
export * from './ajax'
export * from './areas'
export { getLng } from './askTexts'
export { disableButton, enableButton, isButtonEnabled } from './buttons'
export { tellNewsElsewhere, tellNewsFromHere } from './changes'
export * from './checks'
export { keepOnDevice, keptOnDevice } from './device'
export * from './dicts'
export * from './edit'
export { byId } from './elements'
export { json2parameter, queryText } from './encoding'
export { backToEndedPage, endLogin, partOfSave, signInWithWeixin } from './endLogin'
export * from './environment'
export * from './forms'
export { keptPlace } from './keptPlace'
export * from './leaveTo'
export * from './lists'
export * from './load'
export * from './loginInfo'
export * from './menus'
export { changeAddress, keepWithPage, keptWithPage, whenPutAway } from './pageHistory'
export * from './periods'
export * from './pickers'
export { pictureUrl } from './pictures'
export * from './rights'
export * from './save'
export * from './start'
export { enterAnew, isDoubtful, mayBeStored, settle } from './submission'
export * from './texts'
export { askBeforeLoss, restoreFields } from './typedFields'
export { signedKeyboard } from './typedNumber'
export {
  endContent,
  isContentThere,
  keepTyped,
  mayLoseContent,
  reloadPage,
  stepOut,
  Unsaved,
} from './unsaved'
export * from './values'
export * from './wait'
export { goBack, onLeave, watchHeldBack } from './wayBack'
export * from './windows'
