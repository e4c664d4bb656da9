// The contracts of a hotel, by how far their signing has come.
import { ListScreen } from '#blocks/list'
import type { ContractInfo } from '#business/contracts'
import {
  type ContractCounts,
  contractRow,
  nameQuery,
  stateTab,
  viewOf,
} from '#business/contracts/list'
import { initWindowReady, isMaker, requestQuietly, t } from '#runtime'

/**
 * Shows the contracts in three tabs by signing state and opens them for viewing. The counts on the
 * first two tabs come from a request of their own, not with the list, so they are stored here and
 * the list is redrawn when they arrive.
 */
const text = (key: string) => t(`listContractInfo.${key}`)

initWindowReady({
  plusReady() {
    let counts: ContractCounts = {}
    const tell = () => counts
    const list = new ListScreen<ContractInfo>({
      url: '/company/contractInfo/ajax/loadCustomerContractInfoList',
      tabs: [stateTab(1, tell, 'unSignCount'), stateTab(2, tell, 'signingCount'), stateTab(3)],
      // Hotels have few contracts; others may look for one.
      query: isMaker() ? nameQuery() : undefined,
      queryTitle: text('dlgQueryTitle'),
      row: (contract) => contractRow(contract),
      open: viewOf,
    })
    // An answer that isn't an object leaves the old counts standing, while one without data
    // empties them. It runs once at the start and again on each reloadList event.
    const count = async () => {
      const answer = await requestQuietly('/company/contractInfo/ajax/loadContractCount', {})
      if (typeof answer !== 'object') return
      counts = answer.data ?? {}
      list.redraw()
    }
    window.addEventListener('reloadList', count)
    count()
  },
})
