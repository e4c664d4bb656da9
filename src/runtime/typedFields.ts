// Plain fields keep what is typed, ticked or chosen in them while their page is put away, or its login has ended.
// A screen that has more to lose than its fields gives an `Unsaved`, which then answers for them, too. Where plain fields are
// more than a word or two, `askBeforeLoss` has their user asked.
//
// Browsers put back by themselves what stood in a form, but whoever comes next would find it as well: `build/pages.ts` has
// them leave it to us.
import { attribute, type Field } from './elements'
import { isInDialog, keepWithPage, keptWithPage } from './pageHistory'
import { hasContent, keepSoon, keepsFields, Unsaved, whenTyped } from './unsaved'

const KEY = 'fields'
type Values = Record<string, string | boolean>

/** The fields that the user has changed. */
const changed = new Map<string, Field>()

/** Whether the user has entered something here that they would miss on a page loaded anew. */
export const hasEntries = (): boolean => hasContent() || changed.size > 0

/** The forms whose user is asked before they lose what they typed there. */
const guarded = new Set<HTMLFormElement>()

/** Until then a screen sets its fields itself; afterwards it does so for its user, who has chosen something. */
let isStarted = false

const isTick = (field: Field): field is HTMLInputElement => /^(checkbox|radio)$/.test(field.type)

/** What tells a field apart on its page; nothing for one that isn't kept. */
function keyOf(field: Field): string | undefined {
  const name = field.id || field.name
  const isSecret = field.autocomplete === 'one-time-code' || field.type === 'password'
  if (!name || isSecret || /^(file|select-multiple)$/.test(field.type)) return undefined
  if (!isTick(field)) return `${formOf(field)}/${name}`
  // Ticks without a form are those of a list's rows, and the list's own business.
  return field.form ? `${formOf(field)}/${name}=${field.value}` : undefined
}

/** One form can be for many records, one after the other. */
const formOf = ({ form }: Field) =>
  form ? `${attribute(form, 'id')}${attribute(form, 'data-about')}` : ''
const readField = (field: Field) => (isTick(field) ? field.checked : field.value)

/** Browsers tell of a change when the whole window is left, too. Its user comes back to type on. */
let interrupted: EventTarget | null = null

/**
 * Blanks around a text come from pasting and from the keyboard's suggestions. Nobody sees them, and they make another
 * name or number of it. A password may have them, and a text of several lines begins with them.
 */
function trim(event: Event): void {
  const field = event.target as HTMLInputElement
  if (!event.isTrusted || !/^(text|tel)$/.test(field.type)) return
  if (!document.hasFocus()) {
    interrupted = field
    return
  }
  if (event.type === 'focusout' && interrupted !== field) return
  interrupted = null
  const text = field.value.trim()
  if (text === field.value) return
  // They hear of the text as it stands now, those who follow each letter as well.
  event.stopPropagation()
  putBack(field, text)
}

/** A field with room for a number has none for the blanks around it: what it would lose later never gets in. */
function keepBlanksOut(event: InputEvent): void {
  const field = event.target as HTMLInputElement
  const { data, cancelable } = event
  if (!data || !cancelable || !/^(text|tel)$/.test(field.type)) return
  let text = field.selectionStart ? data : data.trimStart()
  // Address books group the digits of their numbers.
  if (field.type === 'tel') text = data.replace(/\s/g, '')
  if (text === data) return
  event.preventDefault()
  document.execCommand('insertText', false, text)
}

function onChange({ target, isTrusted }: Event): void {
  const field = target as Field
  if (!isStarted && !isTrusted) return
  const key = field.matches('input, select, textarea') && keyOf(field)
  if (!key) return
  changed.set(key, field)
  keepSoon()
}

function store(): void {
  if (!changed.size || keepsFields()) return
  const values: Values = { ...keptWithPage<Values>(KEY) }
  for (const [key, field] of changed) values[key] = readField(field)
  keepWithPage(KEY, values)
}

export function watchFields(): void {
  document.addEventListener('beforeinput', keepBlanksOut)
  // Before anybody takes what was typed.
  document.addEventListener('change', trim, true)
  document.addEventListener('focusout', trim, true)
  if (isInDialog()) return
  document.addEventListener('input', onChange)
  document.addEventListener('change', onChange)
  whenTyped(store)
}

/**
 * Puts back what was typed before the page was loaded again, or in a sheet for the same record that was closed, and tells those
 * who listen to the fields.
 */
export function restoreFields(root: ParentNode = document): void {
  isStarted ||= root === document
  const values = keptWithPage<Values>(KEY)
  for (const field of root.querySelectorAll<Field>('input, select, textarea')) {
    const key = keyOf(field)
    if (!key) continue
    const former = changed.get(key)
    const isClosed = former && !former.isConnected && field.form?.dataset.about
    // Whoever was faster than this goes on typing.
    if (former && !isClosed) continue
    const value = former ? readField(former) : values?.[key]
    if (value === undefined) continue
    changed.set(key, field)
    if (value !== readField(field)) putBack(field, value)
  }
}

function putBack(field: Field, value: string | boolean): void {
  // A choice can be on its way here while what was chosen is already known.
  if (field instanceof HTMLSelectElement && !isOffered(field, value)) {
    const choices = new MutationObserver(() => {
      if (!isOffered(field, value)) return
      choices.disconnect()
      putBack(field, value)
    })
    choices.observe(field, { childList: true })
    return
  }
  if (isTick(field)) field.checked = value === true
  else field.value = String(value)
  for (const type of ['input', 'change']) field.dispatchEvent(new Event(type, { bubbles: true }))
}

const isOffered = ({ options }: HTMLSelectElement, value: string | boolean) =>
  [...options].some((option) => option.value === value)

/** Whoever leaves is asked, as long as the form holds something else than it does now and that isn't saved. */
export function askBeforeLoss(form: HTMLFormElement): void {
  const read = () => JSON.stringify([...new FormData(form)])
  const before = read()
  const isTypedIn = () => [...changed.values()].some((field) => field.form === form)
  guarded.add(form)
  new Unsaved(() => (isTypedIn() && read() !== before) || undefined, {
    keepsFields: false,
  })
}

/**
 * What was typed has been saved. `by` is the form that was, or a button of it: what stands in another one whose user is
 * asked before they lose it isn't saved by that. Without it, all is.
 */
export function forgetFields(by?: HTMLElement | null): void {
  for (const [key, { form }] of changed) {
    if (!by || !form || !guarded.has(form) || form.contains(by)) changed.delete(key)
  }
  if (keptWithPage(KEY)) keepWithPage(KEY, undefined)
  store()
}
