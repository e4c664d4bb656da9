// The chips of a record, page by page.
export { chipList } from './chipList'
