// Making delivery notes: customer and contract, storage, goods that are read or chosen, and the server's question.
export { CustomerContract } from './customerContract'
export { goodsByChips, goodsLine, goodsLines } from './goods'
export { askBeforeOut, type NoteForm, remarkField } from './noteForm'
export { outcomeText } from './outcome'
export { ReadGoods } from './readGoods'
export { stockLines } from './stockLines'
export { fromStorageOnly } from './storageOnly'
