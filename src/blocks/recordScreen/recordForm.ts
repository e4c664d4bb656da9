// A screen in which a record is made or changed.
import { areSame, type Facts } from '#blocks/decision'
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
  type Edit,
  type EditRules,
  enableButton,
  enter,
  formFields,
  type IsAsSeen,
  isJsonEmpty,
  keepWithPage,
  keptWithPage,
  leaveTo,
  mayBeStored,
  reloadPage,
  renew,
  type SaveOptions,
  type Stores,
  save,
  type Texts,
  t,
  toJSON,
  Unsaved,
  unedited,
  unmark,
  valuesOf,
  wrongUnseen,
} from '#runtime'
import { drawActions, type RecordAction } from './actions'
import {
  type Field,
  type FormPart,
  hiddenInput,
  namesOf,
  type OpenForm,
  type Values,
} from './field'
import { fitFields } from './fitting'
import { Follower } from './follower'
import {
  cards,
  fieldsOn,
  isVisible,
  latestAnswer,
  type OpenedRecord,
  openRecord,
  type RecordSource,
} from './opening'
import './recordScreen.css'

type Next = 'same' | 'empty' | undefined

export interface RecordFormOptions<T>
  extends RecordSource<T>,
    Pick<
      SaveOptions<unknown>,
      | 'type'
      | 'questions'
      | 'ask'
      | 'success'
      | 'tellRefusal'
      | 'meet'
      | 'afterRefusal'
      | 'failure'
      | 'progress'
    > {
  /** The call that stores the record. */
  save: string
  /** For a form by which somebody agrees to what it doesn't hold itself, like linen that was read. */
  isAsSeen?: IsAsSeen
  /** The counts and sums of the record to which somebody agrees who saves it: what others have changed there is told. */
  agreedTo?: (record: T) => Facts
  /** It takes the record as JSON, not as a form. */
  isJson?: boolean
  /** What holds where neither the record nor the screen's address say anything. */
  defaults?: Values<T>
  /** What is wrong besides single fields, if anything. */
  check?: (values: Values<T>) => string | undefined | Promise<string | undefined>
  /** Asked first of all. */
  question?: string | (() => string)
  /** Whom that concerns: stands below it. */
  about?: () => string | undefined
  /** Asked when all is filled in as it should be, before anything is sent. */
  lastQuestion?: string | (() => string | undefined)
  /** Comes after it: what ends the entering, like a signature. False gives the save up. */
  lastStep?: () => Promise<boolean>
  /** What is sent besides the fields of the form. */
  more?: () => object
  /** What is sent in place of them, as where one form makes several records. */
  body?: () => object
  /** Of the button that saves. */
  saveText?: string
  /** False while the form isn't complete enough to be saved, as where one step follows another. */
  canSave?: (values: Values<T>) => boolean
  /** Said when it is saved; an empty text for nothing. */
  savedText?: string | ((saved: Answer) => string)
  /** Another one can follow in the same form: as it stands, as where linen comes in batches, or emptied. */
  next?: (saved: Answer) => Next | Promise<Next>
  /**
   * Where a new record stands, which comes next. Without it the way leads back to where the user came from, as is right
   * after a change.
   */
  list?: string | ((saved: Answer) => string | undefined | Promise<string | undefined>)
  /** Leads on from here, in place of the list. */
  goOn?: (saved: Answer) => unknown
  /**
   * A `change` of the record that `load` loads, or else an `addition`. Where that is another one than is saved, it has to be
   * told.
   */
  stores?: Stores
  /** Buttons beside the one that saves, for example `deletion`. */
  actions?: RecordAction<T>[]
}

interface Draft {
  /** Only of the fields that were changed: the rest is to be as the server has it by then. */
  edit: Edit
  /** Names of the secrets that were typed. They themselves aren't kept. */
  secrets: string[]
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
  /** What all fields are drawn from. */
  edit = unedited({})
  /** Secrets that were typed before the page was loaded again: they have to be typed again. */
  private lost: string[] = []
  private readonly parts: FormPart[]
  /** What follows from the changes of fields, for example a question: it can change what is saved. */
  private following: Promise<unknown> | undefined
  private readonly followers: Follower<T>[]
  private readonly rules: EditRules
  private readonly unsaved = new Unsaved<Draft>(() => this.draft)

