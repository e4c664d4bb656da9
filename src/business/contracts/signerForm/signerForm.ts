// One form for the signers of all kinds of contracts. What differs from kind to kind are its options.
import {
  date,
  type Field,
  part,
  RecordForm,
  radio,
  section,
  text as textField,
  unseen,
  type Values,
  warning,
} from '#blocks/recordScreen'
import type { CompanyInfo } from '#business/companies'
import type { SavedSigner } from '#business/contracts'
import { sheetRows } from '#business/contracts/document'
import { html } from '#kit'
import { type Answer, byId, isCode, isOk, requestQuietly, t } from '#runtime'
import { openSignerChooser } from './chooser'
import { entryOf, identity, type SignerEntry } from './entry'
import { SavedSigners } from './savedSigners'
import { stepBar } from './steps'
import { suggesting } from './suggestions'
import './signerForm.css'

export type { SignerEntry }

const text = (key: string) => t(`addElectContractInfo.${key}`)

export interface SignerFormOptions {
  steps: string[]
  /** Which of them this form is. */
  step: number
  /** What the contract is about, unless the address or what is loaded says otherwise. */
  sourceType: number
  /** Answers the record that the contract is about, or the contract. */
  load?: string
  params?: Record<string, unknown>
  /** What is known of the contract from there. */
  take?: (answer: Answer) => Values<SignerEntry>
  /** Whether a person may sign, too. */
  allowsPerson: (answer: Answer) => boolean
  /** Whether it is the user's company that signs: only then its own papers are filled in. */
  isOwn: (answer: Answer) => boolean
  /** Those include what the server knows of the company itself. */
  knowsCompany?: boolean
  /** What is signed; its address on the server can be told by what was loaded. */
  document: { path: (answer: Answer) => string; showText: string; downloadText: string }
  /** The days between which the contract holds, where it does more than confirm something. */
  term?: { startDate: string; endDate: string }
  /** The legal representative signs, until somebody else is entered. */
  isLegalSigning?: boolean
  /** Who signs for a known company, and with which mobile, is asked each time. */
  asksAgent?: boolean
  /** What is taken over of a known signer can be changed all the same. */
  isOpen?: boolean
  canDeleteSigners?: boolean
  save: string
  saveText: string
  goOn: (saved: Answer) => unknown
}

/** What the server knows of the signed-in person and their company. */
async function ownPapers(withCompany = false): Promise<Values<SignerEntry>> {
  const answer = await requestQuietly('/company/staffInfo/ajax/loadCredentialInfo', {})
  // Without it there is more to type.
  if (typeof answer === 'string' || !isOk(answer)) return {}
  const { credentialName, idNo, loginName } = answer.data ?? {}
  const company: Partial<CompanyInfo> = answer.extra?.comInfo ?? {}
  const mobile = company.legalPersonMobile ?? ''
  return {
    ...(withCompany && {
      cusComName: company.credentialName ?? '',
      businessLicenseNo: company.businessLicenseNo ?? '',
      legalPerson: company.legalPerson ?? '',
      legalIdNo: company.legalPersonIdno ?? '',
      legalMobile: mobile,
      cusRegMobile: mobile,
    }),
    address: company.address ?? '',
    signUser: credentialName ?? '',
    signUserIdno: idNo ?? '',
    signUserMobile: loginName ?? '',
  }
}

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

export class SignerForm {
  private readonly signers = new SavedSigners()
  private papers: Values<SignerEntry> = {}
  private loaded!: Answer
  private readonly form: RecordForm<SignerEntry>

  constructor(private readonly options: SignerFormOptions) {
    const { load, params, take, term, save, saveText, sourceType, goOn } = options
    this.form = new RecordForm<SignerEntry>({
      fields: this.fields(),
      load,
      // Who signs can be sent twice without harm: there is one contract for each record.
      seenIn: undefined,
      params,
      take: (answer) => {
        this.loaded = answer
        return { ...this.papers, ...take?.(answer) }
      },
      defaults: { sourceType: String(sourceType), signType: '1', ...term },
      check: ({ startDate = '', endDate = '' }) =>
        startDate > endDate ? t('addRentElecContractInfo.msgContractDateErr') : undefined,
      save,
      more: () => ({
        images: '',
        // The platform writes to one mobile, whoever signs.
        ...(this.isCompany && { signUserMobile: this.form.values.cusRegMobile }),
      }),
      saveText,
      savedText: '',
      goOn,
      actions: [{ text: text('btnReset'), id: 'btnReset', tap: this.clear }],
    })
  }

  private get isCompany(): boolean {
    return isCode(this.form.values.signType, 1)
  }

