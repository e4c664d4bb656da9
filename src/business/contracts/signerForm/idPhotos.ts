// Photos of identity cards.
import { type PaperText, paperPhoto } from '#blocks/papers'
import type { Field, OpenForm, Values } from '#blocks/recordScreen'
import { t, valuesOf } from '#runtime'
import type { SignerEntry } from './entry'
import { followCard, followPhoto } from './legalSigner'
import { type Proof, settleProven } from './whose'

type Form = OpenForm<SignerEntry>

interface CardOptions {
  name: 'legalCertPic' | 'signerCertPic'
  required: boolean
  /** Where what stands on it belongs, besides the person who would sign for themselves. */
  fill: (read: PaperText) => Values<SignerEntry>
  /** One side was photographed, and what was read stands in the form. */
  taken: (form: Form, card: Proof) => void
  /** A photo was replaced, or taken away. */
  replaced?: (side: 1 | 2, photo: string, form: Form, former: string) => void
}

const bothSides = ({ name, required, fill, taken, replaced }: CardOptions): Field<SignerEntry>[] =>
  ([1, 2] as const).map((side) =>
    paperPhoto<SignerEntry>(
      `${name}${side}`,
      t(`addRentElecContractInfo.${name}${side}`),
      side === 1 ? 'idFront' : 'idBack',
      {
        required,
        changed: (photo, form, former) => replaced?.(side, photo, form, former),
        fill: (read) => ({ ...fill(read), signUser: read.name, signUserIdno: read.idNo }),
        stored: (form, { extra }, before) =>
          taken(form, {
            photo: form.values[`${name}${side}`]!,
            idNo: extra?.idNo,
            before: valuesOf(before),
          }),
      },
    ),
  )

export const legalCard = (): Field<SignerEntry>[] =>
  bothSides({
    name: 'legalCertPic',
    required: false,
    fill: ({ name, idNo }) => ({ legalPerson: name, legalIdNo: idNo }),
    taken: followCard,
    replaced: followPhoto,
  })

export const signerCard = (): Field<SignerEntry>[] =>
  bothSides({
    name: 'signerCertPic',
    required: true,
    fill: ({ name }) => ({ signPersonName: name }),
    taken: settleProven,
  })
