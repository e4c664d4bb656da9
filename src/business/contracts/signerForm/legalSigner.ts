// Whoever represents a company often signs for it, too. What is entered of them then counts for the signer as well, until
// that is somebody else.
import { leads, type OpenForm, toggle } from '#blocks/recordScreen'
import { isCode, t } from '#runtime'
import type { SignerEntry } from './entry'
import { copies, type Proof, settleProven } from './whose'

type Form = OpenForm<SignerEntry>

/** The user has said that it is the same person. */
const isSame = ({ values }: Form) => isCode(values.signerIsLegal, 1)

/** The signer is whoever represents the company by now. What they have as a signer stays, and the rest is the same. */
function follow(form: Form, proof: Proof): void {
  form.set({ signPersonName: form.values.legalPerson ?? '' })
  settleProven(form, proof)
  const { values } = form
  form.set(Object.fromEntries(copies.map(([own, legals]) => [own, values[own] || values[legals]])))
}

/** What is typed of the one is typed of the other. */
export const followTyping = (name: 'signPersonName' | 'cusRegMobile') => ({
  typing(value: string, form: Form, former: string) {
    const { signPersonName, legalPerson } = form.values
    const isOther = signPersonName && signPersonName !== legalPerson
    if (name === 'signPersonName' || !isOther) leads<SignerEntry>(name)!(value, form, former)
  },
})

export const sameSigner = () =>
  toggle<SignerEntry>('signerIsLegal', t('addRentElecContractInfo.lblSignerIsLegal'), {
    changed(_, form) {
      if (!isSame(form)) return
      const before = form.values
      form.set({ cusRegMobile: before.legalMobile ?? '' })
      follow(form, { before })
    },
  })

/** A card of the legal representative was photographed. */
export const followCard = (form: Form, card: Proof): void =>
  isSame(form) ? follow(form, card) : settleProven(form, card)

/** One of the representative's photos was replaced, or taken away. */
export function followPhoto(side: 1 | 2, photo: string, form: Form, former: string): void {
  if (isSame(form)) leads<SignerEntry>(`signerCertPic${side}`)!(photo, form, former)
}
