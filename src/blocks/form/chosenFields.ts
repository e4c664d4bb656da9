// Fields whose value is chosen and not typed. The functions ending in "Into" fill fields that stand in a screen's
// .html; the rows are for what a script draws, like the query panel of a list.
import { plainLabel } from '#blocks/record'
import { alert, html, icon, nothing, pickDate, type TemplateResult } from '#kit'
import {
  type DeptOptions,
  type DictItem,
  deptOf,
  getAllCompany,
  getAnyCompany,
  getCompany,
  getCustomer,
  getDept,
  getLabel,
  getProduct,
  getStaff,
  getStorage,
  getStorageProduct,
  getSysProduct,
  getWashingCompany,
  type PickerOptions,
  t,
  withDict,
} from '#runtime'
import { tells } from './rowFields'
import './chosenFields.css'

const findField = (id: string) => document.getElementById(id) as HTMLInputElement | null

/** What a field holds; nothing when there is no such field. */
export const fieldValue = (id: string): string => findField(id)?.value ?? ''

/** Sets a field and tells those who listen to it. */
export function put(id: string, value: string): void {
  const field = findField(id)
  if (!field) return
  field.value = value
  field.dispatchEvent(new Event('change', { bubbles: true }))
}

/** Each picker with the fields of its records that are kept: the key, and the name that people read. */
const pickers = {
  customer: { open: getCustomer, key: 'comId', name: 'comName' },
  staff: { open: getStaff, key: 'staffId', name: 'cname' },
  storage: { open: getStorage, key: 'storageId', name: 'storageName' },
  /** One of the company's own products. */
  product: { open: getProduct, key: 'refProductId', name: 'productName' },
  /** One that lies in the storage `storageId`. */
  storageProduct: { open: getStorageProduct, key: 'productId', name: 'productName' },
  /** What the platform offers for a catalogue. */
  template: { open: getSysProduct, key: 'productId', name: 'productName' },
  /** Any washing company. */
  company: { open: getAllCompany, key: 'comId', name: 'comName' },
  /** A hotel or a maker, too. */
  anyCompany: { open: getAnyCompany, key: 'comId', name: 'comName' },
  /** One that the user belongs to. */
  ownCompany: { open: getCompany, key: 'comId', name: 'comName' },
  /** One that works for the user's own company. */
  supplier: { open: getWashingCompany, key: 'comId', name: 'comName' },
}

export type PickerKind = keyof typeof pickers

// biome-ignore lint/suspicious/noExplicitAny: each picker hands over records of its own kind
type Chosen = any

/** The ids of two fields: the hidden one that is sent, and the one that shows the name. */
interface FieldPair {
  key: string
  name: string
}

/** Opens a picker. Resolves with the chosen records, and never when the user leaves without a choice. */
export function pick(kind: PickerKind, options: PickerOptions = {}): Promise<Chosen[]> {
  return new Promise((resolve) => {
    pickers[kind].open({ autoClose: !options.isMultiple, ...options }, function (result: Chosen) {
      const records: Chosen[] = [result].flat()
      if (!records.length && !options.isMultiple) return
      this.closeDlg()
      resolve(records)
    })
  })
}

/** Pickers of all companies write a number behind the name, to tell two of one name apart. */
const withoutNumber = (name: string): string => name.replace(/ *[(（]\d+[)）]$/, '')

/**
 * The same, with the choice put into two fields: several choices joined by commas. What has no key yet can't be chosen,
 * like a product that is offered to the company and isn't among its own.
 */
export async function pickInto(
  kind: PickerKind,
  fields: FieldPair,
  options?: PickerOptions,
): Promise<Chosen[]> {
  const { key, name } = pickers[kind]
  const isCompany = kind === 'company' || kind === 'anyCompany'
  const nameOf = (record: Chosen) => (isCompany ? withoutNumber(record[name]) : record[name])
  const records = await pick(kind, options)
  const unknown = records.find((record) => !record[key])
  if (unknown) {
    await alert(t('forms.msgNotOwn', { name: unknown[name] }))
    return pickInto(kind, fields, options)
  }
  put(fields.key, records.map((record) => record[key]).join(','))
  put(fields.name, records.map(nameOf).join(','))
  return records
}

