// What went out to be stored and got no answer. Until it is known what became of it, the screen rests below a box that says
// so and goes on asking the server: whatever is done meanwhile could change what was sent, or add to it.
//
//   the save is                  the screen
//   asked about, or under way    its reader rests
//   stored, or refused           goes on
//   without an answer            rests until the server tells: it is stored, or the user is told that it isn't
//   left behind without one      asks when it is opened again, on the same device: what isn't stored is here again then,
//                                unless the user gives it up
//   left, as the server refuses  asks no more: somebody has to look in the list

import { alert, ask, openSheet, render, showProgress, stateBox } from '#kit'
import {
  type Answer,
  format,
  getComId,
  goBack,
  isDoubtful,
  keepOnDevice,
  keptOnDevice,
  mayLoseContent,
  type Repeats,
  settle,
  t,
  wait,
} from '#runtime'

/** The server answers, but doesn't say what became of it. */
export class Refused extends Error {}

/** With the time, by the clock of the device. */
export type SentAt<Sent> = Sent & { at: number }

interface Fate<Sent, Stored> {
  /** Said while nobody knows. */
  doubt: string
  /** What it is, for whoever has to decide on it and may not have sent it. */
  name(sent: Sent): string
  /** What of it is stored, or false. Nothing while nobody knows; throws `Refused` if the server doesn't tell. */
  find(sent: SentAt<Sent>): Promise<Stored | false | undefined>
  /** Has the reader rest, or go on. */
  rest(isResting: boolean): void
  /** What follows a save. */
  stored(sent: Sent, stored: Stored): unknown
  /** It isn't stored, is here again, and the user doesn't want it: the reader is done with it, and the next begins. */
  givenUp(sent: Sent): unknown
}

const ASK_EVERY = 10_000

export class LastSent<Sent extends { url: string }, Stored> {
  /** Of this screen, for whoever works for the company. */
  private readonly key = `sent ${getComId()} ${location.pathname}`
  /** Nothing once its fate is known. */
  sent = keptOnDevice<SentAt<Sent>>(this.key)
  /** Why the server doesn't tell. */
  private refusal = ''
  /** What the server gets of it. */
  private data: object = {}

  constructor(private readonly fate: Fate<Sent, Stored>) {}

  /**
   * To be called right before the save, with what the user has to agree to first: the next pieces may lie under the reader by
   * the time that they have answered. False when they don't agree.
   */
  async send(sent: Sent, data: object, agrees: () => Promise<boolean>): Promise<boolean> {
    this.fate.rest(true)
    if (!(await agrees())) return false
    this.data = data
    this.keep({ ...sent, at: Date.now() })
    return true
  }

  private keep(sent: typeof this.sent): void {
    this.sent = sent
    keepOnDevice(this.key, sent)
  }

  /** How its save finds out, once the server has refused a repeat. */
  readonly repeats: Exclude<Repeats<Stored>, 'harmless'> = {
    find: async () => {
      const stored = this.sent && (await this.find(this.sent))
      return stored ? { state: 0, data: stored } : (stored as false | undefined)
    },
    isFollowed: true,
  }

  /** To be called with what came of the save. Answers whether the user goes on with what was sent: it isn't stored. */
  async hear(saved: Answer<Stored> | undefined): Promise<boolean> {
    const { sent, fate } = this
    if (!sent) {
      fate.rest(false)
      return true
    }
    // Another try before this one may still be in doubt, but the user has been told of that.
    if (saved || !isDoubtful(sent.url, this.data)) {
      this.end()
      if (saved) await fate.stored(sent, saved.data)
      return !saved
    }
    const stored = await this.findOut(sent)
    this.end()
    if (stored !== false) {
      await this.follow(sent, stored)
      return false
    }
    // The same once more keeps its request id while its page is there: the first try may still be on its way.
    await alert(t('chips.msgNotStored'))
    return true
  }

  /**
   * For a page that is opened, or loaded again, with something `sent`: `restore` brings it back once its fate is known. What
   * isn't stored may be long ago by then, and its pieces elsewhere.
   */
  async takeUp(restore: () => void): Promise<void> {
    const sent = this.sent!
    const stored = await this.findOut(sent)
    const isGivenUp = stored === false && (await this.isGivenUp(sent))
    this.end()
    restore()
    if (stored !== false) return this.follow(sent, stored)
    if (isGivenUp) await this.fate.givenUp(sent)
  }

  /** Only who says so gives it up: the back key may be a slip. */
  private async isGivenUp(sent: SentAt<Sent>): Promise<boolean> {
    const time = format(new Date(sent.at), 'MM-dd HH:mm')
    const goesOn = await ask(t('chips.msgLeftUnstored', { time, what: this.fate.name(sent) }), [
      { text: t('chips.btnDrop'), value: false },
      { text: t('chips.btnGoOn'), value: true },
    ])
    return goesOn === false
  }

  private async follow(sent: SentAt<Sent>, stored: Stored): Promise<void> {
    settle(sent.url)
    await this.fate.stored(sent, stored)
  }

  private async find(sent: SentAt<Sent>): Promise<Stored | false | undefined> {
    this.refusal = ''
    try {
      return await this.fate.find(sent)
    } catch (error) {
      if (!(error instanceof Refused)) throw error
      this.refusal = error.message
      return undefined
    }
  }

  private async findOut(sent: SentAt<Sent>): Promise<Stored | false> {
    this.fate.rest(true)
    const stored = await showProgress(this.find(sent), t('chips.txtFindingOut'))
    return stored ?? this.goOnAsking(sent)
  }

  private async goOnAsking(sent: SentAt<Sent>): Promise<Stored | false> {
    const { fate } = this
    const leave = () => {
      mayLoseContent().then((leaves) => {
        // It may have become known meanwhile: then the user reads what.
        if (!leaves || !this.sent) return
        if (this.refusal) this.end()
        goBack()
      })
      return false
    }
    const options = { title: t('common.msgTitle'), isFirm: true, onClose: leave }
    const sheet = openSheet(stateBox('loading'), options)
    for (;;) {
      await new Promise<unknown>((again) => {
        render(
          stateBox(
            'failed',
            this.refusal ? t('chips.msgNobodyTells', { reason: this.refusal }) : fate.doubt,
            () => again(true),
          ),
          sheet.element,
        )
        window.addEventListener('online', again, { once: true })
        wait(ASK_EVERY).then(again)
      })
      render(stateBox('loading', t('chips.txtFindingOut')), sheet.element)
      const stored = await this.find(sent)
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
