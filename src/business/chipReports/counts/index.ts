// Linen counted by its kind.
export { countOf, countText, idleColumn, type KindRow, productColumn } from './columns'
