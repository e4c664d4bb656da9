import { type Field, type RecordAction, RecordView } from '#blocks/recordScreen'
import { type ContractInfo, type ContractState, hasDocument } from '#business/contracts'
import { sheetRows } from '#business/contracts/document'
import { type FullContract, fullContract } from '#business/contracts/goods'
import { underWayWatch } from '#business/payments'
import { openAmong } from '#business/supplyOrders'
import { html } from '#kit'
import { isCode, isOwnCompany, t } from '#runtime'
import { contractFields } from './fields'
import { history } from './history'

const text = (key: string) => t(`showContractInfo.${key}`)

/** Shows the contract as it is by then. */
export type Reload = () => unknown

/** What can be done with a contract. */
export interface ContractStep extends Pick<RecordAction<FullContract>, 'id' | 'isMain' | 'danger'> {
  text: string
  /** How far its signing has to have come. */
  states: ContractState[]
  /** The one party that it concerns. */
  by?: 'comId' | 'cusComId'
  when?: (contract: FullContract) => boolean
  tap: (contract: FullContract, button: HTMLElement, reload: Reload) => unknown
}

interface ContractViewOptions {
  steps: ContractStep[]
  /** Stands after the days, for example what was ordered. */
  fields?: Field<FullContract>[]
  below?: (contract: FullContract, reload: Reload) => unknown
  /** In which states the document isn't looked at before signing any more, but read again. */
  readIn?: ContractState[]
}

const isIn = ({ contractState }: ContractInfo, states: ContractState[]) =>
  states.some((state) => isCode(contractState ?? 0, state))

export function contractView({
  steps,
  fields = [],
  below,
  readIn = [],
}: ContractViewOptions): void {
  const sheet = (contract: FullContract) =>
    hasDocument(contract) &&
    sheetRows(contract, {
      path: ({ id }) => `/company/contractInfo/viewPdf/${id}`,
      showText: text(isIn(contract, readIn) ? 'btnReadContract' : 'btnShowContract'),
      downloadText: text('btnDownloadContract'),
    })

  const watch = underWayWatch(() => view.load())

  const view: RecordView<FullContract> = new RecordView<FullContract>({
    load: '/company/contractInfo/ajax/loadContractInfo',
    take: fullContract,
    shown: ({ facOrder }) => watch(openAmong(facOrder?.facOrderPayPlanList)),
    fields: [...contractFields(), ...fields],
    below: (contract) =>
      html`${below?.(contract, view.loadOrLeave)}${sheet(contract) || ''}${history(contract.logList)}`,
    actions: steps.map(({ states, by, when, tap, ...button }) => ({
      ...button,
      when: (_, contract) =>
        isIn(contract, states) && (!by || isOwnCompany(contract[by])) && (when?.(contract) ?? true),
      // Taken back, it is gone.
      tap: (_, element, contract) => tap(contract, element, view.loadOrLeave),
    })),
  })
}
