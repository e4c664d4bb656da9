// Whose is what in the form: it goes with its owner.
//
//   somebody else is named                what stood beside the former name
//   ------------------------------------  --------------------------------------------------------------------------
//   by typing, or as another type         goes, unless the user says that it is theirs, too, as after a misread name
//   by a card                             goes, unless the card has the former one's number
//   as the legal representative           goes, and what is the representative's takes its place
//   by choosing a known signer            all is that signer's
//   by a colleague                        stays with the former name, if anything of it was entered here
import { type Field, type OpenForm, part, type Values } from '#blocks/recordScreen'
import { ask, nothing } from '#kit'
import { type Edit, isCode, type Texts, t, valuesOf } from '#runtime'
import { blocks, identity, type SignerEntry } from './entry'

type Form = OpenForm<SignerEntry>
type Entry = Values<SignerEntry>
type Name = keyof Entry
type Owner = keyof SignerEntry['whose']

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

/** Everything is theirs who are named. Where nobody is, what stands there is still the former one's. */
export const whoseIn = (entry: Entry): Entry =>
  Object.fromEntries(
    owners.map((each) => {
      const { owner, theirs } = belongings[each]
      const former = theirs.some((name) => entry[name]) && entry[`whose.${each}`]
      return [`whose.${each}`, owner(entry) || former || '']
    }),
  )

/** What was just photographed and read; `before` tells what the form held until then. */
export interface Card {
  photo: string
  idNo?: string
  before: Texts
}

const numberOf = (name: string, { signUser, signUserIdno, legalPerson, legalIdNo }: Texts) =>
  name === signUser ? signUserIdno : name === legalPerson ? legalIdNo : undefined

/** What stands there of others than those who are named by now. */
export function strangeIn(edit: Edit, card?: Card): Name[] {
  const entry: Entry = valuesOf(edit)
  const isEntered = (name: Name) => entry[name] !== edit.stored[name]
  return owners.flatMap((each) => {
    const { owner, theirs } = belongings[each]
    const [former, now] = [entry[`whose.${each}`], owner(entry)]
    if (!former || !now || former === now) return []
    if (!card) return theirs.filter((name) => entry[name])
    if (card.idNo && card.idNo === numberOf(former, card.before)) return []
    // Whoever has entered only a mobile meant whoever stands on the card.
    const isAwaited = (name: Name) =>
      name.endsWith('Mobile') && isEntered(name) && !isEntered(`whose.${each}`)
    return theirs.filter(
      (name) => entry[name] && ![card.photo, card.idNo].includes(entry[name]) && !isAwaited(name),
    )
  })
}

/** To be called whenever somebody else may be named, with what isn't theirs. */
export function settle(form: Form, strange = strangeIn(form.edit)): void {
  const emptied: Entry = Object.fromEntries(strange.map((name) => [name, '']))
  const entry = { ...form.values, ...emptied }
  const isApart = isCode(entry.signerIsLegal, 1) && entry.signPersonName !== entry.legalPerson
  form.set({ ...emptied, ...whoseIn(entry), ...(isApart && { signerIsLegal: '0' }) })
}

/** The same where only the user knows whether it is somebody else. */
export async function settleTyped(form: Form): Promise<void> {
  // The tap that has left the field takes all of a known signer.
  if (document.querySelector('.suggestions:active')) return
  const { values } = form
  const strange = strangeIn(form.edit)
  const isCopy = (name: Name) =>
    copies.some(
      ([own, legals]) =>
        own === name && values[own] === values[legals] && !strange.includes(legals),
    )
  const open = strange.filter((name) => name !== 'userAccount' && !isCopy(name))
  const owner = owners.find((each) => belongings[each].theirs.includes(open[0]!))
  if (!owner) return settle(form, strange)
  const name = belongings[owner].owner(values)
  const answer = await ask(t('addElectContractInfo.askIsTheirs', { name }), [
    { text: t('addElectContractInfo.btnIsTheirs'), value: 'theirs' },
    { text: t('addElectContractInfo.btnIsOthers'), value: 'others', danger: true },
  ])
  settle(form, answer === 'theirs' ? strange.filter((each) => !open.includes(each)) : strange)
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
