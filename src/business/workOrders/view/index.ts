// One work order: the view, the screens around it, and the decisions on it.
export { countsOf, decide, decisionIn } from './approval'
export { CustomerOrder, type CustomerOrderAnswer, confirmationCard } from './customerOrder'
export { OrderScreen } from './orderScreen'
export {
  approvalNote,
  customerNote,
  type OrderAnswer,
  type OrderViewOptions,
  orderFacts,
  orderHead,
  orderLinesCard,
  orderLogCard,
  orderView,
  photosCard,
  sideRecord,
  staffNames,
} from './orderView'
