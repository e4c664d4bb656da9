// Picker dialogs: a screen of its own in a frame over the calling one, which hands back what the user chose.
import {
  alert,
  html,
  icon,
  openLayer,
  pickFromList,
  render,
  type TemplateResult,
  toast,
} from '#kit'
import { getLocalPathPrefix } from './address'
import { type Answer, isOk, networkError } from './ajax'
import { formText, json2parameter } from './encoding'
import { tellOthersPage } from './endLogin'
import { askAside, type LoadOptions, load } from './load'
import { isOthersPage } from './loginInfo'
import { parseServerJson } from './serverJson'
import { inBrackets, t } from './texts'

// biome-ignore lint/suspicious/noExplicitAny: each picker hands over records of its own kind
type Result = any
type Callback = (this: ErpDialog, result: Result) => void

interface DialogOptions {
  dlgId?: string | number
  window?: Window
  title?: string
  icon?: TemplateResult
  url: string
  showBtn?: boolean
  callback?: Callback
  /** Asked before the dialog closes; only `false` keeps it open. */
  onBeforeClose?: (asked: Window | null | undefined) => unknown
  /** 1: `onBeforeClose` is given the window that opened the dialog instead of the frame's. */
  contentType?: number | string
}

declare global {
  interface Window {
    /** The dialog that a picker screen runs in. */
    _dlg?: ErpDialog
    /** The back key on a picker's page: false when nothing there is in the way of closing the dialog. */
    staysOnBack?: () => boolean
    /** Whether a save is under way on a picker's page. */
    isSaving?: () => boolean
    /** What a picker screen answers when OK is tapped in its dialog. */
    getReturnData?: (dialog: ErpDialog) => unknown
  }
}

export const dialogs = new Map<string, ErpDialog>()

/** A picker's records belong to its frame's page; what is handed over must outlive it. */
const plain = (result: unknown): unknown =>
  result === undefined ? undefined : JSON.parse(JSON.stringify(result))

const ok = () => t('common.btnOK', '确定')

export class ErpDialog {
  readonly dlgId: string | number
  readonly win?: Window
  readonly modal: HTMLElement
  readonly iframe: HTMLIFrameElement
  private done = false
  private readonly leave: () => void

  constructor(private readonly options: DialogOptions) {
    this.dlgId = options.dlgId ?? Date.now()
    this.win = options.window
    this.modal = document.createElement('div')
    this.modal.id = `dlg-${this.dlgId}`
    this.modal.className = 'picker-dialog'
    const { title = t('common.dlgInfo', '信息'), url, showBtn } = options
    render(
      html`<header class="picker-bar">
          ${options.icon}
          <h2>${title}</h2>
          <button type="button" class="picker-close" aria-label=${t('common.btnClose', '关闭')} @click=${this.giveUp}>${icon('x')}</button>
        </header>
        <i class="spinner"></i>
        <iframe data-dialog title=${title} src=${url} @load=${this.introduce}></iframe>
        ${
          showBtn
            ? html`<footer class="actions">
                <button type="button" class="btn btn-primary" @click=${this.confirm}>${ok()}</button>
              </footer>`
            : ''
        }`,
      this.modal,
    )
    this.iframe = this.modal.querySelector('iframe')!
    this.leave = openLayer(this.modal, () => {
      if (!this.iframe.contentWindow?.staysOnBack?.()) this.closeDlg()
    })
  }

  /** Whoever saves on a picker's page has to learn how it went. */
  private giveUp = (): void => {
    if (!this.iframe.contentWindow?.isSaving?.()) this.closeDlg()
  }

  /** Hands the answer over once; a picker that has nothing to hand over calls nobody. */
  callback = (result: unknown): void => {
    if (this.done || result === undefined || result === null || !this.options.callback) return
    this.done = true
    this.options.callback.call(this, plain(result))
    // A caller that left the dialog open may take another answer.
    setTimeout(() => {
      this.done = false
    }, 300)
  }

  /** Tells on the OK button how many records it would hand over. */
  showQuantity(quantity: number): void {
    const button = this.modal.querySelector('footer .btn')
    if (button) button.textContent = ok() + inBrackets(quantity || '')
  }

