// What went out to be stored and got no answer. Until it is known what became of it, nothing on the page can be tapped
// without finding that out first: it could change what was sent, or add to it.

import { showProgress } from '#kit'
import { mayBeStored, type Repeats, settle, t } from '#runtime'

interface Fate<Sent, Stored> {
  /** What of it is stored, or false. Nothing while nobody knows, which the user is told with `tells`. */
  find(sent: Sent, tells: boolean): Promise<Stored | false | undefined>
  /** Runs as soon as it is known, before anything follows from it. */
  known?(): void
  /** It is stored: what follows a save. */
  stored(sent: Sent, stored: Stored): unknown
}

export class LastSent<Sent extends { url: string }, Stored> {
  /** For the draft of a screen, since a phone that is locked may put the page away before any answer comes. */
  sent: Sent | undefined

  constructor(private readonly fate: Fate<Sent, Stored>) {
    document.addEventListener('click', this.askFirst, true)
  }

  /** The screen itself, not what lies over it or leads away from it. */
  private readonly askFirst = async (tap: MouseEvent): Promise<void> => {
    const target = tap.target as Element
    if (!this.sent || !target.closest('main, main ~ .actions')) return
    tap.stopPropagation()
    tap.preventDefault()
    if (await this.isSettled()) {
      target.dispatchEvent(new MouseEvent('click', { bubbles: true, cancelable: true }))
    }
  }

  /** How its save finds out, once the server has refused a repeat. */
  readonly repeats: Repeats<Stored> = {
    find: async () => {
      const stored = this.sent && (await this.fate.find(this.sent, false))
      return stored ? { state: 0, data: stored } : (stored as false | undefined)
    },
  }

  /** After a save without success: whether the user may go on. */
  afterFailure(): Promise<boolean> {
    if (!mayBeStored()) this.sent = undefined
    return this.isSettled()
  }

  /** Whether the user may go on. Not while nobody knows, nor when it is stored: what follows a save has followed then. */
  async isSettled(): Promise<boolean> {
    const { sent, fate } = this
    if (!sent) return true
    const stored = await showProgress(fate.find(sent, true), t('chips.txtFindingOut'))
    if (stored === undefined || this.sent !== sent) return false
    this.sent = undefined
    fate.known?.()
    // The same once more keeps its request id: the first try may still be on its way.
    if (!stored) return true
    settle(sent.url)
    await fate.stored(sent, stored)
    return false
  }
}
