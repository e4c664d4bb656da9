/*
 * Plays entries one after the other into a form whose owners are known, and checks which values
 * `strangeIn` then takes for somebody else's. `whoseIn` settles the owners between two entries,
 * but not after the last, whose effect is what is tested. A case with a card hands over a proof as
 * well, which narrows the question to those renamed by the last entry.
 */
import { expect, test } from 'vitest'
import type { Values } from '#blocks/recordScreen'
import { enter, type Texts, unedited } from '#runtime'
import type { SignerEntry } from './entry'
import { strangeIn, whoseIn } from './whose'

/** Shen represents the company, Ye signs for it, and Gu is the user. */
const known: Values<SignerEntry> = {
  signType: '1',
  legalPerson: 'Shen',
  legalIdNo: '1',
  legalMobile: '131',
  legalCertPic1: 'shen front',
  signPersonName: 'Ye',
  cusRegMobile: '132',
  signerCertPic1: 'ye front',
  signerCertPic2: 'ye back',
  signUser: 'Gu',
  signUserIdno: '3',
  signUserMobile: '133',
  userAccount: 'ye@platform',
}
/**
 * A card's name goes into both name fields, whichever type signs. Gu already is the user here, so
 * only the agent and the signer change.
 */
const readFromGu = { signPersonName: 'Gu', signUser: 'Gu', signUserIdno: '3' }
const readFromShen = { signPersonName: 'Shen', signUser: 'Shen', signUserIdno: '1' }

interface Case {
  /** One after the other; after each but the last the form knew whose all of it was. */
  entered: Values<SignerEntry>[]
  /** The number on the card from which the last was read, whose front was photographed. */
  card?: string
  /**
   * In the order of the owners in `whose.ts`, since `toEqual` heeds it. Empty fields are left out:
   * `legalCertPic2` never appears because `known` has none.
   */
  strange: string[]
}

// The two cases with '139' differ in one point: typed alone, the mobile was waiting for whoever
// the card names and stays; typed along with Wu, it belongs to Wu and is strange once the card
// says Gu.
test.each<[string, Case]>([
  ['a name is as it was', { entered: [{ signPersonName: 'Ye' }], strange: [] }],
  [
    'another one signs for the company',
    {
      entered: [{ signPersonName: 'Gu' }],
      strange: ['cusRegMobile', 'signerCertPic1', 'signerCertPic2'],
    },
  ],
  [
    'another one represents the company',
    {
      entered: [{ legalPerson: 'Wu' }],
      strange: ['legalIdNo', 'legalMobile', 'legalCertPic1', 'userAccount'],
    },
  ],
  [
    'the user signs, as a person',
    {
      entered: [{ signType: '0' }],
      strange: ['signerCertPic1', 'signerCertPic2', 'userAccount'],
    },
  ],
  [
    'another person signs than the user',
    {
      entered: [{ signType: '0', signerCertPic1: '', signerCertPic2: '' }, { signUser: 'Wu' }],
      strange: ['signUserIdno', 'signUserMobile', 'userAccount'],
    },
  ],
  ['no name stands there yet', { entered: [{ signPersonName: '' }], strange: [] }],
  [
    'another name comes after none',
    {
      entered: [{ signPersonName: '' }, { signPersonName: 'Gu' }],
      strange: ['cusRegMobile', 'signerCertPic1', 'signerCertPic2'],
    },
  ],
  [
    'the card is another one’s',
    {
      entered: [{ ...readFromGu, signerCertPic1: 'new' }],
      card: '3',
      strange: ['cusRegMobile', 'signerCertPic2'],
    },
  ],
  [
    'the card is another one’s, and only the mobile was typed before',
    {
      entered: [{ cusRegMobile: '139' }, { ...readFromGu, signerCertPic1: 'new' }],
      card: '3',
      strange: ['signerCertPic2'],
    },
  ],
  [
    'the card is another one’s than whose name and mobile were typed before',
    {
      entered: [
        { signPersonName: 'Wu', cusRegMobile: '139' },
        { ...readFromGu, signerCertPic1: 'new' },
      ],
      card: '3',
      strange: ['cusRegMobile', 'signerCertPic2'],
    },
  ],
  [
    'the same card was misread before',
    {
      entered: [readFromShen, { ...readFromShen, signPersonName: 'Chen', signUser: 'Chen' }],
      card: '1',
      strange: [],
    },
  ],
])('what isn’t theirs who are named when %s', (_, { entered, card, strange }) => {
  // The owners are stored along with the values, so `whose.agent` begins as Ye and a later name
  // has something to differ from.
  let edit = unedited({ ...known, ...whoseIn(known) })
  let before: Texts = {}
  for (const [index, each] of entered.entries()) {
    // Has to be taken ahead of `enter`: after the loop it holds the form as it was just before the
    // last entry, which is where a proof looks up the former one's number.
    before = { ...edit.stored, ...edit.typed }
    edit = enter(edit, each)
    const isLast = index === entered.length - 1
    // An emptied name keeps its former owner here: with '' for Ye, `whose.agent` stays Ye as long
    // as the mobile stands there, so Gu is still compared with Ye.
    if (!isLast) edit = enter(edit, whoseIn({ ...edit.stored, ...edit.typed }))
  }
  // The photo is called 'new' as in the entries, so the picture just taken isn't counted as the
  // former one's.
  const read = card === undefined ? undefined : { photo: 'new', idNo: card, before }
  expect(strangeIn(edit, read)).toEqual(strange)
})
