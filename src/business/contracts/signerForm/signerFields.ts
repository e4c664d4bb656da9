// The fields of the signer form, and which of them a kind of contract has.

import { stepBar } from '#blocks/record'
import {
  advice,
  date,
  type Field,
  forgets,
  leads,
  part,
  radio,
  Suggestions,
  section,
  suggesting,
  text as textField,
  unseen,
  type Values,
  warning,
} from '#blocks/recordScreen'
import type { SavedSigner } from '#business/contracts'
import { sheetRows } from '#business/contracts/document'
import { html } from '#kit'
import { type Answer, isCode, t } from '#runtime'
import { forgetAccount, type SignerEntry } from './entry'
import { legalCard, signerCard } from './idPhotos'
import { sameSigner, signerNamed } from './legalSigner'
import type { SignerFormOptions } from './options'
import type { SavedSigners } from './savedSigners'
import { signerRow } from './signerRow'

/**
 * Labels of this form lie under one prefix; a label from elsewhere, such as those of the two
 * dates, needs `t` with its full key.
 */
const text = (key: string) => t(`addElectContractInfo.${key}`)

/**
 * Both dates are required, and each is bounded by the other. They stand in the form only where the
 * options bring a `term`, whose dates SignerForm sets as defaults, such as 2026-12-31 and
 * 2029-12-31 from `threeYears`.
 */
const termFields = (): Field<SignerEntry>[] => [
  date('startDate', t('addRentElecContractInfo.lblStartDate'), {
    required: true,
    notAfter: 'endDate',
  }),
  date('endDate', t('addRentElecContractInfo.lblEndDate'), {
    required: true,
    notBefore: 'startDate',
  }),
]

/** What the fields need of the form that they stand in. */
interface Around {
  /**
   * The chooser gets this same store from SignerForm, so both draw on one memory of answers.
   */
  signers: SavedSigners
  /**
   * Fills the form from the signer, then makes those identity fields read-only that it filled
   * without a fault, unless the options let known data be corrected.
   */
  take: (signer: SavedSigner) => void
  /** Opens the list of all known signers. */
  choose: () => void
  /** The answer from which the form began. */
  loaded: () => Answer
}

/**
 * Runs in SignerForm's constructor, before any answer has come: whatever needs `around.loaded()`
 * has to ask for it inside a `view`, not while the list is built. Fields that a kind of contract
 * lacks are spread from an empty array, so the others keep their order.
 */
export function signerFields(options: SignerFormOptions, around: Around): Field<SignerEntry>[] {
  const { steps, step, contractId, sourceType, document, term, party } = options
  const { allowsPerson, legalSigns, withPapers } = options
  // The form can hold the type as the text '1' while a number is passed here, so `isCode` compares
  // them instead of `===`.
  const isType = (type: number) => ({
    when: ({ signType }: Values<SignerEntry>) => isCode(signType, type),
  })
  /** A hotel that adds its papers has been named by the laundry before. */
  const isNew = !withPapers
  // Meant to be spread first: what follows it wins, as `required: isNew` does where a hotel adds
  // its papers.
  const must = (max: number, hint?: string) => ({ required: true, max, hint })
  const mobile = (hint?: string) => ({ ...must(11, hint), check: 'mobile' as const })
  const idNo = (hint?: string) => ({ ...must(18, hint), check: 'idNo' as const })
  /** Suggests those whose name holds what is being typed. */
  const name = (type: string, field: Field<SignerEntry>) =>
    suggesting(
      field,
      new Suggestions<SignerEntry, SavedSigner>({
        ...options.patience,
        // The type decides which name is searched: '1' the company's, '0' the person's. The same
        // type and word are answered from memory the second time, but a failure comes back as a
        // text and isn't kept, so the next try asks again.
        async find(word) {
          const found = await around.signers.find(type, word)
          // They only save typing.
          return typeof found === 'string' ? [] : found
        },
        row: signerRow,
        take: around.take,
      }),
    )

  // The order counts: what a company enters follows the section for type 1, what a person enters
  // the section for type 0, and the last section has no condition because the address and the
  // document concern both.
  return [
    part<SignerEntry>({ view: () => stepBar(steps, step) }),
    ...(sourceType ? [unseen<SignerEntry>('sourceType'), unseen<SignerEntry>('sourceRefId')] : []),
    ...(contractId ? [unseen<SignerEntry>('contractId')] : []),
    ...(party
      ? [part<SignerEntry>({ view: () => html`<p class="party">${party(around.loaded())}</p>` })]
      : []),
    ...(term ? termFields() : []),
    radio<SignerEntry>(
      'signType',
      text('lblSignType'),
      async (answer) => {
        // Whether a person may sign depends on the loaded record, so the choices wait for it.
        // Without an answer, or where `allowsPerson` says no as in `rentForm`, the company is the
        // only choice.
        const loaded = await answer
        const company = { value: 1, text: text('optSignType1') }
        const person = { value: 0, text: text('optSignType0') }
        return loaded && allowsPerson(loaded) ? [company, person] : [company]
      },
      { required: true, changed: (_, form) => forgetAccount(form) },
    ),
    part<SignerEntry>({
      // `around.choose` reads the type at the moment of the tap, so the list that opens fits
      // whichever type is chosen by then.
      view: () =>
        html`<button type="button" class="btn btn-wide" id="btnShowSelectSigner" @click=${around.choose}>
            ${text('btnShowSelectSigner')}
          </button>`,
    }),
    section<SignerEntry>('', isType(1)),
    name(
      '1',
      textField('cusComName', text('lblCusComName'), {
        ...must(100, text('txtCusFullName')),
        required: isNew,
        typing: forgets(forgetAccount),
      }),
    ),
    textField<SignerEntry>('businessLicenseNo', text('lblBusinessLicenseNo'), {
      ...must(18),
      required: isNew,
      check: 'businessNo',
    }),
    ...(withPapers ? legalCard() : []),
    textField<SignerEntry>('legalPerson', text('lblLegalPerson'), {
      ...must(50),
      typing: legalSigns ? leads('signPersonName') : undefined,
    }),
    textField<SignerEntry>('legalIdNo', text('lblLegalIdNo'), idNo(text('txtLegalIdNo'))),
    warning<SignerEntry>(text('txtLegalTip')),
    textField<SignerEntry>('legalMobile', text('lblLegalMobile'), {
      ...mobile(text('txtLegalMobile')),
      typing: legalSigns ? leads('cusRegMobile') : undefined,
    }),
    ...(withPapers ? [sameSigner()] : []),
    textField<SignerEntry>('signPersonName', text('lblSignPersonName'), {
      ...must(50, text('txtSignPersonName')),
      changed: withPapers ? (_, form) => signerNamed(form) : undefined,
    }),
    advice<SignerEntry>(text('txtRegMobile')),
    textField<SignerEntry>('cusRegMobile', text('lblCusRegMobile'), mobile()),
    section<SignerEntry>('', isType(0)),
    name(
      '0',
      textField('signUser', text('lblSignUser'), { ...must(50), typing: forgets(forgetAccount) }),
    ),
    textField<SignerEntry>('signUserIdno', text('lblSignUserIdNo'), idNo()),
    warning<SignerEntry>(text('txtSignUserTip')),
    textField<SignerEntry>('signUserMobile', text('lblSignUserMobile'), mobile()),
    section<SignerEntry>(''),
    ...(withPapers ? signerCard() : []),
    textField<SignerEntry>('address', text('lblAddress'), { max: 200 }),
    part<SignerEntry>({
      view: () => sheetRows(undefined, { ...document, path: () => document.path(around.loaded()) }),
    }),
  ]
}
