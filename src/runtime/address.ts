// Addresses: reading the page's own, and building those that are opened.
import { appRuntime } from '#host'
import {
  appVersion as builtVersion,
  serverUrl,
  contextPath as siteFolder,
  wechatUrl,
} from '#settings'
import { isWeiXin } from './environment'
import { getLoginInfo } from './loginInfo'

type Params = Record<string, string | string[]>

function decode(text: string): string {
  try {
    return decodeURIComponent(text)
  } catch {
    return text
  }
}

/** A query as an ordered list of entries, each a name with its values. */
export class Query {
  private readonly entries: { name: string; values: string[] }[] = []
  private readonly byName = new Map<string, { name: string; values: string[] }>()

  constructor(search: string) {
    for (const piece of search.replace(/^\?/, '').split('&')) {
      if (!piece) continue
      const cut = piece.indexOf('=')
      const name = cut < 0 ? piece : piece.slice(0, cut)
      const value = cut < 0 ? '' : piece.slice(cut + 1)
      const known = this.byName.get(name)
      if (value && known) {
        known.values.push(decode(value))
      } else {
        const entry = { name, values: [decode(value)] }
        this.entries.push(entry)
        this.byName.set(name, entry)
      }
    }
  }

  private find = (key: string | number) =>
    typeof key === 'number' ? this.entries[key] : this.byName.get(key)

  param = (key: string | number): string | undefined => this.find(key)?.values[0]
  paramValues = (key: string | number): string[] | undefined => this.find(key)?.values
  hasParam = (name: string): boolean => this.byName.has(name)

  params = (): Params => {
    const map: Params = {}
    for (const [name, { values }] of this.byName)
      map[name] = values.length > 1 ? values : values[0]!
    return map
  }

  /**
   * The parameters with the first value of each: what most screens want, and hand on to the server. The mark of the
   * release isn't theirs.
   */
  texts = (): Record<string, string> => {
    const map: Record<string, string> = {}
    for (const [name, { values }] of this.byName) if (name !== '_') map[name] = values[0]!
    return map
  }
}

export const UrlParam = new Query(location.search)

export const addQuery = (address: string, query: string): string => {
  const [path = '', ...fragment] = address.split('#')
  const joined = query ? path + (path.includes('?') ? '&' : '?') + query : path
  return [joined, ...fragment].join('#')
}

/** The folder that the client's pages lie in, as the page itself was loaded. */
export function getLocalPathPrefix(): string {
  const cut = location.href.indexOf('/html/')
  return cut < 0 ? '' : location.href.slice(0, cut)
}

/** The same without the site; of a page that isn't the client's own, its first folder. */
export function getContextPath(): string {
  const path = location.pathname
  if (path.startsWith('/html')) return ''
  const cut = path.indexOf('/html/')
  return path.slice(0, Math.max(cut < 0 ? path.indexOf('/', 1) : cut, 0))
}

/** An address on the web, with everything that names the site. */
export const isHttp = (address: string): boolean => /^https?:\/\//i.test(address)

/** A path below the client's own folder: nothing that a browser could read as another site, a script or a way out. */
export const isOwnPath = (address: string): boolean =>
  !/^[a-z][a-z\d+.-]*:|^[/\\]{2}|\\|[\0-\x1f]|(^|\/)(\.|%2e){2}([/?#]|$)/i.test(address.trim())

/**
 * The one test of addresses that come from the server, a query or a user:
 * own paths, http(s) and telephone numbers pass, everything else becomes empty.
 */
export function safeUrl(address: unknown): string {
  const text = String(address ?? '').trim()
  if (/^tel:/i.test(text)) return /^tel:[\d+-]+$/i.test(text) ? text : ''
  return isHttp(text) || isOwnPath(text) ? text : ''
}

/** WeChat asks its user for what `scope` names, if it has to ask, and goes on to `back`. */
const wechatUrlFor = (scope: string, appId: string, back: string, state: string): string =>
  `${wechatUrl}/connect/oauth2/authorize?appid=${encodeURIComponent(appId)}&redirect_uri=${encodeURIComponent(back)}` +
  `&response_type=code&scope=${scope}&state=${encodeURIComponent(state)}#wechat_redirect`

/** WeChat signs the user in and comes back to `back` with the wanted screen in `state`. */
export const wechatSignInUrl = (appId: string, back: string, state: string): string =>
  wechatUrlFor('snsapi_base', appId, back, state)

/** WeChat tells the server, at `back`, its user's name and picture. */
export const wechatProfileUrl = (appId: string, back: string): string =>
  wechatUrlFor('snsapi_userinfo&connect_redirect=1', appId, back, '1')

/** The full address of a screen where the client runs now; an address that isn't safe to open gives an empty text. */
export function makeUrl(address: string, isNavMenu = false): string {
  if (!address || address === '#') return ''
  const safe = safeUrl(address)
  if (!safe || /^tel:/i.test(safe)) return safe
  if (isHttp(safe)) return wrapMenuLink(safe, isNavMenu)
  const path = safe.startsWith('/') ? safe : `/${safe}`
  const isPage = path.includes('.html')
  const below = !isPage || path.startsWith('/html/') ? path : `/html${path}`
  if (isWeiXin())
    return wrapMenuLink(isPage ? serverUrl + getContextPath() + below : safe, isNavMenu)
  if (appRuntime()) return getLocalPathPrefix() + below
  return getContextPath() + below
}

/** Menu links of users whom WeChat hasn't named yet lead through its sign-in. */
function wrapMenuLink(url: string, isNavMenu: boolean): string {
  if (!isNavMenu || !isWeiXin()) return url
  const { appId, openId } = getLoginInfo()
  return appId && !openId ? wechatSignInUrl(appId, url, '123') : url
}

/** The path of a screen that an outside text names; empty unless it is one of the client's own. */
export function ownScreen(address = ''): string {
  const url = makeUrl(address)
  if (!url.includes('.html')) return ''
  try {
    // As the browser will read it, with every way upward gone.
    const { href } = new URL(url, location.href)
    // The server has the client's pages, too: what it names there the installed app shows from its own folder.
    const sites = [getLocalPathPrefix(), serverUrl + getContextPath(), serverUrl + siteFolder]
    const site = sites.find((site) => href.startsWith(`${site}/html/`))
    return site === undefined ? '' : href.slice(site.length)
  } catch {
    return ''
  }
}

let appVersion = builtVersion

/** The release that opened screens are marked with; the server can name a newer one than the build. */
export function getVersion(): string {
  appVersion = localStorage.getItem('version') || appVersion
  return appVersion
}

/** Where WeChat's sign-in returns to. */
export const startScreen = (): string => `${serverUrl}${siteFolder}/html/index.html`
