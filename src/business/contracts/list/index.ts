// Contracts below each other, for each kind of company.
export {
  type ContractCounts,
  contractDeletion,
  contractRow,
  deskContracts,
  editActions,
  exportContracts,
  nameQuery,
  paperLink,
  purchaseView,
  stateChoice,
  stateTab,
  viewOf,
} from './contractList'
