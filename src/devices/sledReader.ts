// Fetches the codes that the sled holds, one request and one reply after the other, over any wire that carries text.
import type { BluetoothFault } from '#host'
import { t, wait } from '#runtime'
import { CodeList } from './codeList'
import { parseReply, SledLines, type SledReply, sledCommand } from './sledProtocol'

/** How often a request is sent before its reply is given up. */
const TRIES = 5
/** A place of the sled's list that brings a known code this often has no other. */
const KNOWN_TIMES = 3
/**
 * How long a reply may take. Once something else came, the right one is close behind, if there is one. The last count
 * may be followed by newer ones, when it was asked for several times.
 */
const PATIENCE = { first: 2000, next: 300, last: 100 }
const PAUSE = 300
/** A code without check value is taken for an answer when this many tries brought no better one. */
const UNCHECKED_AFTER = 2

export class SledReader {
  readonly list = new CodeList()
  /** How many codes the sled holds, as far as it has told. */
  total = 0
  /** The next place of the sled's list to ask for, and the codes that the places before it brought. */
  private index = 0
  private brought = new Set<string>()
  /** Tags that it has told of without being asked, since the last reading. */
  private scanned = new Set<string>()
  private readonly lines = new SledLines()
  private replies: SledReply[] = []
  private wake: (() => void) | undefined
  /** The reading under way. Each has its own, so that a stopped one ends even when the next has begun. */
  private run: object | undefined
  /** Whether the sled's answers carry check values, once that is known: those of some sleds never do. */
  private answersChecked: boolean | undefined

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
    this.scanned.clear()
    const run = {}
    this.run = run
    let told: number | undefined
    while (await this.readTotal(run)) {
      // A count has no check value: only one that comes again ends the reading.
      if (this.total === told) {
        // Somebody cleared the sled by its own key, or it was off: it holds another list now.
        if (this.total !== this.index) this.begin()
        else if (!(await this.hear(run, (reply) => this.isNews(reply), PATIENCE.last))) break
      }
      while (!this.hasAll) {
        if (!(await this.startRead(run))) return false
      }
      told = this.total
    }
    return this.run === run
  }

  /** With a code alone the sled tells of a tag that it has just read. */
  private isNews(reply: SledReply): boolean {
    if (reply.kind === 'count') return reply.total !== this.total
    return reply.kind === 'code' && !this.brought.has(reply.code.toUpperCase())
  }

  stop(): void {
    this.run = undefined
    this.wake?.()
  }

  /** Has the sled stop what it is doing. */
  sendStop(): Promise<void> {
    return this.write(sledCommand.stop)
  }

  /** How many codes the sled holds now. */
  async count(): Promise<number> {
    this.stop()
    const run = {}
    this.run = run
    const total = (await this.askTotal(run)) ?? 0
    if (this.run === run) this.run = undefined
    return total
  }

  /** Has the sled forget its list, and makes sure that it did: what it keeps would belong to the next customer. */
  async clear(): Promise<void> {
    this.stop()
    const run = {}
    this.run = run
    const held = this.total
    // A reading that begins at once has nothing to do with the old list.
    this.forget()
    // Only its confirmation may be lost, and what was read since must not be.
    const isDone = async () => {
      const total = await this.askTotal(run)
      return !total || total < held
    }
    if (!(await this.ask(run, sledCommand.clear, ({ kind }) => kind === 'cleared', isDone))) return
    this.run = undefined
    this.on.cleared()
  }

  /** Begins a new list, as after a clear or for another sled. */
  forget(): void {
    this.list.clear()
    this.scanned.clear()
    this.total = 0
    this.begin()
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
    if ('hasCheck' in reply && reply.hasCheck) this.answersChecked = true
    if (this.run) {
      this.replies.push(reply)
      this.wake?.()
    } else if (reply.kind === 'cleared') {
      this.forget()
      this.on.cleared()
    } else if (reply.kind === 'code' && !reply.hasCheck && this.answersChecked) {
      this.takeNews(reply.code.toUpperCase())
    }
  }

  /** The sled goes on reading tags though nobody fetches them. */
  private takeNews(code: string): void {
    if (this.brought.has(code) || this.scanned.has(code)) return
    this.scanned.add(code)
    this.total++
    this.on.change()
  }

  /** Answers nothing when it was stopped. */
  private async askTotal(run: object): Promise<number | undefined> {
    let total: number | undefined
    await this.ask(run, sledCommand.count, (reply) => {
      if (reply.kind === 'count') total = reply.total
      return reply.kind === 'count'
    })
    return total
  }

  /** These two answer false when the reading was stopped. */
  private async readTotal(run: object): Promise<boolean> {
    const total = await this.askTotal(run)
    if (total === undefined || this.run !== run) return false
    this.total = total
    this.on.change()
    return true
  }

  private startRead(run: object): Promise<boolean> {
    /** The tries that brought a known code. */
    const inVain = new Set<number>()
    const isCode = (reply: SledReply, tries: number) => {
      if (reply.kind !== 'code') return false
      if (!reply.hasCheck && !this.mayBeUnchecked(tries)) return false
      if (!this.keep(reply) && inVain.add(tries).size < KNOWN_TIMES) return false
      this.index++
      return true
    }
    // The sled may hold fewer codes than was understood, and keep silent about a place that it hasn't.
    const isMoot = async (tries: number) =>
      tries > 1 && (!(await this.readTotal(run)) || this.hasAll)
    return this.ask(run, sledCommand.code(this.index), isCode, isMoot)
  }

  private mayBeUnchecked(tries: number): boolean {
    if (tries >= UNCHECKED_AFTER) this.answersChecked ??= false
    return this.answersChecked === false
  }

  /** Answers whether no place of the sled's list had brought the code before. */
  private keep({ code, sequence }: { code: string; sequence: number }): boolean {
    const upper = code.toUpperCase()
    if (this.brought.has(upper)) return false
    this.brought.add(upper)
    this.list.add(upper)
    this.total = Math.max(this.total, sequence)
    this.on.change()
    return true
  }

  /**
   * Sends a request until it is answered or the reading ends: the one place for time-outs and retries. `isMoot` is
   * asked before it is sent again.
   */
  private async ask(
    run: object,
    request: string,
    fits: (reply: SledReply, tries: number) => boolean,
    isMoot?: (tries: number) => Promise<boolean>,
  ): Promise<boolean> {
    let fault: BluetoothFault = { code: 0, message: t('reader.noReply', '设备没有应答') }
    for (let tries = 0; this.run === run; tries++) {
      if (tries === TRIES) throw fault
      if (tries && (await isMoot?.(tries))) break
      try {
        // What is left are earlier answers, repeated.
        this.replies = []
        await this.write(request)
        if (await this.hear(run, (reply) => fits(reply, tries))) break
      } catch (error) {
        fault = error as BluetoothFault
        await wait(PAUSE)
      }
    }
    return this.run === run
  }

  private async hear(
    run: object,
    fits: (reply: SledReply) => boolean,
    patience = PATIENCE.first,
  ): Promise<boolean> {
    let end = Date.now() + patience
    while (this.run === run) {
      if (!this.replies.length) await this.sleep(end - Date.now())
      const reply = this.replies.shift()
      if (!reply) break
      if (fits(reply)) return true
      const isAnswer = reply.kind !== 'code' || reply.hasCheck
      if (isAnswer) end = Math.min(end, Date.now() + PATIENCE.next)
    }
    return false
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
