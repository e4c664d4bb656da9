// Fields that are chosen elsewhere: from a calendar, a picker, a list that rises, or a map.
import { clearMark, type PickerKind, pickDateInto, pickDeptInto, pickInto, put } from '#blocks/form'
import { mapButton } from '#blocks/map'
import { html, live, nothing, type TemplateResult } from '#kit'
import { getGps, t } from '#runtime'
import {
  type Control,
  type Field,
  type FieldOptions,
  hiddenInput,
  type Name,
  type OpenForm,
  type Values,
} from './field'

interface Look {
  hint?: string
  /** Fields that are emptied together with it. */
  others?: string[]
  /** Takes the choice back, where that is more than to empty these. */
  clear?: () => unknown
}

/** What is seen of a choice; a tap opens what it is made with. */
const chosenInput = <T>(
  name: Name<T>,
  control: Control<T>,
  open: () => unknown,
  { hint, others = [], clear = () => [name, ...others].map((each) => put(each, '')) }: Look = {},
): TemplateResult =>
  html`<span class="chosen-field">
    <input
      id=${name}
      name=${name}
      readonly
      .value=${live(control.values[name] ?? '')}
      placeholder=${hint ?? t('common.optSelect')}
      ?require=${control.required && !others.length}
      @click=${open}
    />
    ${control.required ? nothing : clearMark(clear)}
    ${others.map((other) => hiddenInput(other as Name<T>, control))}
  </span>`

interface DateOptions<T> extends FieldOptions<T> {
  type?: 'date' | 'month' | 'datetime'
  /** Fields whose dates limit this one. */
  notBefore?: Name<T>
  notAfter?: Name<T>
}

export const date = <T>(name: Name<T>, label: string, options: DateOptions<T> = {}): Field<T> => ({
  ...options,
  name,
  label,
  look: 'opens',
  input: (control) => {
    const { type, notBefore, notAfter, hint } = options
    const open = () => pickDateInto(name, { type, notBefore, notAfter })
    return chosenInput(name, control, open, { hint })
  },
  read: (values) => values[name],
})

interface ChosenOptions<T> extends FieldOptions<T> {
  /** Lets the user choose, and fills this field and others in. */
  open: (form: OpenForm<T>) => unknown
  /** Fields that come and go with it, for example keys. */
  others?: Name<T>[]
  /** Takes that back, where it is more than to empty them. */
  clear?: () => unknown
}

/** A text that a choice brings along with more than a key. */
export const chosen = <T>(
  name: Name<T>,
  label: string,
  { open, ...options }: ChosenOptions<T>,
): Field<T> => ({
  ...options,
  name,
  label,
  look: 'opens',
  input: (control) => chosenInput(name, control, () => open(control.form), options),
  read: (values) => values[name],
})

interface PickedOptions<T> extends FieldOptions<T> {
  /** A department is chosen from a list that rises, all others on a screen of their own. */
  from: PickerKind | 'dept'
  /** The field that holds the name; this one holds the key. */
  shows: Name<T>
  /** What the choice depends on, for example the customer whose departments are offered. */
  params?: (values: Values<T>) => Record<string, unknown>
}

/** Another record. */
export function picked<T>(name: Name<T>, label: string, options: PickedOptions<T>): Field<T> {
  const { from, shows, hint } = options
  /** Some answers have the key only. 0 stands for none. */
  const keyIn = (values: Values<T>) => (Number(values[name]) === 0 ? undefined : values[name])
  const open = ({ values }: Control<T>) => {
    const params = options.params?.(values)
    const fields = { key: name, name: shows }
    return from === 'dept' ? pickDeptInto(fields, params) : pickInto(from, fields, { params })
  }
  return {
    ...options,
    name,
    label,
    look: 'opens',
    input: (control) =>
      chosenInput(shows, control, () => open(control), {
        // Not as the field's own text, which is sent as the name.
        hint: keyIn(control.values) ?? hint,
        others: [name],
      }),
    read: (values) => values[shows] || keyIn(values),
  }
}

interface AreaOptions<T> extends FieldOptions<T> {
  /** The field that holds the names of all three as one text. */
  shows: Name<T>
  province?: Name<T>
  city?: Name<T>
}

/** Few forms have a region. */
const regionPicker = () => import('#blocks/region')

/** Province, city and district; the field holds the district's code. */
export function area<T>(name: Name<T>, label: string, options: AreaOptions<T>): Field<T> {
  const { shows, province, city, hint } = options
  const codes = [province, city, name]
  const others = codes.filter((each) => each !== undefined)

  /** Older records have only the codes, or only the names. */
  const complete = async (record: Record<string, unknown>): Promise<void> => {
    if (Boolean(record[name]) === Boolean(record[shows])) return
    const { findRegions, regionName, regionTable } = await regionPicker()
    const regions = findRegions(await regionTable(), String(record[name] || record[shows]))
    if (!record[shows]) record[shows] = regionName(regions)
    else if (regions.length === codes.length) {
      for (const [level, each] of codes.entries()) if (each) record[each] = regions[level]!.value
    }
  }
  const open = async ({ values }: Control<T>) => {
    const { pickRegion, regionName } = await regionPicker()
    const regions = await pickRegion(label, values[name] || values[shows])
    if (!regions) return
    for (const [level, each] of codes.entries()) if (each) put(each, regions[level]!.value)
    put(shows, regionName(regions))
  }
  return {
    ...options,
    name,
    label,
    look: 'opens',
    others,
    // Without the table it is shown as it is.
    complete: ({ data }) => data && complete(data).catch(() => {}),
    input: (control) => chosenInput(shows, control, () => open(control), { hint, others }),
    read: (values) => values[shows],
  }
}

interface PlaceOptions<T> extends FieldOptions<T> {
  /** What the map looks for while nothing is chosen, for example name and address. */
  keyword?: (values: Values<T>) => string
}

/** Longitude and latitude. */
export function place<T>(name: Name<T>, label: string, options: PlaceOptions<T> = {}): Field<T> {
  const open = ({ values }: Control<T>) => {
    const params = { gps: values[name], keyword: options.keyword?.(values).trim() }
    getGps({ params }, function (gps) {
      put(name, String(gps))
      this.closeDlg()
    })
  }
  return {
    ...options,
    name,
    label,
    look: 'opens',
    input: (control) => chosenInput(name, control, () => open(control), { hint: options.hint }),
    read: (values) => mapButton(values[name]),
  }
}
