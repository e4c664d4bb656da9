// A home menu: who is signed in and where, what came in, and the entries. It opens from what the device knows
// and completes itself with the server's answer.

import { drawMenu, type EntryGroup, isShown } from '#blocks/menu'
import { appRuntime, closeEmptyBelow } from '#host'
import { alert, html, icon, nothing, render, type TemplateResult } from '#kit'
import {
  type Answer,
  ajax,
  answersFor,
  changeCompany,
  getContextPath,
  getLoginInfo,
  getWorker,
  hasDialog,
  homeScreen,
  initWindowReady,
  isCode,
  isOk,
  isWeiXin,
  type LoginInfo,
  loadInPlace,
  money,
  openUrl,
  pictureUrl,
  type Role,
  removeLoginInfo,
  setCompanyKnown,
  t,
  updateLoginInfo,
  wechatSignInUrl,
} from '#runtime'
import { serverUrl } from '#settings'
import './home.css'

export interface Figures {
  title: string
  icon: TemplateResult
  /** Whose figures they are; everybody's without them. */
  roles?: Role[]
  /** Label and value of each figure. */
  values: [label: string, value: unknown][]
  url?: string
}

export interface HomeOptions<Info> {
  /** The call that answers who the user is and what waits for them. */
  url: string
  params?: () => Record<string, unknown>
  /** Whose menu it is: everybody else is led to their own. */
  isFor: (record: LoginInfo) => boolean
  /**
   * Also once the server has told of a company of another kind. From all menus, two answers that disagree would lead to and
   * fro without end.
   */
  leadsOn?: boolean
  /** What an answer changes in the login record. */
  record: (answer: Answer) => LoginInfo
  /** What else the menu shows of it; kept on the device, so that the menu opens as it was left. */
  info: (answer: Answer) => Info
  /** Before the first answer there is no information yet. */
  figures?: (record: LoginInfo, info: Partial<Info>) => Figures[]
  groups: (record: LoginInfo, info: Partial<Info>) => EntryGroup[]
  /** Runs when the menu stands; the first load waits for it. */
  start?: () => unknown
  /** A user without a company is told so and asked to choose one, unless this says no. */
  asksForCompany?: boolean
}

/** The state in which the server answers who belongs to no company. */
const WITHOUT_COMPANY = 102

/** Each menu keeps its own. */
const KEY = `homeInfo ${location.pathname}`

function rememberedInfo<Info>(record: LoginInfo): Partial<Info> {
  try {
    const kept = JSON.parse(localStorage.getItem(KEY) || '{}')
    // Somebody else may have signed in on the same device.
    return kept.owner === getWorker(record) ? kept.info : {}
  } catch {
    return {}
  }
}

/** Opens a home menu on the screen whose `.html` names nothing but its title. */
export function openHome<Info extends object>(options: HomeOptions<Info>): void {
  const first = getLoginInfo()
  if (!options.isFor(first)) return loadInPlace(homeScreen(first), true)
  // Whichever way led here anew: one home menu is enough, and what else lies open may be of a company that was left.
  closeEmptyBelow()
  const main = document.querySelector('main')!
  const header = document.createElement('header')
  header.className = 'home-header'
  main.before(header)
  let info = rememberedInfo<Info>(first)
  let loads = 0

  const draw = () => {
    const known = getLoginInfo()
    // Whatever has been told since, the entries stay those of the kind of company that the menu was opened for.
    const record = { ...known, comType: known.comType && first.comType }
    const figures = options.figures?.(record, info) ?? []
    drawHeader(
      header,
      record,
      figures.filter((row) => isShown(record, row)),
    )
    drawMenu(main, options.groups(record, info), record)
  }

  async function load(): Promise<void> {
    const number = ++loads
    const asker = answersFor()
    const answer = await ajax({ url: options.url, data: options.params?.() })
    if (!answer || number !== loads) return
    // It would tell of the company that was left, or of who was signed in before.
    if (answersFor() !== asker) return load()
    // WeChat's sign-in has led somewhere, though not every record names its person: the next one counts from the start.
    if (isOk(answer) || isCode(answer.state, WITHOUT_COMPANY)) localStorage.removeItem('retryQty')
    if (!isOk(answer)) return refused(answer)
    if (answer.version) localStorage.setItem('version', answer.version)
    const record = updateLoginInfo(options.record(answer))
    // It needn't name the company again after one was chosen and the answer to that got lost.
    setCompanyKnown(true)
    if (options.leadsOn && !options.isFor(record)) return loadInPlace(homeScreen(record), true)
    info = options.info(answer)
    localStorage.setItem(KEY, JSON.stringify({ owner: getWorker(record), info }))
    draw()
  }

  /** The menu is loaded again after every change elsewhere, but asks once for a company. */
  let isTelling = false

  async function refused({ state, message }: Answer): Promise<void> {
    const isWithoutCompany = isCode(state, WITHOUT_COMPANY)
    if (isWithoutCompany) {
      updateLoginInfo({ roles: 'ROLE_USER', comId: '', deptId: '', comName: '', comType: '' })
      info = {}
      draw()
      if (options.asksForCompany === false || isTelling || hasDialog()) return
    }
    isTelling = true
    await alert(message ?? '')
    isTelling = false
    if (isWithoutCompany) changeCompany()
    if (isCode(state, 101) || isCode(state, 103)) {
      removeLoginInfo()
      openUrl('/html/member/login.html', true)
    }
  }

  // The user's name and company need no translation: they stand there before the texts do.
  drawHeader(header, first, [])
  initWindowReady({
    plusReady() {
      draw()
      // A screen that was opened from here has changed something: fewer things may be waiting.
      window.addEventListener('reloadList', () => {
        draw()
        load()
      })
      Promise.resolve(options.start?.()).then(load)
    },
  })
}

