// What has a `url` leads on, whatever element it is: by a tap, with the keyboard, and for screen readers.
import { appRuntime } from '#host'
import { addQuery, safeUrl } from './address'
import { attribute } from './elements'
import { toOwnHome } from './loginInfo'
import { hashCode } from './values'
import { openWindow } from './windows'

/** Also for what is drawn later. */
export function watchLinks(): void {
  document.addEventListener('click', follow)
  document.addEventListener('keydown', (event) => {
    const target = event.target as HTMLElement
    if (event.key === 'Enter' && target.matches('[url][role=link]')) target.click()
  })
  presentLinks()
  new MutationObserver(presentLinks).observe(document.body, {
    attributeFilter: ['url'],
    childList: true,
    subtree: true,
  })
}

/** Buttons are reached and pressed by themselves. */
function presentLinks(): void {
  for (const link of document.querySelectorAll<HTMLElement>('[url]:not(button):not([role])')) {
    link.setAttribute('role', 'link')
    link.tabIndex = 0
  }
  // A row can be drawn again for a record that leads nowhere.
  for (const former of document.querySelectorAll('[role=link]:not([url])')) {
    former.removeAttribute('role')
    former.removeAttribute('tabindex')
  }
}

function follow(event: MouseEvent): void {
  const target = event.target as Element
  const link = target.closest('[url]')
  // A telephone number or a tick box within a row is not the row.
  if (link !== target.closest('[url], a, button, label, input, select')) return
  const url = link && attribute(link, 'url')
  if (!link || !url || (link as HTMLButtonElement).disabled) return
  event.preventDefault()
  if (link.classList.contains('nav-item')) return openAsItIs(url)
  openWindow(toOwnHome(url), link.getAttribute('target'), link.classList.contains('menu-item'))
}

/** Addresses of navigation items are complete: no company, version or redirect is added. */
function openAsItIs(url: string): void {
  const address = safeUrl(url)
  if (!address) return
  const windows = appRuntime()?.windows
  if (windows) windows.open(String(hashCode(address)), address)
  else location.assign(address)
}

/** Links marked `href-item` carry on the company that this screen concerns. */
export function addCompanyToLinks(comId: string | number): void {
  for (const link of document.querySelectorAll('.href-item[url]')) {
    const url = attribute(link, 'url')
    const id = encodeURIComponent(comId)
    if (/[?&](cusC|c)omId=$/.test(url)) link.setAttribute('url', url + id)
    else if (!/[?&](cusC|c)omId=/.test(url)) link.setAttribute('url', addQuery(url, `comId=${id}`))
  }
}
