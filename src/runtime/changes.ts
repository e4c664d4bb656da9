// What a screen shows can be out of date when its user comes back to it. No screen has to tell those behind it: the
// device remembers when there was news last (something was sent to be stored, or the way led to another site), and each
// screen the latest news that it shows. Where there was some, it loads its records again once it comes into view:
//
//   window.addEventListener('reloadList', load)
//
// Where its user works for another company by now, or in another language, the whole page is loaded anew. What is typed
// there stays for whoever has typed it (`unsaved.ts`).
import { appRuntime } from '#host'
import { getLng } from './askTexts'
import { getLoginInfo, getWorker, pageOwner } from './loginInfo'
import { hasEntries } from './typedFields'
import { reloadPage } from './unsaved'

const NEWS = 'latestNews'
const latestNews = () => Number(localStorage.getItem(NEWS))

/** The latest that this screen shows. */
let known = latestNews()

/** Something has happened, or is about to, that this screen doesn't show yet: it loads again, too, like those behind. */
export const tellNewsElsewhere = (): void =>
  localStorage.setItem(NEWS, String(Math.max(Date.now(), latestNews() + 1)))

/** This screen has sent something, or found something out, and shows it already: only the others load again. */
export function tellNewsFromHere(): void {
  const isUpToDate = known === latestNews()
  tellNewsElsewhere()
  if (isUpToDate) known = latestNews()
}

/** Called once by every screen. */
export function watchReturn(): void {
  const language = getLng()

  const isOthers = () => getWorker() !== getWorker(pageOwner())

  function comeBack(): void {
    if (isOthers()) {
      const owner = pageOwner()
      const isAnothers = owner.staffId && String(owner.staffId) !== String(getLoginInfo().staffId)
      if (!isAnothers && hasEntries()) return
      document.documentElement.hidden = true
      return location.reload()
    }
    if (getLng() !== language) return reloadPage()
    if (known === latestNews()) return
    known = latestNews()
    document.dispatchEvent(new CustomEvent('reloadList', { bubbles: true }))
  }

  const windows = appRuntime()?.windows
  if (windows) {
    // The app tells it once, and perhaps after another page has taken the place of this one in its window.
    const watch = () =>
      windows.onReturn(() => {
        if (!document.defaultView) return
        watch()
        comeBack()
      })
    return watch()
  }
  window.addEventListener('pageshow', ({ persisted }) => persisted && comeBack())
  document.addEventListener('visibilitychange', () => document.hidden || comeBack())
  // Of windows that stand side by side none is hidden.
  window.addEventListener('focus', () => isOthers() && comeBack())
}
