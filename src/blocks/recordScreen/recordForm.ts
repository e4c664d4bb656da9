// A screen in which a record is made or changed.
import {
  alert,
  confirm,
  html,
  nothing,
  render,
  showProgress,
  type TemplateResult,
  toast,
} from '#kit'
import {
  type Answer,
  enableButton,
  formFields,
  keepWithPage,
  keptWithPage,
  type Repeats,
  reloadPage,
  type SaveOptions,
  save,
  t,
  toJSON,
  Unsaved,
} from '#runtime'
import { drawActions, type RecordAction } from './actions'
import { type Field, type FormPart, hiddenInput, type OpenForm, type Values } from './field'
import { leaveTo } from './leaving'
import {
  cards,
  fieldsOn,
  isSeen,
  type OpenedRecord,
  openRecord,
  type RecordSource,
} from './opening'
import './recordScreen.css'

type Next = 'same' | 'empty' | undefined

interface FormOptions<T>
  extends RecordSource<T>,
    Pick<
      SaveOptions<unknown>,
      | 'type'
      | 'questions'
      | 'ask'
      | 'success'
      | 'tellRefusal'
      | 'isAsSeen'
      | 'meet'
      | 'afterRefusal'
      | 'failure'
      | 'progress'
    > {
  /** The call that stores the record. */
  save: string
  /** It takes the record as JSON, not as a form. */
  isJson?: boolean
  /** What holds where neither the record nor the screen's address say anything. */
  defaults?: Values<T>
  /** What is wrong besides single fields, if anything. */
  check?: (values: Values<T>) => string | undefined | Promise<string | undefined>
  /** Asked first of all. */
  question?: string | (() => string)
  /** Asked when all is filled in as it should be, before anything is sent. */
  lastQuestion?: string | (() => string)
  /** Comes after it: what ends the entering, like a signature. False gives the save up. */
  lastStep?: () => Promise<boolean>
  /** What is sent besides the fields of the form. */
  more?: () => object
  /** What is sent in place of them, as where one form makes several records. */
  body?: () => object
  /**
   * What the user decides by besides the form's own fields, as where it stands in a card. Before a change is sent, the
   * record is looked at again, and this as well.
   */
  decidedBy?: Field<T>[]
  /** Of the button that saves. */
  saveText?: string
  /** False while the form isn't complete enough to be saved, as where one step follows another. */
  canSave?: (values: Values<T>) => boolean
  /** Said when it is saved; an empty text for nothing. */
  savedText?: string | ((saved: Answer) => string)
  /** Another one can follow in the same form: as it stands, as where linen comes in batches, or emptied. */
  next?: (saved: Answer) => Next | Promise<Next>
  /** The record's list, which comes next; without it the way leads back to where the user came from. */
  list?: string | ((saved: Answer) => string | undefined | Promise<string | undefined>)
  /** Leads on from here, in place of the list. */
  goOn?: (saved: Answer) => unknown
  /**
   * What a repeated save does. A change does no harm. A new record would be there twice, and the user looks for it in
   * `list`, if that is a plain address.
   */
  repeats?: Repeats | ((values: Values<T>) => Repeats)
  /** Buttons beside the one that saves, for example `deletion`. */
  actions?: RecordAction<T>[]
}

/** For a new record a form has to say what becomes of a repeated save. */
export type RecordFormOptions<T> = FormOptions<T> &
  ({ load: string } | { list: string } | { repeats: FormOptions<T>['repeats'] })

interface Draft<T> {
  /** Only what was changed: the rest is to be as the server has it by then. */
  values: Values<T> | undefined
  /** Of the form's parts, in their order. */
  parts: unknown[]
}

/** What stays in the form for the next record. */
const CARRIED = 'carried'

