// Whoever represents a company often signs for it, too. What is entered of them then counts for the signer as well, until
// that is somebody else.
//
// The signer's photos are of the card of whoever is named as the signer. The first rule that fits holds:
//
//   the representative takes another's place      the other's photos go
//   another takes the representative's place      those of the representative's card go
//   the signer has a photo of that side           it stays, whatever the representative's is
//   the representative has one, and signs, too    it counts for the signer, and is replaced and removed with the other
import { leads, type OpenForm, toggle, type Values } from '#blocks/recordScreen'
import { isCode, type Texts, t } from '#runtime'
import type { SignerEntry } from './entry'

type Form = OpenForm<SignerEntry>

/** The user has said that it is the same person. */
const isSame = ({ values }: Form) => isCode(values.signerIsLegal, 1)

/** The representative has become the signer in the place of `former`, who may be the same. */
function copyPhotos(form: Form, former = ''): void {
  const { legalPerson, legalCertPic1 = '', legalCertPic2 = '' } = form.values
  const { signerCertPic1, signerCertPic2 } = form.values
  const isAnothers = former !== '' && former !== legalPerson
  form.set({
    signerCertPic1: (!isAnothers && signerCertPic1) || legalCertPic1,
    signerCertPic2: (!isAnothers && signerCertPic2) || legalCertPic2,
  })
}

/** What is typed of the one is typed of the other. */
export const followTyping = (name: 'signPersonName' | 'cusRegMobile') => ({
  typing: leads<SignerEntry>(name),
})

export const sameSigner = () =>
  toggle<SignerEntry>('signerIsLegal', t('addRentElecContractInfo.lblSignerIsLegal'), {
    changed(_, form) {
      if (!isSame(form)) return
      const { legalPerson = '', legalMobile = '', signPersonName } = form.values
      form.set({ signPersonName: legalPerson, cusRegMobile: legalMobile })
      copyPhotos(form, signPersonName)
    },
  })

/** A card of the legal representative was photographed; `was` tells what the form held before. */
export function followCard(form: Form, was: Texts): void {
  if (!isSame(form)) return
  const { legalPerson = '', legalMobile = '' } = form.values
  leads<SignerEntry>('signPersonName')!(legalPerson, form, was.legalPerson ?? '')
  leads<SignerEntry>('cusRegMobile')!(legalMobile, form, was.legalMobile ?? '')
  copyPhotos(form, was.signPersonName)
}

/** One of the representative's photos was replaced, or taken away. */
export function followPhoto(side: 1 | 2, photo: string, form: Form, former: string): void {
  if (isSame(form)) leads<SignerEntry>(`signerCertPic${side}`)!(photo, form, former)
}

/** To be called when the signer may be another one: a stranger has no photos of the representative's card. */
export function tellApart(form: Form): void {
  const { legalPerson, signPersonName, signerIsLegal, ...photos } = form.values
  if (legalPerson === signPersonName) return
  const strange: Values<SignerEntry> = {}
  if (isSame(form)) strange.signerIsLegal = '0'
  for (const side of [1, 2] as const) {
    const photo = photos[`signerCertPic${side}`]
    if (photo && photo === photos[`legalCertPic${side}`]) strange[`signerCertPic${side}`] = ''
  }
  form.set(strange)
}
