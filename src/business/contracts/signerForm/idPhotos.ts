// Photos of identity cards.
import { paperPhoto } from '#blocks/papers'
import { type Field, type OpenForm, toggle, type Values } from '#blocks/recordScreen'
import { t } from '#runtime'
import type { SignerEntry } from './entry'

type Form = OpenForm<SignerEntry>

const text = (key: string) => t(`addRentElecContractInfo.${key}`)

/** Whoever represents the company signs as well; photos that the signer has already stay. */
function copyToSigner(form: Form): void {
  const { legalPerson = '', legalMobile = '', ...photos } = form.values
  form.set({
    signPersonName: legalPerson,
    cusRegMobile: legalMobile,
    signerCertPic1: photos.signerCertPic1 || photos.legalCertPic1 || '',
    signerCertPic2: photos.signerCertPic2 || photos.legalCertPic2 || '',
  })
}

/** A person's mobile is known from their login, and isn't that of somebody else whose card it is. */
function forgetMobile(form: Form): void {
  const { values, edit } = form
  const isOther = values.signUserIdno !== edit.stored.signUserIdno
  if (isOther && edit.typed.signUserMobile === undefined) form.set({ signUserMobile: '' })
}

/** Both sides of a card; `fill` says where the name and the number on it belong. */
const card = (
  whose: 'legalCertPic' | 'signerCertPic',
  required: boolean,
  fill: (name: string, idNo: string) => Values<SignerEntry>,
  after?: (form: Form) => void,
): Field<SignerEntry>[] =>
  ([1, 2] as const).map((side) =>
    paperPhoto<SignerEntry>(
      `${whose}${side}`,
      text(`${whose}${side}`),
      side === 1 ? 'idFront' : 'idBack',
      {
        required,
        // The signer's photo was only a copy of the one that is replaced.
        changed(value, form, former) {
          const copy = `signerCertPic${side}` as const
          const isCopied = form.values.signerIsLegal === '1' && form.values[copy] === former
          if (whose === 'legalCertPic' && isCopied) form.set({ [copy]: value })
        },
        fill: ({ name = '', idNo = '' }) => fill(name, idNo),
        stored(form) {
          forgetMobile(form)
          after?.(form)
        },
      },
    ),
  )

export const legalCard = (): Field<SignerEntry>[] =>
  card(
    'legalCertPic',
    false,
    (name, idNo) => ({
      legalPerson: name,
      legalIdNo: idNo,
      signUser: name,
      signUserIdno: idNo,
    }),
    (form) => {
      if (form.values.signerIsLegal === '1') copyToSigner(form)
    },
  )

export const signerCard = (): Field<SignerEntry>[] =>
  card('signerCertPic', true, (name, idNo) => ({
    signPersonName: name,
    signUser: name,
    signUserIdno: idNo,
  }))

export const sameSigner = (): Field<SignerEntry> =>
  toggle<SignerEntry>('signerIsLegal', text('lblSignerIsLegal'), {
    changed: (value, form) => {
      if (value === '1') copyToSigner(form)
    },
  })