/** With a call to load it a record is changed, otherwise a new one is made. */
export class RecordForm<T extends object> implements OpenForm<T> {
  private readonly main = document.querySelector('main')!
  private readonly form = document.createElement('form')
  private readonly fields: Field<T>[]
  /** As it was loaded. */
  private record!: T
  private begun: Values<T> = {}
  /** What the fields held before anybody touched them. */
  private untouched: Values<T> = {}
  /** What they held when they were last drawn: before the change that is being told. */
  private drawn: Values<T> = {}
  /** Perhaps stored without our hearing of it. */
  private sent: Values<T> = {}
  private readonly parts: FormPart[]
  /** What follows from the changes of fields, for example a question: it can change what is saved. */
  private following: Promise<unknown> | undefined
  private readonly unsaved = new Unsaved<Draft<T>>(() => this.draft)

  constructor(private readonly options: RecordFormOptions<T>) {
    this.fields = fieldsOn(options.load ? 'edit' : 'add', options.fields)
    this.parts = this.fields.flatMap((field) => field.part ?? [])
    this.form.id = 'formData'
    // Enter in a form's only field would load the page anew.
    this.form.onsubmit = (event) => event.preventDefault()
    this.form.addEventListener('input', () => this.unsaved.keep())
    this.form.addEventListener('change', this.onChange)
    // The way back can show this page as it was left, and the record has changed since.
    if (options.load) window.addEventListener('reloadList', this.begin)
    this.begin()
  }

  get values(): Values<T> {
    return { ...this.begun, ...Object.fromEntries(new FormData(this.form)) }
  }

  /** Whether something was entered that isn't saved. */
  get isChanged(): boolean {
    return this.draft !== undefined
  }

  set(values: Values<T>): void {
    for (const [name, value] of Object.entries(values)) {
      const input = this.inputOf(name)
      if (input) input.value = value as string
    }
    this.draw()
    this.unsaved.keep()
  }

  /** Everything is as it was before anybody touched it. */
  reset(): void {
    this.set(this.untouched)
  }

  /** What was entered belongs elsewhere: leads there. */
  leaveTo(address: string): void {
    this.unsaved.end()
    leaveTo(address)
  }

  /** What was entered is done with: the page is loaded again, and empty. */
  startAnew(): void {
    this.unsaved.end()
    reloadPage()
  }

  /** Shows the record as the server has it by now, with what was entered here. */
  lookAgain(): Promise<void> {
    return this.begin()
  }

  private begin = async (): Promise<void> => {
    const known = await openRecord(this.options, this.begin)
    if (known) this.show(known)
  }

  /** As the server has it, with what was entered here. */
  private show(known: OpenedRecord<T>): void {
    // A field that is taken away while somebody types in it would tell of its change in the middle of the drawing.
    const { activeElement } = document
    if (this.form.contains(activeElement)) (activeElement as HTMLElement).blur()
    const isFirst = !this.record
    const { kept } = this.unsaved
    const entered = this.entered ?? kept?.values
    const former = this.untouched
    this.record = known.record
    const { load, defaults } = this.options
    const presets = this.fields
      .filter(({ name, preset }) => name && preset !== undefined && !load)
      .map(({ name, preset }) => [name, String(preset)])
    this.begun = { ...Object.fromEntries(presets), ...defaults, ...known.values }
    render(nothing, this.form)
    render(html`${this.form}`, this.main)
    this.draw()
    const carried = keptWithPage<Values<T>>(CARRIED)
    if (carried) this.set(carried)
    this.untouched = this.values
    if (entered) this.set(this.merged(entered, isFirst ? {} : former))
    if (!isFirst) return
    for (const [index, part] of this.parts.entries()) {
      part.begin?.(this.changed)
      const draft = kept?.parts[index]
      if (draft !== undefined) part.restore?.(draft)
    }
  }

  /** Most fields hold what was entered, whatever others have entered there meanwhile. */
  private merged(entered: Values<T>, former: Values<T>): Values<T> {
    const merged: Values<T> = { ...entered }
    for (const { name, merge } of this.fields) {
      if (!name || !merge || merged[name] === undefined) continue
      merged[name] = merge(merged[name], this.untouched[name] ?? '', former[name])
    }
    return merged
  }

  private get draft(): Draft<T> | undefined {
    const { changes: values } = this
    const parts = this.parts.map(({ draft }) => draft)
    return values || parts.some((each) => each !== undefined) ? { values, parts } : undefined
  }

