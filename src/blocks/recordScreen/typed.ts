// Fields that are typed.
import { phoneLink } from '#blocks/record'
import { html, live, nothing } from '#kit'
import { t, toFixed } from '#runtime'
import type { Field, FieldOptions, Name } from './field'

interface TextOptions<T> extends FieldOptions<T> {
  /** Most characters. */
  max?: number
  /** `plainName`: only letters, Chinese characters, digits and blanks, as companies are registered. */
  check?: 'mobile' | 'email' | 'idNo' | 'businessNo' | 'plainName'
  /** For numbers that are taken as they are typed. */
  keyboard?: 'numeric' | 'decimal'
}

/** Bounds are values here. */
interface NumberOptions<T> extends FieldOptions<T> {
  min?: number
  max?: number
}

/**
 * What one kind of field adds to the common input. A `keyboard` marks it as a number: `dataType`
 * is set, and `max` stands as a bound without a `maxlength`.
 */
interface Typing {
  type?: 'text' | 'tel' | 'email' | 'password'
  /** Of numbers. */
  keyboard?: 'numeric' | 'decimal'
  check?: string
}

const enter = (label: string) => t('record.phEnter', { label })

/**
 * The options are spread first, so what is set here wins over them. Callers spread the result in
 * turn and replace `read` where a value is shown differently.
 */
const typed = <T>(
  name: Name<T>,
  label: string,
  options: NumberOptions<T>,
  { type = 'text', keyboard, check }: Typing,
): Field<T> => ({
  ...options,
  name,
  label,
  // With `max` 20 a plain text gets both `max` and `maxlength` 20, a count only `max`. `live`
  // compares with what stands in the input now, so a redraw also replaces what was typed since. A
  // value of 0 stays; null and undefined become blank.
  input: ({ values, required }) => {
    const { min = nothing, max = nothing, hint = enter(label) } = options
    return html`<input
      id=${name}
      name=${name}
      type=${type}
      .value=${live(values[name] ?? '')}
      inputmode=${keyboard ?? nothing}
      dataType=${keyboard ? 'int' : nothing}
      min=${min}
      max=${max}
      maxlength=${keyboard ? nothing : max}
      validateType=${check ?? nothing}
      placeholder=${hint}
      autocomplete=${type === 'password' ? 'new-password' : 'off'}
      ?require=${required}
    />`
  },
  read: (values) => values[name],
})

export function text<T>(name: Name<T>, label: string, options: TextOptions<T> = {}): Field<T> {
  const { keyboard } = options
  // A check that is given wins, a keyboard alone brings 'number', and with neither `validateType`
  // is left out.
  const check = options.check ?? (keyboard && 'number')
  if (check !== 'mobile') {
    const type = check === 'email' ? 'email' : 'text'
    return typed(name, label, options, { type, check, keyboard })
  }
  const field = typed(name, label, options, { type: 'tel', check })
  return { ...field, read: (values) => phoneLink(values[name]) }
}

/** A password for somewhere else: it is masked, and no screen shows it. */
export const secret = <T>(
  name: Name<T>,
  label: string,
  options: TextOptions<T> = {},
): Field<T> => ({
  ...typed(name, label, { on: ['add', 'edit'], ...options }, { type: 'password' }),
  // The same dots even where there is no value, so neither its length nor its absence shows.
  read: () => '•••',
  isSecret: true,
})

/** A whole number, never negative. */
export const count = <T>(name: Name<T>, label: string, options: NumberOptions<T> = {}): Field<T> =>
  typed(name, label, options, { keyboard: 'numeric', check: 'count' })

/** Money, never negative. */
export const amount = <T>(
  name: Name<T>,
  label: string,
  options: NumberOptions<T> = {},
): Field<T> => ({
  ...typed(name, label, options, { keyboard: 'decimal', check: 'amount' }),
  untold: () => (options.required ? '0' : undefined),
  // An empty string or undefined comes back as it is, without the span. The text '0' is truthy and
  // is shown as an amount; '12.5' becomes a number first and is shown with two decimals.
  read: (values) =>
    values[name] && html`<span class="amount">${toFixed(Number(values[name]), 2)}</span>`,
})

interface LinesOptions<T> extends TextOptions<T> {
  /** How many there is room for at first. */
  rows?: number
}

/** A text of several lines. */
export const lines = <T>(
  name: Name<T>,
  label: string,
  options: LinesOptions<T> = {},
): Field<T> => ({
  ...options,
  name,
  label,
  look: 'wide',
  // `.value` is set as a property, since a textarea no longer follows its content once somebody
  // has typed in it.
  input: ({ values, required }) =>
    html`<textarea
      id=${name}
      name=${name}
      rows=${options.rows ?? 3}
      max=${options.max ?? nothing}
      maxlength=${options.max ?? nothing}
      placeholder=${options.hint ?? enter(label)}
      ?require=${required}
      .value=${live(values[name] ?? '')}
    ></textarea>`,
  read: (values) => values[name],
})
