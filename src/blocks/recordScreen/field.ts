// What the table of fields consists of, from which the screens of a record are made.
import { html, live, type TemplateResult } from '#kit'
import type { Answer, Edit, Held } from '#runtime'

type Plain = string | number | boolean

/** A field of the record; with a point, one of a record within it. What a form can't hold, like a list of records, has none. */
export type Name<T> = {
  [K in keyof T & string]-?: NonNullable<T[K]> extends Plain | readonly Plain[]
    ? K
    : NonNullable<T[K]> extends readonly unknown[]
      ? never
      : `${K}.${keyof NonNullable<T[K]> & string}`
}[keyof T & string]

/** What is known of a record as texts, the way a form holds it. */
export type Values<T> = Partial<Record<Name<T>, string>>

export interface OpenForm<T> {
  /** As the fields stand now. */
  readonly values: Values<T>
  /** The same told apart: what the server has, and what was entered here. */
  readonly edit: Edit
  /** Fills fields in for the user. */
  set(values: Values<T>): void
}

/** What the server knows of a field's value, like the departments of a customer; `follower.ts` says when it is asked. */
export interface Follows<Name, Known> {
  /** The field whose value it is about. About an empty one nothing is asked. */
  of: Name
  /** The server's answer, be it a refusal; nothing without one. */
  ask: (value: string) => Promise<Answer<Known> | undefined>
  /** Nothing is known while the answer is on its way, nor without one. */
  take: (known: Known | undefined) => void
  /** Fields that are true of this value only: another one empties them. */
  others: Name[]
  /** What then fills them in, as long as nothing is typed there. */
  fills?: () => { [name: string]: string }
}

export type Screen = 'add' | 'edit' | 'show'

export interface FieldOptions<T> {
  /** The screens that have it; all unless told otherwise. */
  on?: Screen[]
  /** Whether it is seen while the others stand so. What isn't seen is sent as it is, and needn't be filled in. */
  when?: (values: Values<T>) => boolean
  required?: boolean
  /** It is read and not changed; it is sent as it was loaded. */
  fixed?: boolean
  /** Stands in the empty field. */
  hint?: string
  /** What a new record begins with. */
  preset?: string | number
  /** Runs with each letter that is typed, for fields that follow it: later on the user may be typing there. */
  typing?: (value: string, form: OpenForm<T>, former: string) => unknown
  /** Runs when the user has chosen something, or has left what was typed; `former` is what a choice has replaced. */
  changed?: (value: string, form: OpenForm<T>, former: string) => unknown
  /** What the server has to be asked by what a field holds. */
  // biome-ignore lint/suspicious/noExplicitAny: each takes what its own call answers
  follows?: Follows<Name<T>, any>
}

/** What is filled in is drawn from. The input's id and name are the field's. */
export interface Control<T> {
  /** Whether it has to be filled in as things stand. */
  required: boolean
  /** As all fields stand now. */
  values: Values<T>
  form: OpenForm<T>
}

/** More than a field: for example linen that is read, or lines of products. It answers for itself. */
export interface FormPart {
  view(): TemplateResult | symbol
  /** It stands on the page; `changed` is to be called when something was entered, or it looks otherwise. */
  begin?(changed: () => void): void
  /** What comes before everything else that may be wrong, like an agreement that isn't accepted yet. */
  readonly condition?: string | undefined
  /** What keeps it from being saved, if anything. */
  readonly fault?: string | undefined
  /** What it got with the record takes its place beside what was entered. */
  take?(): void
  /** What is sent of it: plain values, or lists of them, under the names of form fields. */
  readonly fields?: object
  /** Something in it is new: sent twice, it would be there twice. */
  readonly hasAdded?: boolean
  /** What a page that is loaded again needs to show it as it was; nothing while there is nothing to lose. */
  readonly draft?: unknown
  // biome-ignore lint/suspicious/noExplicitAny: each part gets back what it gave
  restore?(draft: any): void
  /** What changes by itself, like linen under a reader. */
  readonly holds?: Held | undefined
  /** What it held is saved. */
  clear?(): unknown
}

