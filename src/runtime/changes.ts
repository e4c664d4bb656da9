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
//   another person works here, or nobody          is loaded anew; what was typed waits for its owner, in the app
//                                                 only until somebody else signs in, which closes its window
//
// A page that its browser doesn't keep but loads again is up to date anyway. In view a screen looks after itself, so what
// it sends is no news to it. All that a screen with records has to say is
//
//   window.addEventListener('reloadList', load)
//
// What else belongs to coming back stands where its cause is:
//
//   `endLogin.ts`                     the login had ended on this page, and somebody has signed in again
//   `loginInfo.ts`, `account.ts`      the app's windows behind are another's by now: `closeBelow` closes them
//   `business/home`                   behind a home menu stays only what is typed: `closeEmptyBelow`
//   `unsaved.ts`, `typedFields.ts`    what was typed on a page
//   `keptPlace.ts`                    how far down its user was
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
