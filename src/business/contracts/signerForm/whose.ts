// Whose is what in the form: it goes with its owner.
//
//   somebody else is named                what stood beside the former name
//   ------------------------------------  --------------------------------------------------------------------------
//   by typing, or as another type         the user says what is theirs, too, as after a misread name or a photo that
//                                         couldn't be read; without an answer all stays, and is asked before the save
//   by a card that could be read          goes, unless the card has the former one's number
//   as the legal representative           goes, and what is the representative's takes its place
//   by choosing a known signer            all is that signer's
//   by a colleague                        stays with the former name, if anything of it was entered here
import { type Field, type OpenForm, part, type Values } from '#blocks/recordScreen'
import { ask, nothing } from '#kit'
import { type Edit, isCode, type Texts, t, valuesOf, wait } from '#runtime'
import { blocks, identity, type SignerEntry } from './entry'

type Form = OpenForm<SignerEntry>
type Entry = Values<SignerEntry>
type Name = keyof Entry
type Owner = Exclude<keyof SignerEntry['whose'], 'known'>

const typeOf = ({ signType }: Entry) => (isCode(signType, 1) ? 1 : 0)

const belongings: Record<Owner, { owner: (entry: Entry) => string | undefined; theirs: Name[] }> = {
  legal: {
    owner: ({ legalPerson }) => legalPerson,
    theirs: ['legalIdNo', 'legalMobile', 'legalCertPic1', 'legalCertPic2'],
  },
  /** Signs for a company. */
  agent: { owner: ({ signPersonName }) => signPersonName, theirs: ['cusRegMobile'] },
  /** Signs for themselves. */
  person: { owner: ({ signUser }) => signUser, theirs: ['signUserIdno', 'signUserMobile'] },
  /** Whichever of the two signs this contract. */
  signer: {
    owner: (entry) => (typeOf(entry) ? entry.signPersonName : entry.signUser),
    theirs: ['signerCertPic1', 'signerCertPic2'],
  },
  /** At the platform a company keeps its account, whoever signs for it. */
  account: {
    owner: (entry) => {
      const names = blocks[typeOf(entry)].filter((name) => identity.includes(name))
      return [typeOf(entry), ...names.map((name) => entry[name])].join()
    },
    theirs: ['userAccount'],
  },
}
const owners = Object.keys(belongings) as Owner[]

/** What a signer can have of the legal representative. */
export const copies = [
  ['cusRegMobile', 'legalMobile'],
  ['signerCertPic1', 'legalCertPic1'],
  ['signerCertPic2', 'legalCertPic2'],
] as const

/** Whose name isn't what it was. */
const renamed = (entry: Entry, before: Entry): Owner[] =>
  owners.filter((each) => belongings[each].owner(entry) !== belongings[each].owner(before))

/**
 * Everything is theirs who are named. Where nobody is, what stands there is still the former one's. With `before` it tells
 * only of those who were named since then: a question about others can still be open.
 */
export const whoseIn = (entry: Entry, before?: Entry): Entry => ({
  ...Object.fromEntries(
    (before ? renamed(entry, before) : owners).map((each) => {
      const { owner, theirs } = belongings[each]
      const former = theirs.some((name) => entry[name]) && entry[`whose.${each}`]
      return [`whose.${each}`, owner(entry) || former || '']
    }),
  ),
  ...(!before && {
    'whose.known': owners
      .flatMap((each) => belongings[each].theirs)
      .map((name) => entry[name])
      .join(),
  }),
})

/** What tells for sure who it is: a card that was just photographed and read, or the tick for the representative. */
export interface Proof {
  photo?: string
  idNo?: string
  /** What the form held until then. */
  before: Texts
}

const numberOf = (name: string, { signUser, signUserIdno, legalPerson, legalIdNo }: Texts) =>
  name === signUser ? signUserIdno : name === legalPerson ? legalIdNo : undefined

