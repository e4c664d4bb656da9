// The contracts of a hotel, by how far their signing has come.
import { ListScreen, type ListTab } from '#blocks/list'
import type { ContractInfo, ContractState } from '#business/contracts'
import { contractRow, nameQuery, viewOf } from '#business/contracts/list'
import { getLoginInfo, initWindowReady, requestQuietly, t } from '#runtime'

const text = (key: string) => t(`listContractInfo.${key}`)

initWindowReady({
  plusReady() {
    let counts: Record<string, number> = {}
    const tab = (state: ContractState, count?: string): ListTab => ({
      text: text(`txtContractState${state}`),
      params: { contractState: state, signed: Number(state === 3) },
      name: `State${state}`,
      ...(count && { badge: count, count: () => Number(counts[count]) || 0 }),
    })
    const list = new ListScreen<ContractInfo>({
      url: '/company/contractInfo/ajax/loadCustomerContractInfoList',
      tabs: [tab(1, 'unSignCount'), tab(2, 'signingCount'), tab(3)],
      // Hotels have few contracts; others may look for one.
      query: getLoginInfo().comType === '03' ? nameQuery() : undefined,
      queryTitle: text('dlgQueryTitle'),
      row: (contract) => contractRow(contract),
      open: viewOf,
    })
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
