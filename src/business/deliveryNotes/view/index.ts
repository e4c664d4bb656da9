// One delivery note in view: for those who issue it, and for those who receive it.
export { goodsField, noteGoods } from './goodsField'
export { mergedField } from './mergedField'
export { type ReceivedNote, receivedFields, receivedNote } from './received'
