// What is typed on a screen and not saved yet. A locked phone may put the page away and load it again when it wakes:
// until the screen closes, its content stays with the window's history.
import { confirm } from '#kit'
import { getLoginStaffId, getWorker } from './loginInfo'
import { leave } from './start'
import { t } from './texts'
import { addStep } from './wayBack'

export class Unsaved<T> {
  private isLeaving = false
  private timer = 0
  /** By the time it is stored the login may have ended. */
  private readonly worker = getWorker()

  /** `read` gives what is typed, or nothing when there is nothing to lose. */
  constructor(private readonly read: () => T | undefined) {
    document.addEventListener('visibilitychange', this.store)
    window.addEventListener('pagehide', this.store)
    window.addEventListener('beforeunload', (event) => {
      // After an ended login the way leads to the sign-in and back.
      if (this.isLeaving || !getLoginStaffId() || this.read() === undefined) return
      event.preventDefault()
      event.returnValue = ''
    })
  }

  /** What was typed before the page was loaded again. */
  get kept(): T | undefined {
    const { unsaved, worker } = history.state ?? {}
    return worker === this.worker ? unsaved : undefined
  }

  /** To be called after each change. */
  keep(): void {
    clearTimeout(this.timer)
    this.timer = window.setTimeout(() => {
      this.store()
      if (this.kept) addStep()
    }, 300)
  }

  /** Saved, or given up. */
  end(): void {
    this.isLeaving = true
    this.store()
  }

  /** For a screen's `onBack`: asks before anything typed is lost. */
  onBack = (): false | undefined => {
    if (this.isLeaving || this.read() === undefined) return undefined
    confirm(t('common.msgLeaveUnsaved')).then((leaves) => {
      if (!leaves) return
      this.end()
      leave()
    })
    return false
  }

  private store = (): void => {
    clearTimeout(this.timer)
    const unsaved = this.isLeaving ? undefined : this.read()
    if (unsaved || this.kept) {
      history.replaceState({ ...history.state, unsaved, worker: this.worker }, '')
    }
  }
}
