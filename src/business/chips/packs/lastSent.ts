// What went out to be stored and got no answer. Until it is known what became of it, the screen rests below a box that says
// so and goes on asking the server: whatever is done meanwhile could change what was sent, or add to it.
//
//   the save is                  the screen
//   under way                    its reader rests
//   stored, or refused           goes on
//   without an answer            rests until the server tells: it is stored, or the user is told that it isn't
//   left behind without one      asks when it is opened again, on the same device: a reader may still have the pieces

import { alert, openSheet, render, showProgress, stateBox } from '#kit'
import {
  type Answer,
  getComId,
  goBack,
  keepOnDevice,
  keptOnDevice,
  mayBeStored,
  mayLoseContent,
  type Repeats,
  settle,
  t,
  wait,
} from '#runtime'

interface Fate<Sent, Stored> {
  /** Said while nobody knows. */
  doubt: string
  /** What of it is stored, or false. Nothing while nobody knows. */
  find(sent: Sent): Promise<Stored | false | undefined>
  /** Has the reader rest, or go on. */
  rest(isResting: boolean): void
  /** What follows a save. */
  stored(sent: Sent, stored: Stored): unknown
}

const ASK_EVERY = 10_000

export class LastSent<Sent extends { url: string }, Stored> {
  /** Of this screen, for whoever works for the company. */
  private readonly key = `sent ${getComId()} ${location.pathname}`
  /** Nothing once its fate is known. */
  sent = keptOnDevice<Sent>(this.key)

  constructor(private readonly fate: Fate<Sent, Stored>) {}

  /** To be called right before the save. */
  send(sent: Sent): void {
    this.keep(sent)
    this.fate.rest(true)
  }

  private keep(sent: Sent | undefined): void {
    this.sent = sent
    keepOnDevice(this.key, sent)
  }

  /** How its save finds out, once the server has refused a repeat. */
  readonly repeats: Repeats<Stored> = {
    find: async () => {
      const stored = this.sent && (await this.fate.find(this.sent))
      return stored ? { state: 0, data: stored } : (stored as false | undefined)
    },
  }

  /** To be called with what came of the save. Answers whether the user goes on with what was sent: it isn't stored. */
  async hear(saved: Answer<Stored> | undefined): Promise<boolean> {
    const { sent } = this
    if (!sent) return true
    if (!saved && mayBeStored()) return this.findOut()
    this.end()
    if (saved) await this.fate.stored(sent, saved.data)
    return !saved
  }

  /** The same for a screen that is opened: `restore` brings back what was sent, once its fate is known. */
  async findOut(restore?: () => void): Promise<boolean> {
    const { fate } = this
    const sent = this.sent!
    fate.rest(true)
    const stored =
      (await showProgress(fate.find(sent), t('chips.txtFindingOut'))) ??
      (await this.goOnAsking(sent))
    this.end()
    restore?.()
    // The same once more keeps its request id: the first try may still be on its way.
    if (stored === false) {
      await alert(t('chips.msgNotStored'))
      return true
    }
    settle(sent.url)
    await fate.stored(sent, stored)
    return false
  }

  private async goOnAsking(sent: Sent): Promise<Stored | false> {
    const { fate } = this
    const leave = () => {
      mayLoseContent().then((leaves) => leaves && goBack())
      return false
    }
    const options = { title: t('common.msgTitle'), isFirm: true, onClose: leave }
    const sheet = openSheet(stateBox('loading'), options)
    for (;;) {
      await new Promise<unknown>((again) => {
        render(
          stateBox('failed', fate.doubt, () => again(true)),
          sheet.element,
        )
        window.addEventListener('online', again, { once: true })
        wait(ASK_EVERY).then(again)
      })
      render(stateBox('loading', t('chips.txtFindingOut')), sheet.element)
      const stored = await fate.find(sent)
      if (stored === undefined) continue
      sheet.close()
      return stored
    }
  }

  private end(): void {
    this.keep(undefined)
    this.fate.rest(false)
  }
}
