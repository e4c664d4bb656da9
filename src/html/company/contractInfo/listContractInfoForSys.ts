// The contracts of all companies, for administrators of the platform.
import { choiceRow, textRow } from '#blocks/form'
import { ListScreen, offerExport } from '#blocks/list'
import type { ContractInfo } from '#business/contracts'
import { contractDeletion, contractRow, purchaseView, stateChoice } from '#business/contracts/list'
import { html } from '#kit'
import { initWindowReady, t, UrlParam } from '#runtime'

/**
 * Lists contracts across companies with both parties and the first signers in each row, and lets
 * them be searched, opened, deleted and exported. Texts come from the same group of keys as those
 * of the company's own list. A comId in the address presets the customer, not the company that
 * issued the contract. Deletion sends the id as an array together with forSys: 1, and the export
 * is attached to the list once that has been built.
 */
const text = (key: string) => t(`listContractInfo.${key}`)

/**
 * State 1 and others without an entry fall back to txtNotSigned.
 */
const states: Record<string, string> = {
  0: 'txtNotSent',
  2: 'txtContractState2',
  3: 'txtContractState3',
}

/**
 * A missing contractState counts as 0 and reads txtNotSent. Up to three signers get a line,
 * labelled lblSigner0 to lblSigner2, by company or else by user; a fourth is left out, and a
 * missing signerList adds no lines.
 */
const row = (contract: ContractInfo) =>
  contractRow(contract, {
    lines: [
      [text('lblParty0'), contract.comName],
      [text('lblParty1'), contract.cusComName],
      ...(contract.signerList ?? [])
        .slice(0, 3)
        .map(({ cusComName, signUser }, index): [string, string] => [
          text(`lblSigner${index}`),
          cusComName || signUser,
        ]),
    ],
    state: text(states[contract.contractState ?? 0] ?? 'txtNotSigned'),
  })

initWindowReady({
  plusReady() {
    const list = new ListScreen<ContractInfo>({
      url: '/company/contractInfo/ajax/loadContractInfoListForSys',
      presets: { cusComId: UrlParam.texts().comId },
      query: html`${choiceRow({
        name: 'contractOrderType',
        label: text('lblOrderType'),
        all: text('optAll'),
        choices: [
          { value: 0, text: text('optSource1') },
          { value: 1, text: text('optSource7') },
        ],
      })}
      ${textRow({ name: 'title', label: text('lblTitle') })}
      ${textRow({ name: 'comName', label: text('lblComName') })}
      ${textRow({ name: 'cusComName', label: text('lblCustomer') })}${stateChoice()}`,
      queryTitle: text('dlgQueryTitle'),
      row,
      open: purchaseView,
      deletion: contractDeletion({ data: ({ id }) => ({ id: [id], forSys: 1 }) }),
    })
    offerExport(list, '/company/contractInfo/exportContractFileSys', text('btnExportAll'))
  },
})