  getReturnData = (): unknown => this.iframe.contentWindow?.getReturnData?.(this)

  /** What it offers has changed. */
  reload(): void {
    this.iframe.contentWindow?.dispatchEvent(new Event('reloadList'))
  }

  closeDlg = (): void => {
    if (!this.modal.isConnected) return
    const { onBeforeClose, contentType } = this.options
    const asked = String(contentType) === '1' ? this.win : this.iframe.contentWindow
    if (onBeforeClose?.(asked) === false) return
    this.end()
  }

  private end(): void {
    this.leave()
    dialogs.delete(String(this.dlgId))
  }

  /** Called on every load of the frame, since a picker may lead on to another page. */
  private introduce = (): void => {
    this.modal.querySelector('.spinner')?.remove()
    const page = this.iframe.contentWindow
    if (!page) return
    // The browser's own page says that there is no signal, and answers nobody who wants to close it.
    if (!this.iframe.contentDocument) {
      this.end()
      alert(networkError())
      return
    }
    page._dlg = this
    // What nothing on its page has taken.
    page.addEventListener('keydown', (event) => {
      if (event.key === 'Escape' && !event.defaultPrevented) {
        this.iframe.dispatchEvent(new KeyboardEvent('keydown', event))
      }
    })
    const footer = this.modal.querySelector('footer')
    if (!footer) return
    // A sheet on the picker's page has an OK button of its own.
    const root = page.document.documentElement
    new MutationObserver(() => {
      footer.hidden = root.classList.contains('covered')
    }).observe(root, { attributeFilter: ['class'] })
  }

  private confirm = (): void => {
    if (this.options.callback) this.callback(this.getReturnData())
  }
}

export function showDialog(options: DialogOptions): ErpDialog {
  const open = options.dlgId === undefined ? undefined : dialogs.get(String(options.dlgId))
  if (open) return open
  const dialog = new ErpDialog(options)
  dialogs.set(String(dialog.dlgId), dialog)
  return dialog
}

export const hasDialog = (): boolean => dialogs.size > 0

/** No screen calls this today. */
export const closeAllDialog = (): void => {
  for (const dialog of [...dialogs.values()]) dialog.closeDlg()
}

/** The dialog that opened this page, when it is a picker. */
export const openerDialog = (): ErpDialog | undefined => window._dlg

export interface PickerOptions {
  params?: Record<string, unknown>
  isMultiple?: boolean
  autoClose?: boolean
}

type Opener = {
  (callback: Callback): void
  (options: PickerOptions, callback: Callback): void
}

interface Kind {
  /** The key of its text. */
  title: string
  icon?: TemplateResult
  /** Whether OK shows whatever the caller says. */
  always?: boolean
  viewOnly?: boolean
  /** Offers the user's own companies, whichever they work for. */
  isOfUser?: boolean
  /** Sent along whatever the caller says. */
  params?: Record<string, unknown>
}

/** What one company has must not get into a form that stays open for another one. */
function isForOthers(): boolean {
  const isOthers = isOthersPage()
  if (isOthers) tellOthersPage()
  return isOthers
}

function opener(screen: string, kind: Kind): Opener {
  return (first: PickerOptions | Callback, second?: Callback) => {
    if (!kind.isOfUser && isForOthers()) return
    const [options, callback] =
      typeof first === 'function' ? [undefined, first] : [first ?? {}, second]
    const query = options
      ? json2parameter({
          ...options.params,
          ...kind.params,
          isMultiple: options.isMultiple === true && !kind.viewOnly,
          autoClose: options.autoClose === true,
        })
      : ''
    showDialog({
      url: `${getLocalPathPrefix()}/html/plug-in/${screen}.html?${query}`,
      window,
      title: t(kind.title),
      icon: kind.icon ?? icon('phone'),
      showBtn: kind.always || Boolean(options?.isMultiple),
      callback:
        callback &&
        function (result) {
          // Another window can have gone over to another company while this one was open.
          if (kind.isOfUser || !isForOthers()) callback.call(this, result)
        },
    })
  }
}

const company = 'common.dlgSelectCompany'
const product = 'common.dlgSelectProduct'

