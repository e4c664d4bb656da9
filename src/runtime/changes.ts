// What a screen shows can be out of date when its user comes back to it. No screen has to tell those behind it: the
// device remembers when there was news last, and each screen the latest news that it shows.
//
// There is news whenever something is sent to be stored, and when it is stored, refused or lost; and on each way to
// another site, where our records change without our hearing of it. What follows once a screen comes into view again,
// from under another window, by the way back or from another tab:
//
//   meanwhile                                     the screen
//   nothing has happened                          stays as it was left
//   there was news                                loads its records again: it hears `reloadList`
//   another language was chosen                   is loaded anew, with what was typed
//   the same person works for another company     is loaded anew; if something is typed there, it stays as it was left
//   another person works here, or nobody          is loaded anew; what was typed waits for its owner
//
// A page that its browser doesn't keep but loads again is up to date anyway. In view a screen looks after itself, so what
// it sends is no news to it. All that a screen with records has to say is
//
//   window.addEventListener('reloadList', load)
import { appRuntime } from '#host'
import { getLng } from './askTexts'
import { getLoginInfo, getWorker, pageOwner } from './loginInfo'
import { hasTyped } from './typedFields'
import { comeToFront, hasContent, reloadPage } from './wayBack'

const NEWS = 'latestNews'
const latestNews = () => Number(localStorage.getItem(NEWS))

/** The latest that this screen shows. */
let known = latestNews()

/** For news of which nothing sent from here tells: somebody else was faster, or the server notes what a user reads. */
export const tellChange = (): void =>
  localStorage.setItem(NEWS, String(Math.max(Date.now(), latestNews() + 1)))

/** For what is sent from this screen, or what it has found out and shows already. */
export function tellSending(): void {
  const isUpToDate = known === latestNews()
  tellChange()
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
      if (!isAnothers && (hasContent() || hasTyped())) return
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
        comeToFront()
        comeBack()
      })
    return watch()
  }
  window.addEventListener('pageshow', ({ persisted }) => persisted && comeBack())
  document.addEventListener('visibilitychange', () => document.hidden || comeBack())
  // Of windows that stand side by side none is hidden.
  window.addEventListener('focus', () => isOthers() && comeBack())
}