function drawHeader(header: HTMLElement, record: LoginInfo, figures: Figures[]): void {
  const { nickname, loginName, headimgurl, comName } = record
  render(
    html`<div class="home-top"><button type="button" class="home-user" url="/html/company/staffInfo/editSelfInfo.html">
        <i>${icon('user-round', 26)}${headimgurl ? html`<img src=${pictureUrl(headimgurl)} alt="" @error=${hide} />` : nothing}</i>
        <span><b>${nickname || loginName}</b>${nickname ? loginName : nothing}</span>
      </button>
      <button type="button" class="home-company" @click=${changeCompany}>
        ${icon('building-complex', 20)}<span>${comName || t('ucenter.btnChooseCompany', '…')}</span>
        ${icon('chevrons-up-down', 18)}
      </button></div>
      ${figures.length ? html`<div class="home-edge"><div class="card home-figures">${figures.map(drawFigures)}</div></div>` : nothing}`,
    header,
  )
}

/** What an answer tells of its user's company. What it leaves out is as it was. */
export const companyIn = (told?: LoginInfo | null): LoginInfo => {
  const { comId, comName, comType } = told ?? {}
  return { ...(comId && { comId }), ...(comName && { comName }), ...(comType && { comType }) }
}

/** Some servers have them as text, perhaps with the commas of thousands. */
export interface Income {
  todayIncome?: number | string
  monthIncome?: number | string
  avgPrice?: number | string
}

/** With its cents; a text that is no number stands as it came. */
const amount = (value: number | string): unknown =>
  Number.isNaN(Number(value)) ? value : money(value)

/** One of its figures. Servers leave out what is 0, but where they have told nothing at all it isn't known. */
export const figure = (
  income: Income | undefined | null,
  name: keyof Income,
  shown: (value: number | string) => unknown = amount,
): unknown => (income ? shown(income[name] ?? 0) : '–')

const hide = ({ target }: Event) => {
  ;(target as HTMLElement).hidden = true
}

function drawFigures({ title, icon, values, url }: Figures): TemplateResult {
  const content = html`<h2>${icon}${title}</h2>
    <p>
      ${values.map(([label, value]) => html`<span>${label} <b class="amount">${value}</b></span>`)}
    </p>`
  return url
    ? html`<button type="button" class="opens" url=${url}>${content}</button>`
    : html`<div>${content}</div>`
}

/** Only the installed app has versions: a menu elsewhere doesn't load what checks them. */
export async function checkVersion(): Promise<void> {
  if (appRuntime()) (await import('./newVersion')).checkNewVersion()
}

/** Lets WeChat name the user, and comes back to this menu. */
export function bindWechat(state = 'bindWeixin', back = location.pathname): void {
  const page = back.slice(back.indexOf('/html/'))
  location.assign(
    wechatSignInUrl(getLoginInfo().appId ?? '', serverUrl + getContextPath() + page, state),
  )
}

export const isWeixinOnAndroid = (): boolean => isWeiXin() && /android/i.test(navigator.userAgent)