/** The same for a department, which is chosen from a pop-up list: of a customer when `cusComId` is given. */
export function pickDeptInto(
  fields: FieldPair,
  params: DeptOptions['params'] = {},
  isOffered?: DeptOptions['isOffered'],
): Promise<Chosen> {
  return new Promise((resolve) => {
    getDept({ params, isOffered }, (entry) => {
      put(fields.key, String(entry.value))
      put(fields.name, entry.text)
      resolve(deptOf(entry))
    })
  })
}

interface DateLimits {
  /** A day unless told otherwise. */
  type?: 'date' | 'month' | 'datetime'
  /** Ids of other date fields. */
  notBefore?: string
  notAfter?: string
  /** The last day that can be chosen. */
  max?: string
}

/** Opens the calendar for a date field. */
export async function pickDateInto(
  id: string,
  { type, notBefore, notAfter, max = notAfter && fieldValue(notAfter) }: DateLimits = {},
): Promise<string | undefined> {
  const field = findField(id)
  const [value, min] = [fieldValue(id), notBefore ? fieldValue(notBefore) : '']
  const date = await pickDate({
    type,
    title: field ? getLabel(field) : undefined,
    // An end is looked for near its start.
    value: [value, min].sort()[1],
    min,
    max,
    clearable: !field?.required && !field?.hasAttribute('require'),
  })
  if (date !== undefined) put(id, date)
  return date
}

/** Takes a choice back; it is there while the field before it holds something. */
export const clearMark = (clear: () => unknown) =>
  html`<button
    type="button"
    class="field-clear"
    aria-label=${t('common.btnClear')}
    @click=${clear}
  >${icon('x', 18)}</button>`

const rowLabel = (name: string, text: string, isAsked = false) =>
  html`<label for=${name} class=${isAsked ? 'require' : nothing}>${plainLabel(text)}</label>`

interface ChosenRowOptions extends FieldPair {
  label: string
  /** What a tap on the field does. */
  open: () => unknown
  /** Something has to be chosen, so there is no mark that empties it. */
  isRequired?: boolean
  /** Stands as it is; a tap does nothing. */
  isFixed?: boolean
  /** The name is sent, too. */
  sendsName?: boolean
  /** Id of the whole row. */
  box?: string
  isHidden?: boolean
}

/** A row whose value is chosen: the name is seen, the key is sent. */
export function chosenRow(options: ChosenRowOptions): TemplateResult {
  const { label, key, name, open, isRequired, isFixed, sendsName, box, isHidden } = options
  const row = html`<div class="row ${isFixed ? '' : 'opens'}" id=${box ?? nothing} ?hidden=${isHidden}>
    ${rowLabel(name, label)}
    <span class="chosen-field">
      <input
        id=${name}
        name=${sendsName ? name : nothing}
        readonly
        ?data-fixed=${isFixed}
        placeholder=${t('common.optSelect')}
        @click=${() => isFixed || open()}
      />
      ${isRequired || isFixed ? nothing : clearMark(() => [name, key].map((id) => put(id, '')))}
      <input type="hidden" id=${key} name=${key} ?require=${isRequired && !isHidden} />
    </span>
  </div>`
  return tells(row, { label, fields: [{ name: key, shownIn: name, sendsName }] })
}

interface DateRowOptions {
  id: string
  label: string
  open: () => unknown
  isRequired?: boolean
  isFixed?: boolean
}

/** A row for one day. */
export const dateRow = ({ id, label, open, isRequired, isFixed }: DateRowOptions): TemplateResult =>
  tells(
    html`<div class="row ${isFixed ? '' : 'opens'}">
      ${rowLabel(id, label)}
      <input
        id=${id}
        name=${id}
        readonly
        ?require=${isRequired}
        ?data-fixed=${isFixed}
        placeholder=${t('common.optSelect')}
        @click=${() => isFixed || open()}
      />
    </div>`,
    { label, fields: [{ name: id }] },
  )