/** The functions that make fields return this; one of a screen's own is an object with what it needs of it. */
export interface Field<T> extends FieldOptions<T> {
  /** What stands between the fields has none. */
  name?: Name<T>
  label: string
  /** Begins a new card, with its label as the heading. */
  isSection?: boolean
  /** The id of what is seen in its place. */
  shows?: string
  /** It stands beneath its label, or in view is a card of its own; a tap on it opens something; advice can be urgent. */
  look?: 'wide' | 'card' | 'opens' | 'urgent'
  /** What it is filled in with; a field without it is sent unseen. */
  input?: (control: Control<T>) => TemplateResult
  /** What people read of it. */
  read?: (values: Values<T>, record: T) => unknown
  /** Stands there in the place of a field. */
  part?: FormPart
  /** Of a choice: whether there is anything to choose from. Where nothing is, nothing has to be chosen. */
  hasChoices?: () => boolean
  /** What a stored record means that doesn't tell it, where it always has one: servers leave out what is 0. */
  untold?: () => string | undefined
  /** What it begins with, where that is more than what is known: some can't be empty. */
  begins?: (known?: string) => string
  /** Several, joined by commas, as are its `others`: what somebody else has added stays beside what was added here. */
  isList?: boolean
  /**
   * What is only true together with it, like a key with its name or a city with its province: who changes one has chosen
   * all, and hears of it when others have changed one.
   */
  others?: Name<T>[]
  /** No screen shows it, and nothing keeps it: after the page was loaded again it has to be typed again. */
  isSecret?: boolean
  /**
   * Gets what it offers, perhaps from the record's answer, or gives why that can't be had: the screen opens without it.
   */
  prepare?: (answer: Promise<Answer | undefined>) => Promise<string | undefined>
  /** Takes from the record's answer what is more than a plain value, or adds to it what older records lack. */
  complete?: (answer: Answer) => unknown
}

/** All that is chosen, told and stored as one. */
export const namesOf = <T>({ name, shows, others = [] }: Field<T>): Name<T>[] =>
  [name, shows as Name<T>, ...others].filter((each) => each !== undefined)

/** For `typing`: another field follows with each letter, until something else stands there. */
export const leads =
  <T>(name: Name<T>): FieldOptions<T>['typing'] =>
  (value, form, former) => {
    const { [name]: other } = form.values
    if (!other || other === former) form.set({ [name]: value } as Values<T>)
  }

/** For `typing`: another text doesn't stand for what was chosen before. Blanks around it make no other text of it. */
export const forgets =
  <T>(forget: (form: OpenForm<T>) => unknown): FieldOptions<T>['typing'] =>
  (value, form, former) =>
    value.trim() === former.trim() || forget(form)

/** Holds a value that is seen in another way. `put` changes it, and everybody hears of it. */
export const hiddenInput = <T>(name: Name<T>, { values, required }: Control<T>): TemplateResult =>
  html`<input type="hidden" id=${name} name=${name} .value=${live(values[name] ?? '')} ?require=${required} />`

/** A heading; what follows stands in a card of its own, and is there when the heading is. */
export const section = <T>(label: string, options: FieldOptions<T> = {}): Field<T> => ({
  ...options,
  label,
  isSection: true,
})

/** A line of advice between the fields. */
export const advice = <T>(label: string, options: FieldOptions<T> = {}): Field<T> => ({
  on: ['add', 'edit'],
  ...options,
  label,
})

/** The same for what people would regret not to have read. */
export const warning = <T>(label: string, options: FieldOptions<T> = {}): Field<T> => ({
  ...advice(label, options),
  look: 'urgent',
})

/** Goes along with a save and isn't seen: a key, or what the address tells. */
export const unseen = <T>(name: Name<T>, options: FieldOptions<T> = {}): Field<T> => ({
  on: ['add', 'edit'],
  ...options,
  name,
  label: '',
})

/** What is entered in another way than in fields. */
export const part = <T>(part: FormPart, options: FieldOptions<T> = {}): Field<T> => ({
  on: ['add', 'edit'],
  ...options,
  label: '',
  part,
})