  constructor(private readonly options: RecordFormOptions<T>) {
    this.fields = fieldsOn(options.load ? 'edit' : 'add', options.fields)
    this.parts = this.fields.flatMap((field) => field.part ?? [])
    this.followers = this.fields.flatMap(({ follows }) =>
      follows ? new Follower(this, follows) : [],
    )
    this.form.id = 'formData'
    // Enter in a form's only field would load the page anew.
    this.form.onsubmit = (event) => event.preventDefault()
    this.rules = {
      together: this.fields.map(namesOf),
      isList: (name) =>
        this.fields.some((field) => field.isList && namesOf(field).some((each) => each === name)),
    }
    // Before the fields' own listeners, which may draw the form.
    for (const type of ['input', 'change']) this.form.addEventListener(type, this.note, true)
    this.form.addEventListener('input', () => {
      this.fit()
      this.unsaved.keep()
    })
    this.form.addEventListener('change', this.changed)
    window.addEventListener('resize', () => this.fit())
    // The way back can show this page as it was left, and the record has changed since.
    if (options.load) window.addEventListener('reloadList', this.begin)
    this.begin()
  }

  get values(): Values<T> {
    return valuesOf(this.edit) as Values<T>
  }

  set(values: Values<T>): void {
    this.edit = enter(this.edit, values, this.rules)
    unmark([...this.form.elements].filter((each) => (each as HTMLInputElement).name in values))
    this.changed()
  }

  /** Everything is as it was before anybody touched it. */
  reset(): void {
    this.edit = unedited(this.edit.stored)
    unmark(this.form.elements)
    this.changed()
  }

  /** What was entered belongs elsewhere: leads there, or back to where the user came from. */
  leaveTo(address?: string): void {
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
    const known = await openRecord(this.source, this.begin)
    if (known) this.show(known)
  }

  private get source(): RecordSource<T> {
    return { ...this.options, fields: this.fields }
  }

  /** What the form holds while nobody has touched it. */
  private storedIn({ record, values }: OpenedRecord<T>): Texts {
    const { load, defaults } = this.options
    const known: Texts = {}
    for (const { name, preset, untold } of this.fields) {
      const first = load ? !isJsonEmpty(record) && untold?.() : preset
      if (name && (first || first === 0)) known[name] = String(first)
    }
    Object.assign(known, defaults, values, keptWithPage<Texts>(CARRIED))
    for (const { name, begins } of this.fields) {
      if (name) known[name] = begins ? begins(known[name]) : (known[name] ?? '')
    }
    return known
  }

  /** As the server has it, with what was entered here. */
  private show(known: OpenedRecord<T>): void {
    const isFirst = !this.record
    const { kept } = this.unsaved
    const now = this.storedIn(known)
    this.record = known.record
    if (isFirst && kept) {
      const { edit, secrets } = kept
      this.lost = secrets
      const typed = { ...edit.typed, ...Object.fromEntries(secrets.map((name) => [name, ''])) }
      this.edit = { stored: { ...now, ...edit.stored }, typed }
    }
    this.edit = renew(this.edit, now, this.rules)
    for (const part of this.parts) part.take?.()
    render(html`${this.form}`, this.main)
    this.draw()
    if (isFirst) {
      for (const [index, part] of this.parts.entries()) {
        part.begin?.(this.changed)
        const draft = kept?.parts[index]
        if (draft !== undefined) part.restore?.(draft)
      }
    }
    this.follow()
  }

  private get draft(): Draft | undefined {
    // What can't be saved can't be lost.
    if (this.options.stores === 'nothing') return undefined
    const { typed, stored } = this.edit
    const names = Object.keys(typed)
    const parts = this.parts.map(({ draft }) => draft)
    if (!names.length && parts.every((each) => each === undefined)) return undefined
    const secrets = names.filter((name) => this.fieldOf(name)?.isSecret)
    const open = names.filter((name) => !secrets.includes(name))
    const only = (all: Texts) => Object.fromEntries(open.map((name) => [name, all[name]]))
    return { edit: { stored: only(stored), typed: only(typed) }, secrets, parts }
  }

  /** What stays for the next one is saved with this one: nobody is asked about it, and a page loaded again has it. */
  private carry(): void {
    keepWithPage(CARRIED, { ...keptWithPage<Texts>(CARRIED), ...this.draft?.edit.typed })
    this.edit = unedited(this.values)
  }

  private fieldOf = (name: string) => this.fields.find((field) => field.name === name)

  private note = ({ type, target }: Event): void => {
    const { name, value, type: kind } = target as HTMLInputElement
    const isChoice = /^(select|radio)/.test(kind)
    // What has no name is noted by whoever draws it. Of a choice both events tell.
    if (!name || (isChoice && type === 'input')) return
    const former = this.edit.typed[name] ?? this.edit.stored[name] ?? ''
    this.edit = enter(this.edit, { [name]: value }, this.rules)
    const field = this.fieldOf(name)
    if (type === 'change') this.follow()
    if (type === 'input') return void field?.typing?.(value, this, former)
    this.following = Promise.allSettled([this.following, field?.changed?.(value, this, former)])
  }

