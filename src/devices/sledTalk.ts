// Talks to the sled over any wire that carries text, one request and its reply after the other: the one place for
// time-outs and retries.
import type { BluetoothFault } from '#host'
import { t, wait } from '#runtime'
import type { SledReply } from './sledProtocol'

/** How often a request is sent before its reply is given up. */
const TRIES = 5
/** How long a reply may take. Once something else came, the right one is close behind, if there is one. */
const PATIENCE = { first: 2000, next: 300 }
const PAUSE = 300

/** Whoever talks has a turn of their own, so that a stopped one ends even when the next has begun. */
export type Turn = object

/** Whether a reply answers what was asked, this often in vain so far. */
export type Fits = (reply: SledReply, tries: number) => boolean

export class SledTalk {
  private turn: Turn | undefined
  private replies: SledReply[] = []
  private wake: (() => void) | undefined

  constructor(private readonly write: (text: string) => Promise<void>) {}

  begin(): Turn {
    this.end()
    this.turn = {}
    return this.turn
  }

  end(turn = this.turn): void {
    if (turn !== this.turn) return
    this.turn = undefined
    this.wake?.()
  }

  get isUnderWay(): boolean {
    return !!this.turn
  }

  isOn(turn: Turn): boolean {
    return this.turn === turn
  }

  /** Takes a reply for whoever talks. */
  take(reply: SledReply): void {
    if (!this.turn) return
    this.replies.push(reply)
    this.wake?.()
  }

  /**
   * Sends a request until it is answered or the turn ends, which it answers by false. `isMoot` is asked before it is
   * sent again.
   */
  async ask(
    turn: Turn,
    request: string,
    fits: Fits,
    isMoot?: (tries: number) => Promise<boolean>,
  ): Promise<boolean> {
    let fault: BluetoothFault = { code: 0, message: t('reader.noReply', '设备没有应答') }
    for (let tries = 0; this.isOn(turn); tries++) {
      if (tries === TRIES) throw fault
      if (tries && (await isMoot?.(tries))) break
      try {
        // What is left are earlier answers, repeated.
        this.replies = []
        await this.write(request)
        if (await this.hear(turn, (reply) => fits(reply, tries))) break
      } catch (error) {
        fault = error as BluetoothFault
        await wait(PAUSE)
      }
    }
    return this.isOn(turn)
  }

  /** Waits for a reply. */
  private async hear(turn: Turn, fits: (reply: SledReply) => boolean): Promise<boolean> {
    let end = Date.now() + PATIENCE.first
    while (this.isOn(turn)) {
      if (!this.replies.length) await this.sleep(end - Date.now())
      const reply = this.replies.shift()
      if (!reply) break
      if (fits(reply)) return true
      const isAnswer = reply.kind !== 'code' || reply.hasCheck
      if (isAnswer) end = Math.min(end, Date.now() + PATIENCE.next)
    }
    return false
  }

  /** Until the next reply, the end of the turn, or the time given. */
  private sleep(ms: number): Promise<void> {
    return new Promise((resolve) => {
      const timer = setTimeout(() => this.wake?.(), ms)
      this.wake = () => {
        clearTimeout(timer)
        this.wake = undefined
        resolve()
      }
    })
  }
}
