// The one waiting overlay of a page: it covers the page as long as anybody waits for something, whatever else ends
// meanwhile. It takes taps away at once and becomes visible a moment later (see look/layers.css), so that quick answers
// don't make the screen flicker.
import { texts } from './texts'

/** A dimming layer that a screen made for itself; it comes and goes with the waiting overlay. */
export const mask: { page?: { show(): void; close(): void } } = {}

/** What is waited for, with what the overlay says of it. */
const works = new Map<Promise<unknown>, string>()
let overlay: HTMLElement | undefined

/**
 * Covers the page until `work` is done, however it ends, and gives it back to be awaited. Called again with the same
 * work, it changes the text, for example to tell how far that is.
 */
export function showProgress<T>(work: Promise<T>, text = texts.progress): Promise<T> {
  if (!works.has(work)) {
    cover()
    const end = () => hideProgress(work)
    work.then(end, end)
  }
  works.set(work, text)
  draw()
  return work
}

/** For work that still goes on, but doesn't concern the user any more. */
export function hideProgress(work: Promise<unknown>): void {
  works.delete(work)
  // Often the next step follows at once.
  setTimeout(draw)
}

/** Lays the overlay over all but a question: perhaps it is the answer to it that is waited for. */
function cover(): void {
  if (!overlay) {
    overlay = document.createElement('div')
    overlay.id = 'dlgProgress'
    overlay.hidden = true
    overlay.setAttribute('role', 'alert')
    overlay.innerHTML = '<div><p></p><i></i></div>'
  }
  const question = document.querySelector('[role=alertdialog]')?.closest('.layer') ?? null
  if (overlay.isConnected && overlay.nextSibling === question) return
  document.body.insertBefore(overlay, question)
}

function draw(): void {
  const isWaiting = works.size > 0
  if (!overlay || (!isWaiting && overlay.hidden)) return
  if (isWaiting) overlay.querySelector('p')!.textContent = [...works.values()].pop()!
  if (overlay.hidden !== isWaiting) return
  overlay.hidden = !isWaiting
  if (isWaiting) mask.page?.show()
  else mask.page?.close()
}