export const getCompany = opener('getCompany', { title: company, isOfUser: true })
export const getAllCompany = opener('getAllCompany', {
  title: 'common.dlgSelectWashingCompany',
})
/** The same for companies of any type. */
export const getAnyCompany = opener('getAllCompany', { title: company, params: { anyType: 1 } })
export const getWashingCompany = opener('getWashingCompany', { title: company })
export const getCustomer = opener('getCustomer', {
  title: 'common.dlgSelectCustomer',
})
/** Customers whom no salesperson looks after yet. */
export const getNotBindCustomer = opener('getNotBindCustomer', {
  title: 'common.dlgSelectCustomer',
})
export const getStaff = opener('getStaff', { title: 'common.dlgSelectStaff' })
export const getProduct = opener('getProduct', { title: product })
export const getStorageProduct = opener('getStorageProduct', { title: product })
export const getSysProduct = opener('getSysProduct', { title: product })
export const getStorage = opener('getStorage', { title: 'common.dlgSelectStorage' })
export const getWorkOutOrder = opener('getWorkOutOrder', {
  title: 'common.dlgSelectOutOrder',
})
export const getGps = opener('getGps', { title: 'common.dlgSelectGps', always: true })
export const showMap = opener('showMap', {
  title: 'common.dlgShowMap',
  icon: icon('flag'),
  viewOnly: true,
})

/** A department in the pop-up list; `data` is its record, as text or as it is. */
export interface DeptEntry {
  value: string | number
  text: string
  data?: string | Record<string, unknown>
}

/** The department's own record. */
// biome-ignore lint/suspicious/noExplicitAny: its type belongs to a line of business
export const deptOf = ({ data }: DeptEntry): any =>
  typeof data === 'string' ? parseServerJson(data) : data

export interface DeptOptions {
  /** With `cusComId` that customer's departments, otherwise those of the user's own company. */
  params?: Record<string, unknown>
  /** False leaves out what can't be chosen here. */
  isOffered?: (dept: DeptEntry) => boolean
}

const deptQuery = (params: Record<string, unknown> = {}) => ({
  ...params,
  ...(params.cusComId ? { comId: params.cusComId, cusComId: '' } : {}),
  pageSize: 100,
})

/** What was answered for the customer asked for last: offering the same again needs no request. */
let remembered: { asked: string; entries: DeptEntry[] } | undefined

const deptCall = '/company/deptInfo/ajax/loadDeptInfoListForPicker'

function remember({ data }: Answer<DeptEntry[]>, params: DeptOptions['params']): void {
  if (params?.cusComId) remembered = { asked: formText(deptQuery(params)), entries: data ?? [] }
}

/** The answer's `time` is the server's clock. */
export async function loadDepts(
  params: DeptOptions['params'],
  options?: LoadOptions,
): Promise<Answer<DeptEntry[]> | undefined> {
  const answer = await load<DeptEntry[]>(deptCall, deptQuery(params), options)
  if (answer) remember(answer, params)
  return answer
}

/** The same for screens that can do without: the answer, be it a refusal; nothing without one. */
export async function askDepts(
  params: DeptOptions['params'],
): Promise<Answer<DeptEntry[]> | undefined> {
  const answer = await askAside<DeptEntry[]>(deptCall, deptQuery(params), { takesRefusals: true })
  if (answer && isOk(answer)) remember(answer, params)
  return answer
}

let deptLists = 0

export async function getDept(
  first: DeptOptions | ((entry: DeptEntry) => void),
  second?: (entry: DeptEntry) => void,
): Promise<void> {
  if (isForOthers()) return
  const [options, callback] = typeof first === 'function' ? [{}, first] : [first, second]
  const { params, isOffered = () => true } = options
  const list = ++deptLists
  let entries = remembered?.asked === formText(deptQuery(params)) ? remembered.entries : undefined
  if (!entries) {
    const answer = await loadDepts(params, { tell: toast })
    if (!answer) return
    entries = answer.data ?? []
    // Tapped again meanwhile: one list is enough.
    if (list !== deptLists) return
  }
  const chosen = await pickFromList(entries.filter(isOffered), { title: t('common.dlgSelectDept') })
  if (chosen) callback?.(chosen)
}
