// Orders that packs were put on: their lists, and one of them in view.
export { packOrderFields, packOrderName, packOrderRow, productTable } from './packOrder'
export { outOrderList } from './packOrderList'
