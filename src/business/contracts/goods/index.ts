// What a contract is about: linen, each product at its price.
export { type FullContract, fullContract, goodsFacts } from './fullContract'
export { goodsField } from './goodsField'
