// Contracts below each other, for each kind of company.
export {
  contractDeletion,
  contractRow,
  deskContracts,
  editAction,
  exportContracts,
  nameQuery,
  paperLink,
  purchaseView,
  stateChoice,
  stateName,
  viewOf,
} from './contractList'
