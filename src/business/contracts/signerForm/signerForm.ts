// One form for the signers of all kinds of contracts. What differs from kind to kind are its options.
import { type Field, RecordForm, unseen } from '#blocks/recordScreen'
import { askSignature } from '#blocks/signature'
import { faultInTerm, type SavedSigner } from '#business/contracts'
import { alert } from '#kit'
import { type Answer, byId, faultsOf, isCode, t, tellNewsFromHere } from '#runtime'
import { openSignerChooser } from './chooser'
import { entryOf, identity, type SignerEntry, signingMobile } from './entry'
import type { SignerFormOptions } from './options'
import { loadOwnPapers, type OwnPapers, ownEntry } from './ownPapers'
import { SavedSigners } from './savedSigners'
import { signerFields } from './signerFields'
import './signerForm.css'

const text = (key: string) => t(`addElectContractInfo.${key}`)

const unsigned = { by: '', picture: '' }

export class SignerForm {
  private readonly signers = new SavedSigners()
  private own?: OwnPapers
  private loaded!: Answer
  private signature = unsigned
  private readonly form: RecordForm<SignerEntry>

  constructor(private readonly options: SignerFormOptions) {
    const {
      load,
      isAside,
      mayLack,
      params,
      take,
      term,
      save,
      saveText,
      clearText = text('btnReset'),
    } = options
    const { contractId = '', sourceType = '', withPapers, knowsCompany, goOn } = options
    const { asksWhoSigns } = options
    this.form = new RecordForm<SignerEntry>({
      fields: [
        this.account(),
        ...signerFields(options, {
          signers: this.signers,
          take: this.take,
          choose: this.choose,
          loaded: () => this.loaded,
        }),
      ],
      load,
      isAside,
      mayLack,
      // There is one contract for each record, whoever signs it.
      stores: 'change',
      params,
      take: (answer) => {
        // Once the form stands there, the server says so when it is saved.
        const over = !this.loaded && options.over?.(answer)
        if (over) {
          this.leave(over)
          return over
        }
        this.loaded = answer
        const own = options.ownCompanySigns(answer) && this.own
        return {
          signType: '1',
          ...(own && ownEntry(own, knowsCompany)),
          ...take?.(answer),
          agreedTo: options.agreedTo?.(answer),
        }
      },
      agreedTo: ({ agreedTo }) => agreedTo ?? [],
      defaults: { contractId, sourceType: String(sourceType), ...term },
      check: faultInTerm,
      save,
      lastStep: withPapers ? this.sign : undefined,
      more: () => ({
        images: '',
        // It could be another signer's.
        ...(asksWhoSigns && { userAccount: undefined }),
        ...(withPapers && { userSignPng: this.signature.picture }),
        signUserMobile: signingMobile(this.form.values),
      }),
      saveText,
      savedText: '',
      goOn,
      // The server may know better who they are.
      afterRefusal: () => this.lock(() => false),
      actions: [{ text: clearText, id: 'btnReset', tap: this.clear }],
    })
  }

  /** The signer's at the platform. Whoever signs for their own company doesn't begin with an empty form. */
  private account = (): Field<SignerEntry> => ({
    ...unseen('userAccount'),
    prepare: async (answer) => {
      const loaded = await answer
      // Without their papers there is more to type.
      if (loaded && this.options.ownCompanySigns(loaded)) this.own ??= await loadOwnPapers()
      return undefined
    },
  })

  private get isCompany(): boolean {
    return isCode(this.form.values.signType, 1)
  }

  private async leave(why: string): Promise<void> {
    tellNewsFromHere()
    await alert(why)
    this.form.leaveTo()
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
        return this.take(isKnown ? signer : { ...signer, userAccount: '' })
      },
    })

  private take = (signer: SavedSigner): void => {
    const { asksWhoSigns, canCorrectKnown, withPapers } = this.options
    const agent = asksWhoSigns ? { signPersonName: '', cusRegMobile: '' } : {}
    const entry = entryOf({ ...signer, ...agent }, withPapers)
    this.form.set(entry)
    this.lock((name) => !canCorrectKnown && Boolean(entry[name]))
  }

  /** What is known, but wrong, has to be put right. */
  private lock(isKnown: (name: (typeof identity)[number]) => boolean): void {
    for (const name of identity) {
      const input = byId<HTMLInputElement>(name)
      input.readOnly = isKnown(name) && !faultsOf(input).length
      input.classList.toggle('known', input.readOnly)
    }
  }

  private clear = (): void => {
    this.form.reset()
    this.lock(() => false)
    this.signature = unsigned
  }
}
