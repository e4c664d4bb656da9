// One form for the signers of all kinds of contracts. What differs from kind to kind are its options.
import { RecordForm, type Values } from '#blocks/recordScreen'
import { askSignature } from '#blocks/signature'
import type { CompanyInfo } from '#business/companies'
import type { SavedSigner } from '#business/contracts'
import {
  type Answer,
  byId,
  faultsOf,
  getLoginInfo,
  isCode,
  isOk,
  requestQuietly,
  t,
} from '#runtime'
import { openSignerChooser } from './chooser'
import { entryOf, identity, type SignerEntry, signingMobile } from './entry'
import type { SignerFormOptions } from './options'
import { SavedSigners } from './savedSigners'
import { signerFields } from './signerFields'
import './signerForm.css'

const text = (key: string) => t(`addElectContractInfo.${key}`)

interface Own {
  data?: { credentialName?: string; idNo?: string; loginName?: string }
  company: Partial<CompanyInfo>
}

/** What the server knows of the signed-in person and their company. */
async function loadOwn(): Promise<Own> {
  const answer = await requestQuietly('/company/staffInfo/ajax/loadCredentialInfo', {})
  // Without it there is more to type.
  if (typeof answer === 'string' || !isOk(answer)) return { company: {} }
  return { data: answer.data, company: answer.extra?.comInfo ?? {} }
}

/** The same as the papers of who signs. */
function papersOf({ data, company }: Own, withCompany = false): Values<SignerEntry> {
  const { credentialName, idNo, loginName } = data ?? {}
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

export class SignerForm {
  private readonly signers = new SavedSigners((signer) => this.maySign(signer))
  private own: Own = { company: {} }
  private papers: Values<SignerEntry> = {}
  private loaded!: Answer
  private signature = { by: '', picture: '' }
  private readonly form: RecordForm<SignerEntry>

  constructor(private readonly options: SignerFormOptions) {
    const { load, params, take, term, withPapers, save, saveText, sourceType, goOn } = options
    this.form = new RecordForm<SignerEntry>({
      fields: signerFields(options, {
        signers: this.signers,
        take: this.take,
        choose: this.choose,
        loaded: () => this.loaded,
        prepare: async (answer) => {
          this.own = await loadOwn()
          if (options.isOwn(answer)) this.papers = papersOf(this.own, options.knowsCompany)
        },
      }),
      load,
      // Who signs can be sent twice without harm: there is one contract for each record.
      repeats: 'harmless',
      params,
      take: (answer) => {
        this.loaded = answer
        return { ...this.papers, ...take?.(answer) }
      },
      defaults: { sourceType: String(sourceType), signType: '1', ...term },
      check: ({ startDate = '', endDate = '' }) =>
        startDate > endDate ? t('addRentElecContractInfo.msgContractDateErr') : undefined,
      save,
      lastStep: withPapers ? this.sign : undefined,
      more: () => ({
        images: '',
        ...(withPapers && { userSignPng: this.signature.picture }),
        signUserMobile: signingMobile(this.form.values),
      }),
      saveText,
      savedText: '',
      goOn,
      afterRefusal: () => {
        // The server may know better who they are.
        this.lock(() => false)
        return options.afterRefusal?.((address) => this.form.leaveTo(address))
      },
      actions: [{ text: text('btnReset'), id: 'btnReset', tap: this.clear }],
    })
  }

  /**
   * Who draws up a contract for another company to sign would have one with itself. Signers go by the name on their licence,
   * which is longer than the one that people know.
   */
  private maySign({ credentialComName, businessLicenseNo }: SavedSigner): boolean {
    const { company } = this.own
    const isOwnCompany =
      (businessLicenseNo && businessLicenseNo === company.businessLicenseNo) ||
      [company.credentialName, getLoginInfo().comName].includes(credentialComName)
    return !isOwnCompany || this.options.isOwn(this.loaded)
  }

  private get isCompany(): boolean {
    return isCode(this.form.values.signType, 1)
  }

  /** Whoever has signed needn't do so again when it has to be sent once more. */
  private sign = async (): Promise<boolean> => {
    const { signPersonName = '', signUser = '' } = this.form.values
    const by = this.isCompany ? signPersonName : signUser
    if (this.signature.picture && this.signature.by === by) return true
    const title = t('addRentElecContractInfo.dlgSign')
    const picture = await askSignature({ title, tip: t('addRentElecContractInfo.txtSign') })
    if (picture) this.signature = { by, picture }
    return !!picture
  }

  private choose = (): void =>
    openSignerChooser({
      signers: this.signers,
      signType: this.isCompany ? '1' : '0',
      canDelete: this.options.canDeleteSigners,
      // Without a mobile of their own they can't be known to the platform.
      take: (signer) => {
        const isKnown = signer.signUserMobile || this.options.withPapers
        this.take(isKnown ? signer : { ...signer, userAccount: '' })
      },
    })

  private take = (signer: SavedSigner): void => {
    const agent = this.options.asksAgent ? { signPersonName: '', cusRegMobile: '' } : {}
    const entry = entryOf({ ...signer, ...agent })
    this.form.set(entry)
    this.lock((name) => !this.options.isOpen && Boolean(entry[name]))
  }

  /** What is known, but wrong, has to be put right. */
  private lock(isKnown: (name: keyof SignerEntry) => boolean): void {
    for (const name of identity) {
      const input = byId<HTMLInputElement>(name)
      input.readOnly = isKnown(name) && !faultsOf(input).length
      input.classList.toggle('known', input.readOnly)
    }
  }

  private clear = (): void => {
    this.form.reset()
    this.lock(() => false)
    this.signature = { by: '', picture: '' }
  }
}
