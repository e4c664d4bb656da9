// The check of a form before it is sent: rules stand as attributes on its fields, what breaks them is told by label.
import fixedTexts from '../locales/zh/forms.json'
import { type Field, find, type Target } from './elements'
import { t } from './texts'
import { distinct, isAmount } from './values'

/** The check also has its words when no translation could be loaded. */
const say = (key: keyof typeof fixedTexts, values: Record<string, unknown> = {}): string =>
  t(`forms.${key}`, fixedTexts[key], values)

interface FormCheck {
  /** True when nothing is wrong. */
  state: boolean
  msg: string[]
}

/**
 * Checks the fields that can be seen, and hidden inputs, which hold the addresses of pictures:
 * `require`, `min` and `max` (of the number with `dataType` "int", else of the length) and `validateType`.
 */
export function checkForm(form: Target): FormCheck {
  const fields = [...(find(form)?.querySelectorAll<Field>('input, select, textarea') ?? [])].filter(
    (field) => field.type === 'hidden' || field.getClientRects().length,
  )
  // First all marks off: fields can share the place that carries them.
  unmark(fields)
  const messages = fields.flatMap((field) => {
    const wrong = checkField(field, fields)
    if (wrong.length) markPlace(field).classList.add('has-error')
    return wrong
  })
  return { state: !messages.length, msg: distinct(messages) }
}

/** The fields that can't be seen, and break a rule. */
export const wrongUnseen = (form: HTMLFormElement): Field[] =>
  [...form.querySelectorAll<Field>('input, select, textarea')].filter(
    (field) => !field.getClientRects().length && field.value && faultsOf(field).length,
  )

/** What is wrong with a single field, whether it can be seen or not. */
export const faultsOf = (field: Field): string[] => checkField(field, [])

/** Where a field shows that something is wrong with it: radio buttons do so together, and a choice with all of its row. */
const markPlace = (field: Element) =>
  field.closest('[role=radiogroup]') ??
  (field.parentElement?.matches('.chosen-field, .photos') ? field.closest('.row') : undefined) ??
  field.parentElement ??
  field

/** What has changed isn't known to be wrong any more, whoever has filled or emptied it. */
export function unmark(fields: Iterable<Element>): void {
  for (const field of fields) markPlace(field).classList.remove('has-error')
}

function checkField(field: Field, fields: Field[]): string[] {
  const label = getLabel(field) || say('field')
  const value = enteredIn(field, fields)
  const wrong: string[] = []
  if (field.hasAttribute('require') && !value) wrong.push(say('empty', { label }))

  const isNumber = field.getAttribute('dataType') === 'int'
  const size = isNumber ? Number.parseFloat(value) : value.length
  const min = Number(field.getAttribute('min'))
  const max = Number(field.getAttribute('max'))
  if (min > 0 && size < min) wrong.push(say(isNumber ? 'below' : 'short', { label, bound: min }))
  if (max > 0 && size > max) wrong.push(say(isNumber ? 'above' : 'long', { label, bound: max }))

  const test = types[field.getAttribute('validateType')?.toLowerCase() ?? '']
  const fault = value && test?.(value, label, field)
  return fault ? [...wrong, fault] : wrong
}

/** Ticks count by being set: a box by its own, a radio button by any of its name. */
function enteredIn(field: Field, fields: Field[]): string {
  const isTicked = (one: Field) => (one as HTMLInputElement).checked
  if (field.type === 'checkbox' && !isTicked(field)) return ''
  if (field.type === 'radio' && !fields.some((one) => one.name === field.name && isTicked(one))) {
    return ''
  }
  return field.value.trim()
}

const isDecimal = (value: string) => /^\d+(\.\d+)?$/.test(value)

/** What is wrong with a value of each `validateType`, if anything. */
const types: Record<string, (value: string, label: string, field: Field) => string | false> = {
  mobile: (value, label) => !isMobile(value) && say('notMobile', { label }),
  email: (value, label) => !isEmail(value) && say('wrong', { label }),
  count: (value, label) => !/^\d+$/.test(value) && say('notCount', { label }),
  // The server's own prices can have more decimals than people may type.
  amount: (value, label, { dataset }) =>
    (!isDecimal(value) || (dataset.typed === value && !isAmount(value))) &&
    say('notAmount', { label }),
  number: (value, label) => !/^-?\d+(\.\d+)?$/.test(value) && say('notDecimal', { label }),
  decimal: (value, label) => !isDecimal(value) && say('notDecimal', { label }),
  plainname: (value, label) =>
    !/^[\p{Script=Han}a-z\d ]+$/iu.test(value) && say('notPlainName', { label }),
  businessno: (value, label) => !isBusinessNo(value) && say('wrong', { label }),
  idno: (value, label) => {
    const { status, msg } = isIdNo(value)
    return !status && say('wrongIdNo', { label, reason: msg })
  },
}

