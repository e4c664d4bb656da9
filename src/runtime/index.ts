// What every screen stands on.
export * from './account'
export * from './address'
export * from './ajax'
export * from './areas'
export { getLng } from './askTexts'
export * from './buttons'
export { tellChange, tellSending } from './changes'
export * from './checks'
export { keepOnDevice, keptOnDevice } from './device'
export * from './dicts'
export * from './edit'
export { byId } from './elements'
export { json2parameter, queryText } from './encoding'
export { backToEndedPage, endLogin, partOfSave } from './endLogin'
export * from './environment'
export * from './forms'
export * from './inputEvent'
export { keptPlace } from './keptPlace'
export * from './leaveTo'
export * from './lists'
export * from './load'
export * from './loginInfo'
export * from './menus'
export * from './pickers'
export { addImage, pictureUrl } from './pictures'
export * from './rights'
export * from './save'
export * from './start'
export { isDoubtful, mayBeStored, settle } from './submission'
export * from './texts'
export { restoreFields } from './typedFields'
export * from './values'
export * from './wait'
export {
  changeAddress,
  goBack,
  keepTyped,
  keepWithPage,
  keptWithPage,
  mayLoseContent,
  onLeave,
  reloadPage,
  stepOut,
  Unsaved,
  whenPutAway,
} from './wayBack'
export * from './windows'
