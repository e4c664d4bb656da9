// In what the signer forms of the kinds of contracts differ.
import type { Facts } from '#blocks/decision'
import type { Patience, Values } from '#blocks/recordScreen'
import type { Answer } from '#runtime'
import type { SignerEntry } from './entry'

export interface SignerFormOptions {
  steps: string[]
  /** Which of them this form is. */
  step: number
  /** The contract, where it is there already. */
  contractId?: string
  /** What a new contract is about, unless the address or what is loaded says otherwise. */
  sourceType?: number
  /** Answers the record that the contract is about, or the contract. */
  load?: string
  /** It only helps to fill the form in. */
  isAside?: boolean
  /** The form opens also where the server refuses it. */
  mayLack?: boolean
  params?: Record<string, unknown>
  /** What is known of the contract from there. */
  take?: (answer: Answer) => Values<SignerEntry>
  /** The counts and sums that are signed for: what others have changed there is told before. */
  agreedTo?: (loaded: Answer) => Facts
  /** Why there is nothing to sign any more, if so: the form says it, and leads back. */
  over?: (loaded: Answer) => string | undefined
  /** Whether a person may sign, too. */
  allowsPerson: (answer: Answer) => boolean
  /** Whether the user's own company signs: only then its papers are filled in. */
  ownCompanySigns: (answer: Answer) => boolean
  /** Those include what the server knows of the company itself. */
  knowsCompany?: boolean
  /** What is signed; its address on the server can be told by what was loaded. */
  document: { path: (answer: Answer) => string; showText: string; downloadText: string }
  /** The days between which the contract holds, where it does more than confirm something. */
  term?: { startDate: string; endDate: string }
  /** The legal representative is entered as who signs, too, until somebody else is. */
  legalSigns?: boolean
  /** Who signs for a known company, and with which mobile, is asked each time. */
  asksWhoSigns?: boolean
  /** What is taken over of a known signer can be changed all the same. */
  canCorrectKnown?: boolean
  canDeleteSigners?: boolean
  /** Says whose contract it is, or who is to sign it, where that isn't clear. */
  party?: (loaded: Answer) => string
  /** Identity cards are photographed, and the signer signs by hand. */
  withPapers?: boolean
  /** When names that are being typed are looked for among the known signers. */
  patience?: Patience
  save: string
  saveText: string
  clearText?: string
  goOn: (saved: Answer) => unknown
}
