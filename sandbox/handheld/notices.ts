// The system's short notices: a toast, and a waiting box that holds the user up.
import { html, render } from 'lit-html'
import type { AppNotices, AppWaiting } from '#host'
import { lay } from './screen'

const TOAST = 2000

function notice(name: string): HTMLElement {
  const element = document.createElement('div')
  element.className = name
  return element
}

export const notices = {
  toast(text: string): void {
    const element = notice('system-toast')
    element.textContent = text
    setTimeout(lay(element), TOAST)
  },

  waiting(
    title: string,
    { width, height, backKey }: Parameters<AppNotices['waiting']>[1] = {},
  ): AppWaiting {
    const element = notice('system-waiting')
    const size = `min-width:${width ?? 0}px;min-height:${height ?? 0}px`
    const setTitle = (text: string) =>
      render(html`<div style=${size}><i></i><p>${text}</p></div>`, element)
    setTitle(title)
    const back = { close: () => close(), none: () => {} }
    const close = lay(element, backKey && back[backKey])
    return { setTitle, close }
  },
}

/** A page's notices: what holds the user up goes with the page that asked for it. */
export const noticesFor = (page: Window): AppNotices => ({
  toast: notices.toast,
  waiting(title, options) {
    const notice = notices.waiting(title, options)
    page.addEventListener('pagehide', notice.close)
    return notice
  },
})
