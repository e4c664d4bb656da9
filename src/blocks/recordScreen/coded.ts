// Fields that hold codes, which people see as words.
import { put } from '#blocks/form'
import { html, live, nothing, type TemplateResult } from '#kit'
import { type Answer, comma, type DictItem, dictItems, isCode, t, withDict } from '#runtime'
import { type Control, type Field, type FieldOptions, hiddenInput, type Name } from './field'

export interface Choice {
  value: string | number
  text: string
}

/**
 * The key of a dictionary, choices that are known, or how they are loaded, which may be in the record's own answer: a text tells
 * why that failed.
 */
type Choices =
  string | Choice[] | ((answer: Promise<Answer | undefined>) => Promise<Choice[] | string>)

const choicesIn = (items: DictItem[]): Choice[] =>
  items.map(({ dictValue, dictName }) => ({ value: dictValue, text: dictName }))

const dictionary = async (key: string): Promise<Choice[] | string> => {
  const items = await dictItems(key)
  return typeof items === 'string' ? items : choicesIn(items)
}

const codesIn = (joined = ''): string[] => joined.split(',').filter(Boolean)

/** A code that nobody knows is shown as it is. */
const wordsFor = (codes: string[], offered: Choice[]): string =>
  codes
    .map((code) => offered.find(({ value }) => String(value) === code)?.text ?? code)
    .join(comma())

/** A field whose choices are drawn once they are there. */
function coded<T>(
  name: Name<T>,
  label: string,
  choices: Choices,
  options: ChoiceOptions<T>,
  draw: (offered: Choice[], control: Control<T>) => TemplateResult,
  { isList = false, holdsOne = options.always || options.required } = {},
): Field<T> {
  let offered = Array.isArray(choices) ? choices : []
  const untold = () =>
    holdsOne && offered.some(({ value }) => String(value) === '0') ? '0' : undefined
  return {
    isList,
    untold,
    ...options,
    name,
    label,
    hasChoices: () => offered.length > 0,
    begins: (known = '') => known || String((options.always && offered[0]?.value) ?? ''),
    prepare: async (answer) => {
      const known = typeof choices === 'string' ? dictionary(choices) : choices
      const list = await (typeof known === 'function' ? known(answer) : known)
      if (typeof list === 'string') return list
      offered = list
      return undefined
    },
    input: (control) => draw(offered, control),
    read: (values) => {
      const codes = codesIn(values[name] ?? untold())
      // In a list nobody has prepared the field.
      return codes.length && !offered.length && typeof choices === 'string'
        ? withDict(choices, (items) => wordsFor(codes, choicesIn(items)))
        : wordsFor(codes, offered)
    },
  }
}

interface ChoiceOptions<T> extends FieldOptions<T> {
  /** One of them always holds, the first one to begin with. */
  always?: boolean
}

/** One of a list. */
export const choice = <T>(
  name: Name<T>,
  label: string,
  choices: Choices,
  options: ChoiceOptions<T> = {},
): Field<T> =>
  coded(name, label, choices, options, (offered, { values, required }) => {
    const chosen = values[name] ?? ''
    const isOffered = offered.some(({ value }) => String(value) === chosen)
    // A stored code that is offered no more must not change by itself.
    const old = chosen && !isOffered ? [{ value: chosen, text: chosen }] : []
    return html`<select id=${name} name=${name} ?require=${required}>
      ${
        // Without a choice for "none" the browser would show the first one as chosen.
        options.always && chosen
          ? nothing
          : html`<option value="">${options.hint ?? t('common.optSelect')}</option>`
      }
      ${[...old, ...offered].map(
        ({ value, text }) =>
          html`<option value=${value} .selected=${live(String(value) === chosen)}>${text}</option>`,
      )}
    </select>`
  })

/** One of a few that stand open. */
export const radio = <T>(
  name: Name<T>,
  label: string,
  choices: Choices,
  options: FieldOptions<T> = {},
): Field<T> =>
  coded(
    name,
    label,
    choices,
    options,
    (offered, { values, required }) =>
      html`<span role="radiogroup" aria-label=${label}
        >${offered.map(
          ({ value, text }) =>
            html`<label class="dict-label">
              <input
                type="radio"
                name=${name}
                value=${value}
                .checked=${live(String(value) === values[name])}
                ?require=${required}
              />${text}
            </label>`,
        )}</span
      >`,
    { holdsOne: true },
  )

/** Any of a few; their codes are joined by commas. */
export const ticks = <T>(
  name: Name<T>,
  label: string,
  choices: Choices,
  options: FieldOptions<T> = {},
): Field<T> => {
  const draw = (offered: Choice[], control: Control<T>) => {
    const codes = codesIn(control.values[name])
    const place = (code: string) => offered.findIndex(({ value }) => String(value) === code)
    const tick = ({ target }: Event) => {
      const { value, checked } = target as HTMLInputElement
      const others = codes.filter((code) => code !== value)
      const ticked = checked ? [...others, value] : others
      // As they stand there, in whatever order they were ticked.
      put(name, ticked.sort((one, other) => place(one) - place(other)).join(','))
    }
    return html`<span role="group" aria-label=${label}
      >${hiddenInput(name, control)}${offered.map(
        ({ value, text }) =>
          html`<label class="dict-label">
            <input
              type="checkbox"
              value=${value}
              .checked=${live(codes.includes(String(value)))}
              @change=${tick}
            />${text}
          </label>`,
      )}</span
    >`
  }
  return {
    ...coded(name, label, choices, options, draw, { isList: true, holdsOne: false }),
    look: 'wide',
  }
}

/** Yes or no, sent as 1 or 0. */
export const toggle = <T>(
  name: Name<T>,
  label: string,
  options: FieldOptions<T> = {},
): Field<T> => ({
  begins: (known = '0') => known,
  ...options,
  name,
  label,
  shows: `${name}Switch`,
  input: (control) =>
    html`<span
      >${hiddenInput(name, control)}<input
        type="checkbox"
        id="${name}Switch"
        class="weui-switch"
        aria-label=${label}
        .checked=${live(isCode(control.values[name], 1))}
        @change=${({ target }: Event) => put(name, (target as HTMLInputElement).checked ? '1' : '0')}
    /></span>`,
  read: (values) => (isCode(values[name], 1) ? t('common.txtYes') : t('common.txtNo')),
})
