// Photos of identity cards.
import { type PaperText, paperPhoto } from '#blocks/papers'
import type { Field, Values } from '#blocks/recordScreen'
import { isZero, t, valuesOf } from '#runtime'
import { forgetAccount, type SignerEntry, type SignerEntryForm } from './entry'
import { copyLegal, isSame, signerNamed } from './legalSigner'

interface CardOptions {
  name: 'legalCertPic' | 'signerCertPic'
  required: boolean
  /** Where what stands on it belongs, besides the person who would sign for themselves. */
  fill: (read: PaperText) => Values<SignerEntry>
  /** What was read stands in the form. */
  taken: (form: SignerEntryForm, before: Values<SignerEntry>) => void
}

const bothSides = ({ name, required, fill, taken }: CardOptions): Field<SignerEntry>[] =>
  ([1, 2] as const).map((side) =>
    paperPhoto<SignerEntry>(
      `${name}${side}`,
      t(`addRentElecContractInfo.${name}${side}`),
      side === 1 ? 'idFront' : 'idBack',
      {
        required,
        fill: (read) => ({ ...fill(read), signUser: read.name, signUserIdno: read.idNo }),
        stored: (form, _, before) => taken(form, valuesOf(before)),
        // Where the signer has the representative's photo, a better one takes its place there, too.
        changed(value, form, former) {
          const own = `signerCertPic${side}` as const
          if (former && form.values[own] === former) form.set({ [own]: value })
        },
      },
    ),
  )

export const legalCard = (): Field<SignerEntry>[] =>
  bothSides({
    name: 'legalCertPic',
    required: false,
    fill: ({ name, idNo }) => ({ legalPerson: name, legalIdNo: idNo }),
    taken: (form, before) => isSame(before) && copyLegal(form),
  })

export const signerCard = (): Field<SignerEntry>[] =>
  bothSides({
    name: 'signerCertPic',
    required: true,
    fill: ({ name }) => ({ signPersonName: name }),
    taken(form, { signType, signUser }) {
      signerNamed(form)
      if (isZero(signType) && signUser !== form.values.signUser) forgetAccount(form)
    },
  })
