// The bar at the bottom of the home screens, as the server names it, and the marks for unread messages.
import { alert, html, icon, render, type TemplateResult } from '#kit'
import { isOk } from './ajax'
import { isWeiXin } from './environment'
import { askAside, refusal } from './load'
import { getCookie, getLoginStaffId, getWorker, setCookie, toOwnHome } from './loginInfo'

interface MenuEntry {
  navUrl: string
  navName: string
}

const KEY = 'menus'
/** Whose they are: who leaves a company leaves its bar behind. */
const OWNER = 'menusOf'

const read = (key: string) => (isWeiXin() ? getCookie(key) : localStorage.getItem(key))
const keep = (key: string, text: string) =>
  isWeiXin() ? setCookie(key, text) : localStorage.setItem(key, text)

/** An entry that leads nowhere is none. */
const entriesOf = (menus: unknown): MenuEntry[] =>
  Array.isArray(menus) ? menus.filter((entry) => entry?.navUrl) : []

function storedMenus(): MenuEntry[] {
  if (read(OWNER) !== getWorker()) return []
  try {
    return entriesOf(JSON.parse(read(KEY) || '[]'))
  } catch {
    return []
  }
}

/** The list is asked for once and kept until the user signs out or goes over to another company. */
export async function loadButtomMenus(): Promise<void> {
  const stored = storedMenus()
  if (stored.length) return showButtomMenus(stored)
  const answer = await askAside('/navInfo/ajax/loadWapMenus', {}, { takesRefusals: true })
  // The next page asks again.
  if (!answer) return
  if (!isOk(answer)) return alert(refusal(answer))
  const menus = entriesOf(answer.data)
  keep(KEY, JSON.stringify(menus))
  keep(OWNER, getWorker())
  showButtomMenus(menus)
}

/** The server names no icons: screens that people know have one of their own. */
const icons: [screen: RegExp, icon: TemplateResult][] = [
  [/\/ucenter/, icon('house')],
  [/\/addWorkOrder/, icon('washing-machine')],
  [/\/messageInfo\//, icon('bell')],
  [/\/setting/, icon('settings')],
  [/./, icon('layout-grid')],
]

const isHere = (url: string): boolean => location.pathname.endsWith(toOwnHome(url).split('?')[0]!)

export function showButtomMenus(menus: MenuEntry[] | undefined): void {
  if (!menus) return
  fillBar(
    entriesOf(menus).map(
      ({ navUrl, navName }) =>
        html`<a class="tab-item menu-item ${isHere(navUrl) ? 'active' : ''}" url=${navUrl} target="_self">${icons.find(([screen]) => screen.test(navUrl))?.[1]}<span>${navName}</span></a>`,
    ),
  )
}

function fillBar(content: TemplateResult[]): void {
  const bar = document.querySelector<HTMLElement>('.bottom-bar')
  if (!bar) return
  const drawn = document.createDocumentFragment()
  render(content, drawn)
  bar.textContent = ''
  bar.append(drawn)
}

/** Shows how many messages wait, in all and by company. No screen calls this today. */
export async function countMessage(): Promise<void> {
  if (!getLoginStaffId()) return
  const answer = await askAside<{ com_id: string | number; cnt: number }[]>(
    '/sys/messageInfo/ajax/loadStaffMessageCount',
  )
  if (!answer) return
  const show = (className: string, count: unknown) => {
    if (!(Number(count) > 0)) return
    for (const mark of document.getElementsByClassName(
      className,
    ) as HTMLCollectionOf<HTMLElement>) {
      mark.textContent = String(count)
      mark.hidden = false
    }
  }
  show('message-count', answer.currMessageCount)
  for (const { com_id, cnt } of answer.data ?? []) show(`message-count-${com_id}`, cnt)
}