  private changed = (): void => {
    this.draw()
    this.unsaved.keep()
    this.follow()
  }

  private follow(): void {
    for (const each of this.followers) each.follow()
  }

  /** All is known that follows from the fields. */
  private async settle(): Promise<void> {
    if (!this.followers.length) return
    await showProgress(Promise.all(this.followers.map((each) => each.settle())))
  }

  private draw(): void {
    const { values, fields } = this
    const isUnseen = ({ name, input }: Field<T>) => name && !input
    const control = (required = false) => ({ values, required, form: this })
    const carry = ({ name }: Field<T>) => hiddenInput(name!, control())
    const row = (field: Field<T>): TemplateResult => {
      const { name, shows = name, label, input, read, fixed, look, part, hasChoices } = field
      const isHidden = !isVisible(field, values)
      if (part) return html`<div ?hidden=${isHidden}>${part.view()}</div>`
      if (!input) return html`<p class="advice ${look ?? ''}" ?hidden=${isHidden}>${label}</p>`
      const isAsked = !isHidden && !fixed && hasChoices?.() !== false
      const required = (field.required || this.lost.includes(name!)) && isAsked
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
    this.fit()
    this.drawButtons()
  }

  private fit = () => fitFields(this.form.querySelectorAll('.row input'))

  private drawButtons(): void {
    const { values, record } = this
    const { actions, canSave, saveText = t('common.btnSave') } = this.options
    const button = html`<button type="button" class="btn btn-primary" id="btnSave" @click=${this.save}>
      ${saveText}
    </button>`
    drawActions(actions, { values, record }, (canSave?.(values) ?? true) ? button : nothing)
  }

  /**
   * Takes up what others have changed meanwhile: what nobody has touched here would otherwise be undone by this save. False
   * where the user has agreed to something else.
   */
  private async takeUp(): Promise<boolean> {
    // After a try without an answer the same goes out again.
    if (mayBeStored(this.options.save)) return true
    const answer = await showProgress(latestAnswer(this.options))
    if (!answer) return true
    const known = await openRecord(this.source, this.begin, undefined, answer)
    // It is none for here any more, as its user has been told.
    if (!known) return false
    const { agreedTo = () => [] } = this.options
    const before = agreedTo(this.record)
    this.show(known)
    return areSame(before, agreedTo(known.record))
  }

  /** What is sent, unless the user gives it up or has to decide again. */
  private content = async (): Promise<object | string | undefined> => {
    const { lastQuestion, load, lastStep, body, isJson, more } = this.options
    const last = typeof lastQuestion === 'function' ? lastQuestion() : lastQuestion
    if (last && !(await confirm(last, { title: t('common.msgTitle') }))) return undefined
    if (load && !(await this.takeUp())) return undefined
    if (lastStep && !(await lastStep())) return undefined
    if (body) return body()
    const all = Object.assign({}, ...this.parts.map(({ fields }) => fields), more?.())
    return isJson ? { ...toJSON(this.form), ...all } : formFields(this.form, all)
  }

  private save = async (): Promise<void> => {
    // The tap that saves may also have been the one that left a field.
    if (this.following) await showProgress(this.following)
    await this.settle()
    const condition = this.parts.map((part) => part.condition).find(Boolean)
    if (condition) return alert(condition)
    // What was typed goes along when it is out of sight. Where it is wrong, nobody could put it right there.
    const wrong = wrongUnseen(this.form).map(({ name }) => [name, this.edit.stored[name] ?? ''])
    this.set(Object.fromEntries(wrong))
    const { options } = this
    const { load, isJson, check, list, next, goOn } = options
    const { savedText = t('common.msgSaveSuccess') } = options
    const saved = await save({
      stores: load && !this.parts.some(({ hasAdded }) => hasAdded) ? 'change' : 'addition',
      ...options,
      // Looking again can change it.
      get url() {
        return options.save
      },
      holds: this.parts.find(({ holds }) => holds)?.holds,
      about: options.about?.(),
      contentType: isJson ? 'application/json' : undefined,
      button: 'btnSave',
      form: this.form,
      check: async () =>
        this.parts.map(({ fault }) => fault).find(Boolean) ?? (await check?.(this.values)),
      data: this.content,
      keepLocked: true,
    })
    if (!saved) {
      // In a long form the first fault can be out of sight.
      this.form.querySelector('.has-error')?.scrollIntoView({ block: 'center' })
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
