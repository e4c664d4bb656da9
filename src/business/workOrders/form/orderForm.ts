// The form of a work order, put together from pieces: the choices at its head, its lines, its photos, and what saving
// does. The form shows them, keeps what is entered, and saves it; what makes one order differ from another is theirs.
//
// It is no `RecordForm`, as nearly all other forms are: what stands below its head depends on the chosen customer, and its
// pieces draw themselves in place of a table of fields.

import { fieldValue, put } from '#blocks/form'
import { workOrderCall } from '#business/workOrders'
import {
  alert,
  confirm,
  html,
  nothing,
  render,
  showProgress,
  stateBox,
  type TemplateResult,
} from '#kit'
import {
  formFields,
  getLoginInfo,
  goBack,
  type LoadOptions,
  mayBeStored,
  type Screen,
  save,
  t,
  Unsaved,
} from '#runtime'
import { choicesCard, nextChoice, staffRows } from './choicesView'
import { ContentLoader } from './contentLoader'
import type { KnownChoices, OrderChoices } from './orderChoices'
import type { OrderPhotos } from './orderPhotos'
import type { FormHandle, OrderContent, OrderLines, OrderSaving, SavedOrder } from './pieces'
import './orderForm.css'

export interface OrderPieces {
  choices: OrderChoices
  lines: OrderLines
  /** Stands in the place of the lines while the department is one that submits what others have written. */
  waiting?: OrderContent
  photos?: OrderPhotos
  /** Missing where this order stays as it is. */
  saving?: OrderSaving
  /** The order that is corrected. */
  saved?: SavedOrder
  /** What its fields hold at first, by their ids. */
  fields?: Record<string, unknown>
  /** Runs when the form is there, empty or as it was left. */
  begin?: (isRestored: boolean) => unknown
}

/** What a page that is loaded again needs to go on where it was. */
export interface OrderDraft {
  known: KnownChoices
  fields: Record<string, string>
  lines: unknown
  photos?: OrderPhotos['draft']
  saved?: SavedOrder
}

export class OrderForm implements Screen, FormHandle {
  private readonly main = document.querySelector('main')!
  private readonly footer = document.createElement('div')
  private readonly loader = new ContentLoader(() => this.draw())
  /** Chosen when the screen starts, before anything else happens. */
  private pieces!: OrderPieces
  private isTouched = false
  private readonly unsaved = new Unsaved<OrderDraft>(() => this.draft)

  constructor(
    private readonly choosePieces: (
      form: FormHandle,
      draft?: OrderDraft,
    ) => Promise<OrderPieces | undefined> | OrderPieces,
  ) {}

  plusReady = async (): Promise<void> => {
    if (!getLoginInfo().comId) {
      await alert(t('common.msgNoCompany'))
      return goBack()
    }
    const draft = this.unsaved.kept
    const pieces = await this.choosePieces(this, draft)
    if (!pieces) return
    this.pieces = pieces
    this.footer.className = 'actions'
    this.footer.id = 'footerNav'
    this.main.after(this.footer)
    this.draw()
    for (const [id, value] of Object.entries(draft?.fields ?? pieces.fields ?? {})) {
      put(id, String(value ?? ''))
    }
    pieces.photos?.show(draft?.photos)
    if (draft) pieces.lines.restore?.(draft.lines)
    this.isTouched = !!draft
    this.draw()
    this.main.addEventListener('change', () => this.changed())
    if (pieces.lines.isBehind) await pieces.choices.lookUpCustomer()
    pieces.begin?.(!!draft)
  }

  // What the pieces tell

  changed(): void {
    this.isTouched = true
    this.draw()
    this.unsaved.keep()
  }

  load<T>(ask: (options: LoadOptions) => Promise<T | undefined>): Promise<T | undefined> {
    return this.loader.load(ask)
  }

  async showContent(): Promise<void> {
    await this.content.load?.()
  }

  // What is shown

