// The contracts of a washing company, by how far their signing has come.
import { choiceRow, customerRow, dateRangeRow, pickerRow, textRow } from '#blocks/form'
import { ListScreen } from '#blocks/list'
import { type ContractInfo, hasDocument, stateName } from '#business/contracts'
import {
  type ContractCounts,
  contractDeletion,
  contractRow,
  editActions,
  exportContracts,
  stateChoice,
  stateTab,
  viewOf,
} from '#business/contracts/list'
import { alert, html, render } from '#kit'
import { initWindowReady, isCode, t, UrlParam, whileLocked } from '#runtime'

/**
 * Shows the contracts in one tab per signing state, with a search, renewal, editing, deletion and
 * an export to a file. The address can name a state, which picks the first tab, and a company,
 * which presets the search. Answers of the list bring counts that land in one shared variable,
 * from which the tabs read them. The export hangs on the same list: it takes its conditions from
 * what the list holds for a file, so the list has to exist before the button does.
 */
const text = (key: string) => t(`listContractInfo.${key}`)

/**
 * The order is that of the tabs, and the first tab is found by its place here: contractState 4 in
 * the address gives index 0, contractState 3 gives index 3. Without a match the index is -1.
 */
const tabStates = [4, 1, 2, 3] as const
/**
 * State 3 has no entry, so its tab is made without the name of a count.
 */
const countNames: Record<number, string> = {
  4: 'uncheckCount',
  1: 'unSignCount',
  2: 'signingCount',
}

const isSigned = ({ contractState }: ContractInfo) => isCode(contractState, 3)

/**
 * The state named by the server wins over the one worked out here. With expiredFlag 1 the row says
 * so and gets a renewal button, whose address carries the contract's id as sourceRefId; with 2 it
 * gets just the other text.
 */
function row(contract: ContractInfo) {
  const { id, contractStateName, expiredFlag, rmNotifyTime } = contract
  const hasRunOut = isCode(expiredFlag, 1)
  const renewal = `/html/company/contractInfo/addRentElecContractInfoRenew.html?sourceType=6&sourceRefId=${id}`
  return contractRow(contract, {
    state: contractStateName || stateName(contract, text),
    after: [
      [text('lblSignTime'), isSigned(contract) && rmNotifyTime],
      [text('lblExpired'), hasRunOut && text('txtExpired1')],
      [text('lblExpired'), isCode(expiredFlag, 2) && text('txtExpired2')],
    ],
    side: hasRunOut
      ? html`<button type="button" class="btn btn-small" url=${renewal}>${text('btnRenew')}</button>`
      : undefined,
  })
}

const query = () =>
  html`${textRow({ name: 'title', label: text('lblTitle') })}
    ${customerRow({ label: text('lblCusComName') })}${dateRangeRow({ label: text('lblSignDate') })}
    ${pickerRow({ kind: 'staff', label: text('lblStaff'), key: 'createUser', name: 'createUserName' })}
    ${choiceRow({
      name: 'sourceType',
      label: text('lblSourceType'),
      all: text('optAll'),
      choices: [1, 7, 4].map((value) => ({ value, text: text(`optSource${value}`) })),
    })}${stateChoice()}`

initWindowReady({
  plusReady() {
    let counts: ContractCounts = {}
    // A function, because counts is replaced with every answer: tabs that were handed the object
    // itself would keep the first, empty one.
    const tell = () => counts
    const { comId, comName, contractState } = UrlParam.texts()
    const list = new ListScreen<ContractInfo>({
      url: '/company/contractInfo/ajax/loadContractInfoList',
      tabs: tabStates.map((state) => stateTab(state, tell, countNames[state])),
      firstTab: tabStates.findIndex((state) => isCode(contractState, state)),
      presets: { cusComId: comId, cusComName: comName },
      // A state that is asked for counts more than that of the tab.
      params: (asked, { params }) => ({
        ...asked,
        ...params,
        contractState: asked.contractState || params!.contractState,
      }),
      query: query(),
      queryTitle: text('dlgQueryTitle'),
      // Merged, so that a count missing from this answer keeps its last value.
      onAnswer: ({ extra }) => {
        counts = { ...counts, ...extra }
      },
      row,
      open: viewOf,
      // What was signed on paper is complete from the start, and may have been written down wrongly.
      actions: (contract) =>
        isSigned(contract) && hasDocument(contract) ? [] : editActions(contract),
      deletion: contractDeletion({ can: (contract) => !isSigned(contract) }),
    })

    /** The server has a lot to do for it, so nobody asks for it twice. */
    const exportFiles = async ({ currentTarget }: Event) => {
      const button = currentTarget as HTMLButtonElement
      const { cusComId, startDate, endDate, createUser } = list.sentForFile
      // A customer, a member of staff or a full range of dates has to narrow the export. A
      // startDate without an endDate isn't enough and ends in the message, before anything is
      // requested.
      if (!cusComId && !createUser && !(startDate && endDate)) return void alert(text('msgExport'))
      const hasCome = await whileLocked(button, () =>
        exportContracts('exportContractFile', list.sentForFile),
      )
      // Set after the lock has ended: once the file has come the button stays disabled, otherwise
      // it can be pressed again.
      button.disabled = Boolean(hasCome)
    }
    const actions = document.createElement('div')
    actions.className = 'actions'
    render(
      html`<button type="button" class="btn" id="btnExport" @click=${exportFiles}>
        ${text('btnExport')}
      </button>`,
      actions,
    )
    // The element has to be in the page by now, as nothing here catches its absence.
    document.getElementById('pullrefreshState3')!.after(actions)
    document.querySelector('main')!.classList.add('with-actions')
  },
})
