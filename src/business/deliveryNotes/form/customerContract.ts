// What a customer has agreed with the company: in whose name it signs for goods, and whether on paper.
import { type Field, text } from '#blocks/recordScreen'
import type { ContractInfo } from '#business/contracts'
import { isCode, isOk, requestQuietly } from '#runtime'
import type { NoteForm } from './noteForm'

export class CustomerContract {
  /** Whose contract is known, or on its way; nobody's until the form stands. */
  private asked: string | undefined
  private loading: Promise<ContractInfo | undefined> = Promise.resolve(undefined)
  private contract: ContractInfo | undefined

  constructor(private readonly form: () => { set(values: { cusCredentialName?: string }): void }) {}

  /** The customer's name in law, which is there when the contract names somebody. Of another customer it goes. */
  nameField(label: string, hint: string): Field<NoteForm> {
    const name = text<NoteForm>('cusCredentialName', label, {
      hint,
      required: true,
      when: () => this.signer !== undefined,
      follows: ({ cusComId = '', cusCredentialName = '' }) =>
        cusComId === this.asked || this.ask(cusComId, cusCredentialName),
    })
    return { ...name, awaits: () => this.loading }
  }

  /** Where a saved note goes on: a receipt on paper is written down next. Nothing where it is signed electronically. */
  async paperForm({ id, cusComId }: { id: number; cusComId: number }): Promise<string | undefined> {
    const contract = await this.loading
    if (!contract || isCode(contract.contractType, 1)) return undefined
    const query = `sourceType=4&sourceRefId=${id}&cusComId=${cusComId}`
    return `/html/company/contractInfo/addContractInfo.html?${query}`
  }

  private get signer(): string | undefined {
    const party = this.contract?.signerList?.[1]
    return party && (isCode(party.signType, 0) ? party.signUser : party.cusComName)
  }

  private async ask(cusComId: string, typedName: string): Promise<void> {
    // A page that was loaded again knows the name as the user has left it.
    const isRestored = this.asked === undefined && typedName !== ''
    this.asked = cusComId
    this.contract = undefined
    if (!isRestored) this.form().set({ cusCredentialName: '' })
    const loading = cusComId ? load(cusComId) : Promise.resolve(undefined)
    this.loading = loading
    const contract = await loading
    // Another customer may have been chosen meanwhile.
    if (this.loading !== loading) return
    this.contract = contract
    this.form().set(isRestored ? {} : { cusCredentialName: this.signer ?? '' })
  }
}

/** Not every customer has one, and nobody has to be told. */
async function load(cusComId: string): Promise<ContractInfo | undefined> {
  const url = '/company/contractInfo/loadCusWashingContract'
  const answer = await requestQuietly<ContractInfo>(url, { cusComId })
  return typeof answer === 'object' && isOk(answer) ? answer.data : undefined
}
