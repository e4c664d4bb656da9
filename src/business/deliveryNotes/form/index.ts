// Making delivery notes: customer and contract, storage, goods that are read or chosen, and the server's question.
export { CustomerContract } from './customerContract'
export {
  type GoodsLine,
  goodsLine,
  goodsLines,
  ReadGoods,
} from './goods'
export { askBeforeOut, type NoteForm, remarkField, storageFields } from './noteForm'
export { type StockLine, stockLines } from './stockLines'
