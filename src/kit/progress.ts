// The one waiting overlay of a page. It takes taps away at once and becomes visible a moment later
// (see look/layers.css), so that quick answers don't make the screen flicker.
import { texts } from './texts'

/** A dimming layer that a screen made for itself; it comes and goes with the waiting overlay. */
export const mask: { page?: { show(): void; close(): void } } = {}

export function showProgress(text?: string): void {
  let overlay = document.getElementById('dlgProgress')
  if (!overlay) {
    overlay = document.createElement('div')
    overlay.id = 'dlgProgress'
    overlay.hidden = true
    overlay.dataset.text = texts.progress
    overlay.setAttribute('role', 'alert')
    overlay.innerHTML = '<div><p></p><i></i></div>'
  }
  overlay.querySelector('p')!.textContent = text || overlay.dataset.text!
  mask.page?.show()
  if (overlay.hidden) {
    overlay.hidden = false
    document.body.append(overlay)
  }
}

export function hideProgress(): void {
  mask.page?.close()
  const overlay = document.getElementById('dlgProgress')
  if (overlay) overlay.hidden = true
}

export const isProgressShown = (): boolean =>
  document.getElementById('dlgProgress')?.hidden === false
