// Fetches the codes that the sled holds, one request and one reply after the other, over any wire that carries text.
import type { BluetoothFault } from '#host'
import { t, wait } from '#runtime'
import { CodeList } from './codeList'
import { parseReply, SledLines, type SledReply, sledCommand } from './sledProtocol'

/** How often a request is sent before its reply is given up. */
const TRIES = 5
/** A place of the sled's list that brings a known code this often has no other. */
const KNOWN_TIMES = 3
const PAUSE = 300

/** What came of a request, and how long to wait for something better before it is sent again. */
const PATIENCE = {
  silence: 2000,
  /** The reply to an earlier request came once more: the right one is on its way, if there is one. */
  known: 300,
  /** The same reply may come again, just as damaged. */
  garbled: 50,
  ready: 50,
}
type Outcome = keyof typeof PATIENCE

/** What a reply means for the request under way. */
type Judge = (reply: SledReply) => Outcome | 'answered' | 'other'

export class SledReader {
  readonly list = new CodeList()
  /** How many codes the sled holds, as far as it has told. */
  total = 0
  /** The next place of the sled's list to ask for, and the codes that the places before it brought. */
  private index = 0
  private brought = new Set<string>()
  private readonly lines = new SledLines()
  private replies: SledReply[] = []
  private wake: (() => void) | undefined
  /** The reading under way. Each has its own, so that a stopped one ends even when the next has begun. */
  private run: object | undefined
  /** A clear was sent and not confirmed: the codes that still come are from before it. */
  private clearing = false
  private sendsChecks: boolean | undefined
  private unchecked = { code: '', request: 0 }
  private requests = 0

  constructor(
    private readonly write: (text: string) => Promise<void>,
    private readonly on: { change(): void; cleared(): void },
  ) {}

  /** Whether all codes that the sled has told of are here. */
  get hasAll(): boolean {
    return this.index >= this.total
  }

  /**
   * Fetches what isn't here yet, also what the sled reads meanwhile. Answers false when the reading was stopped,
   * and rejects with the fault when a request is given up.
   */
  async read(): Promise<boolean> {
    this.stop()
    const run = {}
    this.run = run
    try {
      let isNews = false
      do {
        const expected = this.total
        await this.readTotal(run)
        // A count has no check value: one that comes as a surprise, and would end the reading, has to come again.
        if (this.total <= this.index && !(isNews && this.total === expected)) {
          await this.readTotal(run)
        }
        // Somebody cleared the sled by its own key, or it was off: it holds another list now.
        if (this.total < this.index) this.begin()
        if (this.hasAll) return this.run === run
        isNews = true
        while (this.run === run && !this.hasAll) await this.startRead(run)
      } while (this.run === run)
      return false
    } finally {
      if (this.run === run) this.run = undefined
    }
  }

  stop(): void {
    this.run = undefined
    this.replies = []
    this.wake?.()
  }

  /** Has the sled stop what it is doing. */
  sendStop(): Promise<void> {
    return this.write(sledCommand.stop)
  }

  async clear(): Promise<void> {
    this.stop()
    await this.write(sledCommand.clear)
    this.clearing = true
    this.forget()
  }

  /** Begins a new list, as after a clear or for another sled. */
  forget(): void {
    this.list.clear()
    this.total = 0
    this.begin()
    this.on.change()
  }

  private begin(): void {
    this.index = 0
    this.brought = new Set()
  }

  /** Takes what a notification brought. */
  checkReturnData(text: string): void {
    for (const line of this.lines.take(text)) {
      const reply = parseReply(line)
      if (reply) this.take(reply)
    }
  }

  private take(reply: SledReply): void {
    if (reply.kind === 'cleared') {
      // Under a new reading it can only be the confirmation coming once more.
      if (!this.clearing && this.run) return
      this.clearing = false
      this.forget()
      this.on.cleared()
    } else if (this.run && this.isSound(reply)) {
      if (reply.kind === 'count') {
        this.clearing = false
        this.total = reply.total
        this.on.change()
      }
      this.replies.push(reply)
      this.wake?.()
    }
  }

  /**
   * A sled sends check values with all its replies or with none. Once it is known to send them, a record without one
   * is no reply: the sled also tells of each tag that it reads. Until then such a record counts when two requests
   * bring it, since its check value may only have been damaged.
   */
  private isSound(reply: SledReply): boolean {
    if (reply.kind !== 'code') return true
    const { code, request } = this.unchecked
    if (reply.checked) this.sendsChecks = true
    else if (code !== reply.code) this.unchecked = { code: reply.code, request: this.requests }
    else if (request !== this.requests) this.sendsChecks ??= false
    return reply.checked === this.sendsChecks
  }

  private readTotal(run: object): Promise<unknown> {
    return this.ask(run, sledCommand.count, (reply) => {
      if (reply.kind === 'code') this.keep(reply)
      return reply.kind === 'count' ? 'answered' : 'other'
    })
  }

  private async startRead(run: object): Promise<void> {
    const outcome = await this.ask(run, sledCommand.code(this.index), (reply) => {
      if (reply.kind === 'code') return this.keep(reply) ? 'answered' : 'known'
      if (reply.kind === 'count') return this.hasAll ? 'answered' : 'other'
      return reply.kind === 'cleared' ? 'other' : reply.kind
    })
    if (outcome === 'known') this.index++
  }

  /** Answers whether no place of the sled's list had brought the code before. */
  private keep({ code, sequence }: { code: string; sequence: number }): boolean {
    const upper = code.toUpperCase()
    if (this.clearing || this.brought.has(upper)) return false
    this.brought.add(upper)
    this.index++
    this.list.add(upper)
    this.total = Math.max(this.total, sequence)
    this.on.change()
    return true
  }

  /** Sends a request until it is answered or the reading ends: the one place for time-outs and retries. */
  private async ask(
    run: object,
    request: string,
    judge: Judge,
  ): Promise<'answered' | 'known' | 'stopped'> {
    let fault: BluetoothFault = { code: 0, message: t('reader.noReply', '设备没有应答') }
    let outcome: Outcome | 'answered' = 'ready'
    let known = 0
    for (let failed = 0; failed < TRIES; ) {
      this.requests++
      try {
        // The sled may hold fewer codes than was understood, and keep silent about a place that it hasn't.
        if (outcome === 'silence' && request !== sledCommand.count) {
          await this.write(sledCommand.count)
        }
        await this.write(request)
        outcome = await this.hear(run, judge)
      } catch (error) {
        fault = error as BluetoothFault
        outcome = 'silence'
        await wait(PAUSE)
      }
      if (this.run !== run) return 'stopped'
      if (outcome === 'answered' || (outcome === 'known' && ++known === KNOWN_TIMES)) return outcome
      if (outcome === 'silence' || outcome === 'garbled') failed++
    }
    throw fault
  }

  private async hear(run: object, judge: Judge): Promise<Outcome | 'answered'> {
    let outcome: Outcome = 'silence'
    while (this.run === run) {
      if (!this.replies.length) await this.sleep(PATIENCE[outcome])
      const reply = this.replies.shift()
      if (!reply) break
      const verdict = judge(reply)
      if (verdict === 'answered') return verdict
      if (verdict !== 'other') outcome = verdict
    }
    return outcome
  }

  /** Until the next reply, the end of the reading, or the time given. */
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