  private get entered(): Values<T> | undefined {
    return this.changesIn(() => true)
  }

  /** What of it may be kept on the device. */
  private get changes(): Values<T> | undefined {
    return this.changesIn((name) => this.inputOf(name)?.type !== 'password')
  }

  private changesIn(isMeant: (name: string) => boolean): Values<T> | undefined {
    const before: Record<string, unknown> = this.untouched
    const values: Record<string, unknown> = this.values
    const isChanged = (name: string) => values[name] !== before[name]
    const chosen = this.fields.flatMap(({ together = [] }) =>
      together.some(isChanged) ? together : [],
    )
    const changes = Object.entries(values).filter(
      ([name]) => (isChanged(name) || chosen.includes(name as never)) && isMeant(name),
    )
    return changes.length ? (Object.fromEntries(changes) as Values<T>) : undefined
  }

  /** What stays for the next one is saved with this one: nobody is asked about it, and a page loaded again has it. */
  private carry(): void {
    keepWithPage(CARRIED, { ...keptWithPage<Values<T>>(CARRIED), ...this.changes })
    this.untouched = this.values
  }

  /** The radio buttons of a name are set and read like one field. */
  private inputOf = (name: string) => this.form.elements.namedItem(name) as HTMLInputElement | null

  private onChange = ({ target }: Event): void => {
    const { name, value } = target as HTMLInputElement
    const field = this.fields.find((each) => each.name === name)
    const former = field?.name && this.drawn[field.name]
    const next = field?.changed?.(value, this, former ?? '')
    this.following = Promise.allSettled([this.following, next])
    this.changed()
  }

  private changed = (): void => {
    this.draw()
    this.unsaved.keep()
  }

  private draw(): void {
    const { begun, values, fields } = this
    this.drawn = values
    const isUnseen = ({ name, input }: Field<T>) => name && !input
    const control = (required = false) => ({ begun, values, required, form: this })
    const carry = ({ name }: Field<T>) => hiddenInput(name!, control())
    const row = (field: Field<T>): TemplateResult => {
      const { name, shows = name, label, input, read, fixed, look, part, hasChoices } = field
      const isHidden = !isSeen(field, values)
      if (part) return html`<div ?hidden=${isHidden}>${part.view()}</div>`
      if (!input) return html`<p class="advice ${look ?? ''}" ?hidden=${isHidden}>${label}</p>`
      const isAsked = !isHidden && !fixed && hasChoices?.() !== false
      const required = Boolean(field.required) && isAsked
      return html`<div class="row ${(!fixed && look) || ''}" ?hidden=${isHidden}>
        <label for=${shows ?? nothing} class=${required ? 'require' : nothing}>${label}</label>
        ${
          fixed
            ? html`<output>${read?.(values, this.record)}${carry(field)}</output>`
            : input(control(required))
        }
      </div>`
    }
    const seen = fields.filter((field) => !isUnseen(field))
    render(html`${fields.filter(isUnseen).map(carry)}${cards(seen, values, row)}`, this.form)
    this.drawButtons()
  }

  private drawButtons(): void {
    const { values, record } = this
    const { actions, canSave, saveText = t('common.btnSave') } = this.options
    const button = html`<button type="button" class="btn btn-primary" id="btnSave" @click=${this.save}>
      ${saveText}
    </button>`
    drawActions(actions, { values, record }, (canSave?.(values) ?? true) ? button : nothing)
  }

