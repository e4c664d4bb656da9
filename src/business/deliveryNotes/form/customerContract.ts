// What a customer has agreed with the company: in whose name it signs for goods, and whether on paper.
import { type Field, text } from '#blocks/recordScreen'
import type { ContractInfo } from '#business/contracts'
import { askAside, isCode, isZero } from '#runtime'
import type { NoteForm } from './noteForm'

export class CustomerContract {
  /** Not every customer has one. */
  private contract: ContractInfo | undefined

  /** The customer's name in law, which is there when the contract names somebody. Of another customer it goes. */
  nameField(label: string, hint: string): Field<NoteForm> {
    const url = '/company/contractInfo/loadCusWashingContract'
    return text('cusCredentialName', label, {
      hint,
      required: true,
      when: () => this.signer !== undefined,
      follows: {
        of: 'cusComId',
        ask: (cusComId) => askAside(url, { cusComId }, { takesRefusals: true }),
        take: (contract?: ContractInfo) => {
          this.contract = contract
        },
        others: ['cusCredentialName'],
        fills: () => ({ cusCredentialName: this.signer ?? '' }),
      },
    })
  }

  /** Where a saved note goes on: a receipt on paper is written down next. Nothing where it is signed electronically. */
  paperForm({ id, cusComId }: { id: number; cusComId: number }): string | undefined {
    const { contract } = this
    if (!contract || isCode(contract.contractType, 1)) return undefined
    const query = `sourceType=4&sourceRefId=${id}&cusComId=${cusComId}`
    return `/html/company/contractInfo/addContractInfo.html?${query}`
  }

  private get signer(): string | undefined {
    const party = this.contract?.signerList?.[1]
    return party && (isZero(party.signType) ? party.signUser : party.cusComName)
  }
}
