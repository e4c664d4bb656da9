import { choiceRow, customerRow, textRow } from '#blocks/form'
import { type Deletion, ListScreen, type ListTab, type RowAction } from '#blocks/list'
import {
  type ContractInfo,
  type ContractState,
  contractStates,
  stateName,
} from '#business/contracts'
import { addToTitleBar, html, icon, nothing, type TemplateResult } from '#kit'
import { fact, isCode, json2parameter, openUrl, t, UrlParam } from '#runtime'
import { downloadFile } from '#runtime/files'

const text = (key: string) => t(`listContractInfo.${key}`)
const folder = '/html/company/contractInfo/'

export const purchaseView = ({ id }: ContractInfo): string =>
  `${folder}showContractInfo.html?id=${id}`

/** What is shown of a contract depends on what it is about. */
export function viewOf(contract: ContractInfo): string {
  const { id, sourceType } = contract
  if (isCode(sourceType, 1)) return purchaseView(contract)
  if (isCode(sourceType, 4)) return `${folder}showSendContractInfo.html?id=${id}`
  if (isCode(sourceType, 5)) return `${folder}showFacReceiveContractInfo.html?id=${id}`
  return `${folder}showRentContractInfo.html?id=${id}`
}

/** How many contracts wait, by the server's names for it. */
export type ContractCounts = Record<string, number>

/** The contracts in one state; `count` names how many there are, which the server tells apart from the list. */
export const stateTab = (
  state: ContractState,
  counts: () => ContractCounts = () => ({}),
  count?: string,
): ListTab => ({
  text: text(`txtContractState${state}`),
  params: { contractState: state, signed: Number(state === 3) },
  name: `State${state}`,
  ...(count && { badge: count, count: () => Number(counts()[count]) || 0 }),
})

type Line = [label: string, value: unknown]

/** `lines` stand between the name and the state. */
export const contractRow = (
  contract: ContractInfo,
  {
    lines = [[text('lblCusComName'), contract.cusComName]],
    state = stateName(contract, text),
    after = [],
    side,
  }: { lines?: Line[]; state?: string; after?: Line[]; side?: TemplateResult } = {},
): TemplateResult => {
  const all: Line[] = [
    ...lines,
    [text('lblCreateTime'), contract.createTime],
    [text('lblContractState'), state],
    ...after,
  ]
  return html`<div>
      <h3>${contract.title}</h3>
      ${all.map(([label, value]) => (value ? html`<p>${fact(label)}${value}</p>` : nothing))}
    </div>
    ${side ? html`<div class="side">${side}</div>` : nothing}`
}

export const editActions = ({ id }: ContractInfo): RowAction[] => [
  {
    text: t('common.btnEdit'),
    tap: () => openUrl(`${folder}editContractInfo.html?id=${id}`),
  },
]

export const contractDeletion = (
  more: Partial<Deletion<ContractInfo>> = {},
): Deletion<ContractInfo> => ({
  url: '/company/contractInfo/ajax/updateState',
  question: text('askDelete'),
  data: ({ id }) => ({ id: [id] }),
  ...more,
})

export const nameQuery = () =>
  html`${textRow({ name: 'title', label: text('lblTitle') })}${customerRow({ label: text('lblCusComName') })}`

export const stateChoice = () =>
  choiceRow({
    name: 'contractState',
    label: text('lblContractState'),
    all: text('optAll'),
    choices: contractStates.map((value) => ({ value, text: text(`txtContractState${value}`) })),
  })

/** To the form for a contract on paper. */
export function paperLink(): void {
  const { comId = '' } = UrlParam.texts()
  const address = `${folder}addContractInfo.html${comId && `?comId=${encodeURIComponent(comId)}`}`
  addToTitleBar(
    html`<button type="button" url=${address} aria-label=${text('btnAdd')}>${icon('plus')}</button>`,
  )
}

/** The signed documents, of just the contracts that are `asked` for. Tells whether they came. */
export const exportContracts = (call: string, asked: Record<string, unknown>): Promise<boolean> =>
  downloadFile(`/company/contractInfo/${call}?${json2parameter(asked)}`)

/** All contracts of a washing company in one list; `params` narrow it for good. */
export function deskContracts(params: Record<string, unknown> = {}): void {
  paperLink()
  new ListScreen<ContractInfo>({
    url: '/company/contractInfo/ajax/loadContractInfoList',
    presets: { cusComId: UrlParam.texts().comId },
    params,
    query: nameQuery(),
    queryTitle: text('dlgQueryTitle'),
    row: (contract) => contractRow(contract),
    open: viewOf,
    actions: editActions,
    deletion: contractDeletion(),
  })
}