interface PickerRowOptions
  extends FieldPair,
    PickerOptions,
    Pick<ChosenRowOptions, 'label' | 'sendsName'> {
  kind: PickerKind
  /** Runs after a choice. */
  chosen?: (records: Chosen[]) => void
}

/** A row that opens a picker when tapped. */
export function pickerRow(options: PickerRowOptions): TemplateResult {
  const { kind, label, key, name, sendsName, chosen, ...picker } = options
  const open = async () => {
    const records = await pickInto(kind, { key, name }, picker)
    chosen?.(records)
  }
  return chosenRow({ label, key, name, sendsName, open })
}

export const customerRow = (options: Partial<PickerRowOptions> = {}): TemplateResult =>
  pickerRow({
    kind: 'customer',
    label: t('common.lblCusComName'),
    key: 'cusComId',
    name: 'cusComName',
    ...options,
  })

interface DateRangeOptions {
  /** Dates that stand fixed, for example because the screen's address gives them. */
  startDate?: string
  endDate?: string
  label?: string
  /** The names of the two fields, where a form has several of them. */
  names?: [start: string, end: string]
  /** The call takes both dates, or none. */
  isWhole?: boolean
  /** There is always a period: its dates can be changed, and not be cleared. */
  isRequired?: boolean
}

/** Two dates in one row. Each stays as it was chosen; the end can't be chosen before the start. */
export function dateRangeRow({
  startDate,
  endDate,
  label = t('common.lblDate'),
  names = ['startDate', 'endDate'],
  isWhole,
  isRequired,
}: DateRangeOptions = {}): TemplateResult {
  const [start, end] = names
  const isFixed = [!!startDate, !!startDate || !!endDate]
  const choose = (index: 0 | 1) =>
    index
      ? pickDateInto(end, { notBefore: start })
      : pickDateInto(start, isFixed[1] ? { notAfter: end } : {})
  const field = (id: string, index: 0 | 1, value = '') =>
    html`<input
      id=${id}
      name=${id}
      readonly
      value=${value}
      ?require=${isRequired}
      ?data-fixed=${isFixed[index]}
      placeholder=${index ? t('common.lblEndDay') : t('common.lblStartDay')}
      @click=${() => isFixed[index] || choose(index)}
    />`
  const row = html`<div class="row ${isFixed[0] ? '' : 'opens'}">
    ${rowLabel(start, label)}
    <span class="chosen-field range">
      ${field(start, 0, startDate)}<i>–</i>${field(end, 1, endDate)}
    </span>
  </div>`
  const fields = [
    { name: start, begins: startDate },
    { name: end, begins: endDate },
  ]
  return tells(row, { label, fields, isWhole })
}

interface ChoiceRowOptions {
  name: string
  label: string
  /** What is offered, or the key of the dictionary that holds it. */
  choices: { value: string | number; text: string }[] | string
  /** The text for "any of them", whose value is empty. Without it one of the choices is always taken. */
  all?: string
  value?: string | number
  isRequired?: boolean
}

export function choiceRow(options: ChoiceRowOptions): TemplateResult {
  const { name, label, choices, all, value, isRequired } = options
  const option = ({ value: code, text }: { value: string | number; text: string }) =>
    html`<option value=${code} ?selected=${String(code) === String(value)}>${text}</option>`
  const fromDict = (items: DictItem[]) =>
    items.map(({ dictValue, dictName }) => option({ value: dictValue, text: dictName }))
  const row = html`<div class="row">
    ${rowLabel(name, label, isRequired)}
    <select id=${name} name=${name} ?require=${isRequired}>
      ${all === undefined ? nothing : html`<option value="">${all}</option>`}${
        typeof choices === 'string' ? withDict(choices, fromDict) : choices.map(option)
      }
    </select>
  </div>`
  const first = all === undefined && typeof choices !== 'string' ? choices[0]?.value : ''
  return tells(row, { label, fields: [{ name, begins: value ?? first, choices }] })
}
