// The contracts of a linen maker.
import { ListScreen } from '#blocks/list'
import type { ContractInfo } from '#business/contracts'
import {
  contractDeletion,
  contractRow,
  editActions,
  nameQuery,
  paperLink,
  viewOf,
} from '#business/contracts/list'
import { initWindowReady, isCode, isZero, t, UrlParam } from '#runtime'

/**
 * Lists contracts with a link for those on paper, a search by name, and actions to edit and
 * delete. A comId in the address narrows it to one customer from the start.
 */
const text = (key: string) => t(`listContractInfo.${key}`)

/**
 * Three texts cover all states: 0 is not sent, 3 has its own, and 1 and 2 share txtContractState2.
 */
function state({ contractState }: ContractInfo) {
  if (isZero(contractState)) return text('txtNotSent')
  return text(isCode(contractState, 3) ? 'txtContractState3' : 'txtContractState2')
}

initWindowReady({
  plusReady() {
    paperLink()
    new ListScreen<ContractInfo>({
      url: '/company/contractInfo/ajax/loadFacContractInfoList',
      presets: { cusComId: UrlParam.texts().comId },
      query: nameQuery(),
      queryTitle: text('dlgQueryTitle'),
      row: (contract) => contractRow(contract, { state: state(contract) }),
      open: viewOf,
      actions: editActions,
      deletion: contractDeletion(),
    })
  },
})
