// Photos of identity cards.
import { paperPhoto } from '#blocks/papers'
import { type Field, type OpenForm, toggle } from '#blocks/recordScreen'
import { t } from '#runtime'
import { people, type SignerEntry, strangeMobiles } from './entry'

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

/** Both sides of a card; the name and the number on it are those of each of `owners`. */
const card = (
  whose: 'legalCertPic' | 'signerCertPic',
  required: boolean,
  owners: (typeof people)[keyof typeof people][],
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
          after?.(form)
        },
      },
    ),
  )

export const legalCard = (): Field<SignerEntry>[] =>
  card('legalCertPic', false, [people.legal, people.person], (form) => {
    if (form.values.signerIsLegal === '1') copyToSigner(form)
  })

export const signerCard = (): Field<SignerEntry>[] =>
  card('signerCertPic', true, [people.agent, people.person])

export const sameSigner = (): Field<SignerEntry> =>
  toggle<SignerEntry>('signerIsLegal', text('lblSignerIsLegal'), {
    changed: (value, form) => {
      if (value === '1') copyToSigner(form)
    },
  })