  private fields() {
    const { steps, step, document, term, allowsPerson, isOwn, knowsCompany, isLegalSigning } =
      this.options
    const isType = (type: number) => ({
      when: ({ signType }: Values<SignerEntry>) => isCode(signType, type),
    })
    const must = (max: number, hint?: string) => ({ required: true, max, hint })
    const mobile = (hint?: string) => ({ ...must(11, hint), check: 'mobile' as const })
    const idNo = (hint?: string) => ({ ...must(18, hint), check: 'idNo' as const })
    const alsoSigns = (name: 'signPersonName' | 'cusRegMobile') =>
      isLegalSigning && { changed: (value: string) => this.form.set({ [name]: value }) }
    const name = (type: string, field: ReturnType<typeof textField<SignerEntry>>) =>
      suggesting(field, this.signers, type, this.take)

    return [
      part<SignerEntry>({ view: () => stepBar(steps, step) }),
      unseen<SignerEntry>('sourceType'),
      unseen<SignerEntry>('sourceRefId'),
      unseen<SignerEntry>('contractId'),
      unseen<SignerEntry>('userAccount'),
      ...(term ? termFields() : []),
      radio<SignerEntry>(
        'signType',
        text('lblSignType'),
        async (answer) => {
          const loaded = await answer
          const company = { value: 1, text: text('optSignType1') }
          const person = { value: 0, text: text('optSignType0') }
          return loaded && allowsPerson(loaded) ? [company, person] : [company]
        },
        { required: true },
      ),
      part<SignerEntry>({
        view: () =>
          html`<button type="button" class="btn btn-wide choose-signer" id="btnShowSelectSigner" @click=${this.choose}>
            ${text('btnShowSelectSigner')}
          </button>`,
      }),
      section<SignerEntry>('', isType(1)),
      name('1', textField('cusComName', text('lblCusComName'), must(100, text('txtCusFullName')))),
      textField<SignerEntry>('businessLicenseNo', text('lblBusinessLicenseNo'), {
        ...must(18),
        check: 'businessNo',
      }),
      textField<SignerEntry>('legalPerson', text('lblLegalPerson'), {
        ...must(50),
        ...alsoSigns('signPersonName'),
      }),
      textField<SignerEntry>('legalIdNo', text('lblLegalIdNo'), idNo(text('txtLegalIdNo'))),
      warning<SignerEntry>(text('txtLegalTip')),
      textField<SignerEntry>('legalMobile', text('lblLegalMobile'), {
        ...mobile(text('txtLegalMobile')),
        ...alsoSigns('cusRegMobile'),
      }),
      textField<SignerEntry>(
        'signPersonName',
        text('lblSignPersonName'),
        must(50, text('txtSignPersonName')),
      ),
      textField<SignerEntry>('cusRegMobile', text('lblCusRegMobile'), mobile(text('txtRegMobile'))),
      section<SignerEntry>('', isType(0)),
      name('0', textField('signUser', text('lblSignUser'), must(50))),
      textField<SignerEntry>('signUserIdno', text('lblSignUserIdNo'), idNo()),
      warning<SignerEntry>(text('txtSignUserTip')),
      textField<SignerEntry>('signUserMobile', text('lblSignUserMobile'), mobile()),
      section<SignerEntry>(''),
      {
        ...textField<SignerEntry>('address', text('lblAddress'), { max: 200 }),
        prepare: async (answer: Promise<Answer | undefined>) => {
          const loaded = await answer
          if (loaded && isOwn(loaded)) this.papers = await ownPapers(knowsCompany)
          return true
        },
      },
      part<SignerEntry>({
        view: () => sheetRows(undefined, { ...document, path: () => document.path(this.loaded) }),
      }),
    ]
  }

  private choose = (): void =>
    openSignerChooser({
      signers: this.signers,
      signType: this.isCompany ? '1' : '0',
      canDelete: this.options.canDeleteSigners,
      // Without a mobile of their own they can't be known to the platform.
      take: (signer) => this.take(signer.signUserMobile ? signer : { ...signer, userAccount: '' }),
    })

  private take = (signer: SavedSigner): void => {
    const agent = this.options.asksAgent ? { signPersonName: '', cusRegMobile: '' } : {}
    const entry = entryOf({ ...signer, ...agent })
    this.form.set(entry)
    this.lock((name) => !this.options.isOpen && Boolean(entry[name]))
  }

  private lock(isKnown: (name: keyof SignerEntry) => boolean): void {
    for (const name of identity) {
      const input = byId<HTMLInputElement>(name)
      input.readOnly = isKnown(name)
      input.classList.toggle('known', input.readOnly)
    }
  }

  private clear = (): void => {
    byId<HTMLFormElement>('formData').reset()
    this.lock(() => false)
    this.form.set({ userAccount: '' })
  }
}