  /**
   * Whether nobody else has changed the record since it was loaded. Otherwise it is shown as it is now, and the user
   * decides.
   */
  private async isCurrent(): Promise<boolean> {
    // What is typed from now on would go out unchecked.
    const known = await showProgress(openRecord(this.options, this.begin))
    if (!known) return false
    const { begun, values } = this
    const { decidedBy = [], canSave, defaults } = this.options
    // What the record says nothing of stands in the form, too.
    const now: Values<T> = { ...defaults, ...known.values }
    const changed = [...decidedBy, ...this.fields].filter(({ name }) => {
      const value = name && (now[name] ?? '')
      // What this form has sent before, without hearing of it, is no news.
      return name && ![begun[name] ?? '', values[name], this.sent[name]].includes(value as never)
    })
    const inParts = [
      ...this.parts.flatMap((part) => part.news ?? []),
      ...this.fields.flatMap((field) => field.news?.(values) ?? []),
    ]
    // Lines that are drawn from the answer have no name to compare them by.
    const hasLines = this.fields.some(({ name, input, prepare }) => input && prepare && !name)
    if (!changed.length && !inParts.length && !hasLines) return true
    this.show(known)
    const news = changed
      .filter(({ label }) => label)
      .map(({ name, label, read, inWords }) => {
        const words = inWords?.(now) ?? read?.(now, known.record)
        const value = typeof words === 'string' ? words : now[name!]
        return `${label}：${value || t('record.txtNone')}`
      })
    // Nobody has to decide about what isn't seen: it goes out as it is now.
    news.push(...inParts)
    if (!news.length) return true
    const isOver = canSave && !canSave(this.values)
    await alert([t(isOver ? 'record.msgOver' : 'record.msgChanged'), ...news])
    return false
  }

  private save = async (): Promise<void> => {
    const condition = this.parts.map((part) => part.condition).find(Boolean)
    if (condition) return alert(condition)
    // The tap that saves may also have been the one that left a field.
    const awaited = [this.following, ...this.fields.map(({ awaits }) => awaits?.())].filter(Boolean)
    if (awaited.length) await showProgress(Promise.all(awaited))
    const { options } = this
    const { load, isJson, check, more, body, list } = options
    const repeatsNew = typeof list === 'string' ? ({ lookIn: list } as const) : undefined
    const { repeats = load ? 'harmless' : repeatsNew } = options
    const { type, questions, ask, success, tellRefusal, failure, next, question, lastQuestion } =
      this.options
    const { meet, isAsSeen, afterRefusal, goOn, lastStep, progress } = this.options
    const { savedText = t('common.msgSaveSuccess') } = this.options
    const all = () => Object.assign({}, ...this.parts.map(({ fields }) => fields), more?.())
    const saved = await save({
      // Looking again can change it.
      get url() {
        return options.save
      },
      type,
      question: typeof question === 'function' ? question() : question,
      questions,
      ask,
      success,
      tellRefusal,
      meet,
      failure,
      isAsSeen,
      afterRefusal,
      progress,
      contentType: isJson ? 'application/json' : undefined,
      button: 'btnSave',
      form: this.form,
      check: async () =>
        this.parts.map(({ fault }) => fault).find(Boolean) ??
        (await check?.(this.values)) ??
        (load ? [] : this.parts.flatMap((part) => part.doubts?.() ?? [])),
      data: async () => {
        const last = typeof lastQuestion === 'function' ? lastQuestion() : lastQuestion
        const isSure = !last || (await confirm(last, { title: t('common.msgTitle') }))
        // Somebody else's change must not be undone unseen.
        if (!isSure || (load && !(await this.isCurrent()))) return undefined
        if (lastStep && !(await lastStep())) return undefined
        this.sent = this.values
        for (const part of this.parts) part.stop?.()
        if (body) return body()
        return isJson ? { ...toJSON(this.form), ...all() } : formFields(this.form, all())
      },
      repeats: typeof repeats === 'function' ? repeats(this.values) : repeats,
      keepLocked: true,
    })
    if (!saved) {
      // In a long form the first fault can be out of sight.
      this.form.querySelector('.has-error, .in-doubt')?.scrollIntoView({ block: 'center' })
      return
    }
    for (const part of this.parts) await part.clear?.()
    const text = typeof savedText === 'function' ? savedText(saved) : savedText
    const follows = await next?.(saved)
    if (follows) {
      if (follows === 'empty') this.reset()
      else this.carry()
      enableButton('btnSave')
      if (text) toast(text)
      return
    }
    this.unsaved.end()
    if (text) await alert(text)
    if (goOn) return void goOn(saved)
    if (typeof list !== 'function') return leaveTo(list)
    // Where only the user knows that it is saved, the server hasn't told what comes next.
    leaveTo(saved.data ? await list(saved) : undefined)
  }
}