/** The words that a field is known by: its label stands before it, around it, beside it or before its parent. */
export function getLabel(field: Element): string {
  // Choices that stand open have words of their own beside them.
  const group = field.parentElement?.closest('[role=radiogroup], [role=group]')
  if (group) return getLabel(group)
  const parent = field.parentElement
  const around = field.closest('label')
  const text =
    textOf(field.previousElementSibling) ||
    (around && textAround(around, field)) ||
    [...(parent?.querySelectorAll('label') ?? [])].map((label) => label.textContent).join('') ||
    textOf(parent?.previousElementSibling) ||
    // A row begins with its label, however deep the field stands.
    field.closest('.row, .field')?.firstElementChild?.textContent ||
    ''
  return text
    .replace(/[:：\u3000]|\(\)/g, '')
    .replace('*', '')
    .trim()
}

const textOf = (element?: Element | null): string =>
  element?.matches('label') ? element.textContent! : ''

/** The words before the field; those behind it are a unit or a hint, unless there are no others. */
function textAround(label: Element, field: Element): string {
  const before = document.createRange()
  before.selectNodeContents(label)
  before.setEndBefore(field)
  return before.toString().trim() || label.textContent!
}

/** No screen calls this today. */
export const isContainsAttr = (element: Element, name: string): boolean =>
  element.hasAttribute(name)

export const isMobile = (text?: string | null): boolean => /^1[3-9]\d{9}$/.test((text ?? '').trim())

export const isEmail = (text?: string | null): boolean =>
  /^[\w+-]+(\.[\w+-]+)*@[\w-]+(\.[\w-]+)+$/.test(text ?? '')

/** The sum of digits by weight. */
const weigh = (values: number[], weights: number[]): number =>
  weights.reduce((sum, weight, index) => sum + weight * values[index]!, 0)

/** A resident identity number (GB 11643): `status` 1 when it is sound, and in words why not. */
export function isIdNo(text?: string | null): { status: 0 | 1; msg: string } {
  const parts =
    /^(?:1[1-5]|2[1-3]|3[1-7]|4[1-6]|5[0-4]|6[1-5]|71|8[12])\d{4}(19\d\d|2\d{3})(0[1-9]|1[0-2])(0[1-9]|[12]\d|3[01])\d{3}[\dX]$/i.exec(
      text ?? '',
    )
  if (!parts) return { status: 0, msg: say('idNoForm') }
  const [number, year, month, day] = parts
  const birth = new Date(Number(year), Number(month) - 1, Number(day))
  if (birth.getDate() !== Number(day) || birth > new Date()) {
    return { status: 0, msg: say('idNoBirth') }
  }
  const sum = weigh([...number].map(Number), [7, 9, 10, 5, 8, 4, 2, 1, 6, 3, 7, 9, 10, 5, 8, 4, 2])
  return '10X98765432'[sum % 11] === number[17]!.toUpperCase()
    ? { status: 1, msg: say('idNoPassed') }
    : { status: 0, msg: say('idNoCheck') }
}

/** A business registration number of 15 digits, or a unified social credit code of 18 characters. */
export function isBusinessNo(text?: string | null): boolean {
  const number = (text ?? '').toUpperCase()
  if (/^\d{15}$/.test(number)) {
    // ISO 7064 MOD 11,10
    const carry = [...number.slice(0, 14)].reduce(
      (carry, digit) => (((carry + Number(digit)) % 10 || 10) * 2) % 11,
      10,
    )
    return (carry + Number(number[14])) % 10 === 1
  }
  // GB 32100, whose characters 9 to 17 are an organisation code of GB 11714. The letters I, O, S, V and Z aren't used.
  if (!/^(1[1239]|5[1239]|9[123]|Y1)\d{6}[\dA-HJ-NP-RTUW-Y]{10}$/.test(number)) return false
  const organisation = [...number.slice(8, 16)].map((character) => Number.parseInt(character, 36))
  const characters = '0123456789ABCDEFGHJKLMNPQRTUWXY'
  const values = [...number].map((character) => characters.indexOf(character))
  return (
    '0X987654321'[weigh(organisation, [3, 7, 9, 10, 5, 8, 4, 2]) % 11] === number[16] &&
    (31 - (weigh(values, [1, 3, 9, 27, 19, 26, 16, 17, 20, 29, 25, 13, 8, 24, 10, 30, 28]) % 31)) %
      31 ===
      values[17]
  )
}