/** What stands there of others than those who are named by now. */
export function strangeIn(edit: Edit, proof?: Proof): Name[] {
  const entry: Entry = valuesOf(edit)
  const isEntered = (name: Name) => entry[name] !== edit.stored[name]
  return (proof ? renamed(entry, proof.before) : owners).flatMap((each) => {
    const { owner, theirs } = belongings[each]
    const [former, now] = [entry[`whose.${each}`], owner(entry)]
    if (!former || !now || former === now) return []
    if (!proof) return theirs.filter((name) => entry[name])
    if (proof.idNo && proof.idNo === numberOf(former, proof.before)) return []
    // Whoever has entered only a mobile meant whoever stands on the card.
    const isAwaited = (name: Name) =>
      name.endsWith('Mobile') && isEntered(name) && !isEntered(`whose.${each}`)
    return theirs.filter(
      (name) => entry[name] && ![proof.photo, proof.idNo].includes(entry[name]) && !isAwaited(name),
    )
  })
}

/** To be called when it is known whose all of it is, with what isn't theirs who are named; `before` as in `whoseIn`. */
export function settle(form: Form, strange: Name[], before?: Entry): void {
  const emptied: Entry = Object.fromEntries(strange.map((name) => [name, '']))
  const entry = { ...form.values, ...emptied }
  const isApart = isCode(entry.signerIsLegal, 1) && entry.signPersonName !== entry.legalPerson
  form.set({ ...emptied, ...whoseIn(entry, before), ...(isApart && { signerIsLegal: '0' }) })
}

/** The same for those whom something proves to be who they are. */
export const settleProven = (form: Form, proof: Proof): void =>
  settle(form, strangeIn(form.edit, proof), proof.before)

/** The same where only the user knows whether it is somebody else. Without an answer nothing is settled. */
export async function settleTyped(form: Form): Promise<void> {
  // A finger's tap comes after it has left the field, and a question would swallow it: it may take all of a known signer.
  const left = form.values
  await wait(0)
  if (document.querySelector('.suggestions:active')) return
  const { values } = form
  // What has been typed since is theirs.
  const strange = strangeIn(form.edit).filter((name) => values[name] === left[name])
  const isCopy = (name: Name) =>
    copies.some(
      ([own, legals]) =>
        own === name && values[own] === values[legals] && !strange.includes(legals),
    )
  const open = strange.filter((name) => name !== 'userAccount' && !isCopy(name))
  const owner = owners.find((each) => belongings[each].theirs.includes(open[0]!))
  if (!owner) return settle(form, strange)
  // Not every card can be read: whoever types a name from it has photographed it for that name.
  const known = values['whose.known']?.split(',')
  const fresh = open.filter((name) => !known?.includes(values[name]!))
  const isMixed = fresh.length > 0 && fresh.length < open.length
  const name = belongings[owner].owner(values)
  const kept = await ask(t('addElectContractInfo.askIsTheirs', { name }), [
    { text: t('addElectContractInfo.btnIsTheirs'), value: open },
    ...(isMixed ? [{ text: t('addElectContractInfo.btnNewIsTheirs'), value: fresh }] : []),
    { text: t('addElectContractInfo.btnIsOthers'), value: [], danger: true },
  ])
  if (kept)
    settle(
      form,
      strange.filter((each) => !kept.includes(each)),
    )
}

/** Whoever has entered some of it has meant all of it, and keeps it when a colleague names somebody else. */
export const together = (form: () => Form): Field<SignerEntry> => ({
  // The page can have been loaded again while a name was being typed.
  ...part({ view: () => nothing, begin: () => void settleTyped(form()) }),
  others: [
    'legalPerson',
    'signPersonName',
    'signUser',
    'signerIsLegal',
    ...owners.flatMap((each) => belongings[each].theirs),
    ...(['legal', 'agent', 'person', 'signer'] as const).map((each) => `whose.${each}` as const),
  ],
})