  private get content(): OrderContent {
    const { choices, lines, waiting } = this.pieces
    return (choices.submits && waiting) || lines
  }

  /** In the place of the content: why there is none yet. */
  private get instead(): TemplateResult | undefined {
    const { choices } = this.pieces
    if (choices.termsFault) return stateBox('empty', choices.termsFault)
    const { state } = this.loader
    if (state === 'loading') return stateBox(state)
    if (state === 'failed') return stateBox(state, undefined, choices.lookUpCustomer)
    return nextChoice(choices)
  }

  draw(): void {
    const { choices, lines, photos, saving } = this.pieces
    const { content, instead } = this
    const isWritten = content === lines
    const isReady = !!choices.known.dept && isWritten && !!saving && !instead
    render(
      html`<form id="formData">
          <input type="hidden" name="orderId" id="orderId" />
          <input type="hidden" name="gps" id="gps" />
          ${choicesCard(choices)}
          <section class="card count-card" id="addOrderBox" ?hidden=${!choices.known.dept || !isWritten}>
            ${instead}
            <div ?hidden=${!!instead}>${lines.view()}</div>
          </section>
          <section class="card step2" ?hidden=${!isReady}>${staffRows(choices)}</section>
          <section class="card step2" ?hidden=${!isReady || !photos}>${photos?.view()}</section>
        </form>
        <section class=${instead ? 'card' : ''} id="submitOrderBox" ?hidden=${isWritten}>
          ${isWritten ? nothing : (instead ?? content.view())}
        </section>`,
      this.main,
    )
    this.footer.hidden = !isReady
    render(
      html`<button type="button" class="btn btn-primary" id="btnSave" @click=${this.save}>
        ${t('addWorkOrderInfo.btnSave')}
      </button>`,
      this.footer,
    )
  }

  // Nothing entered is lost

  /** Whether somebody would have to enter it again. Of a new order the choices alone don't count. */
  private get isFilled(): boolean {
    const { lines, photos, saved, fields = {} } = this.pieces
    const isChanged = ([id, value]: [string, unknown]) => fieldValue(id) !== String(value ?? '')
    return (
      lines.isFilled || !!photos?.isChanged || (!!saved && Object.entries(fields).some(isChanged))
    )
  }

  private get draft(): OrderDraft | undefined {
    if (!this.isTouched || !this.pieces.saving || !this.isFilled) return undefined
    const { choices, lines, photos, saved } = this.pieces
    const fields = this.main.querySelectorAll<HTMLInputElement>('input[id], textarea[id]')
    return {
      known: choices.known,
      fields: Object.fromEntries([...fields].map((each) => [each.id, each.value])),
      lines: lines.draft,
      photos: photos?.draft,
      saved,
    }
  }

  /** What is sent, unless the user gives it up. */
  private body = async (): Promise<object | string | undefined> => {
    const { lines, photos, saving } = this.pieces
    const { call, question, takeUp, data } = saving!
    if (photos?.isEmpty && !(await confirm(t('addWorkOrderInfo.msgNoImage')))) return undefined
    if (!(await confirm(question, { title: t('common.msgTitle') }))) return undefined
    // After a try without an answer the same goes out again.
    if (takeUp && !mayBeStored(workOrderCall(call))) {
      await showProgress(takeUp())
      this.draw()
    }
    return data?.() ?? formFields('#formData', lines.fields)
  }

  private save = async (): Promise<void> => {
    const { choices, lines, photos, saving } = this.pieces
    const { call, stores, failure, ask, after } = saving!
    const saved = await save({
      url: workOrderCall(call),
      button: 'btnSave',
      holds: lines.holds,
      form: '#formData',
      check: () => choices.fault ?? lines.fault,
      data: this.body,
      stores,
      failure,
      ask,
      keepLocked: true,
    })
    if (!saved) return
    this.unsaved.end()
    photos?.forgetRemoved()
    await after(saved)
  }
}
