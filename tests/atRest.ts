// A test is faster than any finger. It would tap on a page whose script is still on its way, and leave while its save
// goes to the server, or while it goes back to the page before. People see that, a test has to ask.
import type { Page } from '@playwright/test'

declare global {
  interface Window {
    /** What this page has begun and has not heard of yet. */
    underWay?: number
  }
}

/** Runs first in each page and frame: lets it take taps once its script is there, and counts its requests and ways. */
export function watchWork(): void {
  const deaf = new CSSStyleSheet()
  deaf.replaceSync('html { pointer-events: none }')
  document.adoptedStyleSheets = [deaf]
  document.addEventListener('DOMContentLoaded', () => deaf.replaceSync(''))

  window.underWay = 0
  // By then the next request has gone out that an answer leads to.
  const end = () => setTimeout(() => window.underWay!--)
  const { send } = XMLHttpRequest.prototype
  XMLHttpRequest.prototype.send = function (body) {
    window.underWay!++
    this.addEventListener('loadend', end)
    send.call(this, body)
  }
  // A page that is left takes its count along.
  const { go } = history
  history.go = (steps) => {
    window.underWay!++
    // Frames of one page share its history: the step can be another one's.
    let isWaiting = true
    const over = () => {
      if (isWaiting) end()
      isWaiting = false
    }
    window.addEventListener('popstate', over, { once: true })
    setTimeout(over, 3000)
    go.call(history, steps)
  }
  history.back = () => history.go(-1)
  window.navigation?.addEventListener('navigate', ({ destination }) => {
    if (destination.sameDocument) return
    window.underWay!++
    // An address that turns out to be a file leads nowhere, and nobody tells.
    setTimeout(end, 3000)
  })
}

/** Waits until a page and all of its frames have done what they had begun. */
export async function atRest(page: Page): Promise<void> {
  await page.waitForFunction(() => {
    const isAtRest = (view: Window): boolean =>
      view.document.readyState === 'complete' &&
      !view.underWay &&
      Array.from(view.frames, (_, place) => view.frames[place]!).every(isAtRest)
    return isAtRest(window)
  })
}
