// Supply orders in lists: their rows, and what a screen's address narrows them to.
export {
  addressDates,
  orderDay,
  orderLines,
  paid,
  sumAndState,
  unlessDeletable,
} from './orderList'
