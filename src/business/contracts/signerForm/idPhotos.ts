// Photos of identity cards.
import { paperPhoto } from '#blocks/papers'
import type { Field, OpenForm } from '#blocks/recordScreen'
import { type Texts, t, valuesOf } from '#runtime'
import { people, type SignerEntry, strangeMobiles } from './entry'
import { followCard, followPhoto, tellApart } from './legalSigner'

type Form = OpenForm<SignerEntry>

interface Card {
  name: 'legalCertPic' | 'signerCertPic'
  required: boolean
  /** Whose name and number stand on it. */
  owners: (typeof people)[keyof typeof people][]
  /** One side was photographed, and what was read stands in the form; `was` tells what stood there. */
  taken: (form: Form, was: Texts) => void
  /** A photo was replaced, or taken away. */
  replaced?: (side: 1 | 2, photo: string, form: Form, former: string) => void
}

const bothSides = ({ name, required, owners, taken, replaced }: Card): Field<SignerEntry>[] =>
  ([1, 2] as const).map((side) =>
    paperPhoto<SignerEntry>(
      `${name}${side}`,
      t(`addRentElecContractInfo.${name}${side}`),
      side === 1 ? 'idFront' : 'idBack',
      {
        required,
        changed: (photo, form, former) => replaced?.(side, photo, form, former),
        fill: (read) =>
          Object.fromEntries(
            owners.flatMap(({ name, idNo }) => [
              [name, read.name],
              ...(idNo ? [[idNo, read.idNo]] : []),
            ]),
          ),
        stored(form, _, before) {
          const strange = strangeMobiles(owners, before, form.values)
          form.set(Object.fromEntries(strange.map((mobile) => [mobile, ''])))
          taken(form, valuesOf(before))
        },
      },
    ),
  )

export const legalCard = (): Field<SignerEntry>[] =>
  bothSides({
    name: 'legalCertPic',
    required: false,
    owners: [people.legal, people.person],
    taken: followCard,
    replaced: followPhoto,
  })

export const signerCard = (): Field<SignerEntry>[] =>
  bothSides({
    name: 'signerCertPic',
    required: true,
    owners: [people.agent, people.person],
    taken: tellApart,
  })
