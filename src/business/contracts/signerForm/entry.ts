// A signer as the form holds it.
import type { Facts } from '#blocks/decision'
import type { OpenForm, Values } from '#blocks/recordScreen'
import type { ContractSigner, SavedSigner, SignerPapers } from '#business/contracts'
import { isCode } from '#runtime'

export interface SignerEntry extends Required<SignerPapers> {
  cusComName: string
  /** What the contract is about. */
  sourceType: number
  sourceRefId: number
  contractId: number
  /** Days between which it holds. */
  startDate: string
  endDate: string
  /** 1: who represents the company signs for it, too. */
  signerIsLegal: 0 | 1
  /** The counts and sums that are signed for. They stay here. */
  agreedTo: Facts
}

export type SignerEntryForm = OpenForm<SignerEntry>

type Name = Exclude<keyof SignerEntry, 'agreedTo'>

/** The fields of each type of signer. */
const blocks = {
  1: [
    'cusComName',
    'businessLicenseNo',
    'legalPerson',
    'legalIdNo',
    'legalMobile',
    'signPersonName',
    'cusRegMobile',
  ],
  0: ['signUser', 'signUserIdno', 'signUserMobile'],
} satisfies Record<SavedSigner['signType'], Name[]>

/** At the platform an account is one company's, or one person's: it isn't theirs who are named instead. */
export const forgetAccount = (form: SignerEntryForm): void => form.set({ userAccount: '' })

/** Whoever signs for a company can change from one contract to the next; who the company or the person is can't. */
const changing: Name[] = ['signPersonName', 'cusRegMobile']
export const identity: Name[] = [...blocks[1], ...blocks[0]].filter(
  (name) => !changing.includes(name),
)

/** The platform writes to one mobile, whoever signs. */
export const signingMobile = (values: Values<SignerEntry>): string | undefined =>
  isCode(values.signType, 1) ? values.cusRegMobile : values.signUserMobile

const photos: Name[] = ['legalCertPic1', 'legalCertPic2', 'signerCertPic1', 'signerCertPic2']

/** Everything of the form that is this signer's: what is unknown of them is emptied, lest it stays another's. */
export function entryOf(signer: SavedSigner, withPapers = false): Values<SignerEntry> {
  const { signType = 0, credentialComName: cusComName } = signer
  const known: Record<string, unknown> = { ...signer, signType, cusComName }
  const names: Name[] = ['signType', 'userAccount', 'address']
  names.push(...(withPapers ? photos : []), ...blocks[signType])
  return Object.fromEntries(names.map((name) => [name, String(known[name] ?? '')]))
}

/**
 * What a contract knows of a signer. Of a company's it has a mobile as if for a person, which is nobody's who would sign as
 * one.
 */
export function knownOf(known?: ContractSigner): Values<SignerEntry> {
  const { signUrl, ...signer }: Partial<ContractSigner> = known ?? {}
  // Whoever isn't named yet is expected to be a company.
  const signType = known ? (known.signType ?? 0) : 1
  const strange: string[] = isCode(signType, 1) ? blocks[0] : []
  return Object.fromEntries(
    Object.entries({ ...signer, signType })
      // The server tells of what it doesn't know as null.
      .filter(([name, value]) => (value ?? '') !== '' && !strange.includes(name))
      .map(([name, value]) => [name, String(value)]),
  )
}
