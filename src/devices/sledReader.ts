// Fetches the codes that the sled holds, one request and one reply after the other, over any wire that carries text.
import type { BluetoothFault } from '#host'
import { t, wait } from '#runtime'
import { CodeList } from './codeList'
import type { SledMark } from './sledMarks'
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
  private held = 0
  /** How many of them are done with. They stand at the beginning of its list. */
  private done = 0
  /** The next place of the sled's list to ask for, and the codes that the places before it brought. */
  private index = 0
  private brought = new Set<string>()
  private last = ''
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
    done?: SledMark,
  ) {
    this.begin(done)
  }

  /** How many codes the sled has told of, without those that are done with. */
  get total(): number {
    return Math.max(0, this.held - this.done)
  }

  /** Whether all of them are here. */
  get hasAll(): boolean {
    return this.index >= this.held
  }

  /** How far its list has been fetched. */
  get mark(): SledMark {
    return { count: this.index, last: this.last }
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
    // Somebody may have cleared the sled by its own key, or it was off: it holds another list then.
    if (this.index) await this.recount(run)
    let told: number | undefined
    while (await this.readTotal(run)) {
      // A count has no check value: only one that comes again ends the reading.
      if (this.held === told) {
        if (this.held !== this.index) this.begin()
        else if (!(await this.hear(run, (reply) => this.isNews(reply), PATIENCE.last))) break
      }
      while (!this.hasAll) {
        if (!(await this.startRead(run))) return false
      }
      told = this.held
    }
    return this.run === run
  }

  /** With a code alone the sled tells of a tag that it has just read. */
  private isNews(reply: SledReply): boolean {
    if (reply.kind === 'count') return reply.total !== this.held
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

  /** Finds out how many codes the sled holds, in this list or in another that it has begun since. */
  private async recount(run: object): Promise<void> {
    const total = await this.sureTotal(run)
    if (total === undefined) return
    if (this.index && (total < this.index || !(await this.isSameList(run)))) this.begin()
    if (this.run === run) this.held = total
  }

  /** Whether the last code that was fetched still stands in its place. */
  private async isSameList(run: object): Promise<boolean> {
    const { index, last } = this
    let found = last
    const isThere = (reply: SledReply, tries: number) => {
      if (reply.kind !== 'code') return false
      if (!reply.hasCheck && !this.mayBeUnchecked(tries)) return false
      found = reply.code.toUpperCase()
      // Anything else may be an earlier answer, repeated.
      return found === last || reply.sequence === index || tries >= UNCHECKED_AFTER
    }
    return !(await this.ask(run, sledCommand.code(index - 1), isThere)) || found === last
  }

  /**
   * Has the sled forget its list, and makes sure that it did: what it keeps would belong to the next customer. Unless
   * `all` shall go, a list that doesn't end with what is `done` stays: it holds another save's pieces, too.
   */
  async clear(done?: SledMark, all = !done): Promise<void> {
    this.stop()
    const run = {}
    this.run = run
    let { held } = this
    // A reading that begins at once has nothing to do with the old list.
    this.forget(done)
    if (!all) {
      await this.recount(run)
      if (this.run !== run) return
      held = this.held
      if (held !== this.done) {
        this.run = undefined
        this.on.change()
        return
      }
    }
    // Only its confirmation may be lost, and what was read since must not be.
    const isDone = async () => {
      const total = await this.askTotal(run)
      return !total || total < held
    }
    if (!(await this.ask(run, sledCommand.clear, ({ kind }) => kind === 'cleared', isDone))) return
    this.run = undefined
    this.forget()
    this.on.cleared()
  }

  /** Begins a new list, as after a clear. */
  forget(done?: SledMark): void {
    this.scanned.clear()
    this.begin(done)
  }

  /** What the sled held before is no longer there, or is `done` with. */
  private begin({ count, last }: SledMark = { count: 0, last: '' }): void {
    this.list.clear()
    this.held = count
    this.done = count
    this.index = count
    this.last = last
    this.brought = new Set(last ? [last] : [])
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
    } else if (reply.kind === 'code' && !reply.hasCheck && this.answersChecked !== false) {
      this.takeNews(reply.code.toUpperCase())
    }
  }

  /** The sled goes on reading tags though nobody fetches them. */
  private takeNews(code: string): void {
    if (this.brought.has(code) || this.scanned.has(code)) return
    this.scanned.add(code)
    this.held++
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

  /** A count has no check value: only one that comes again is sure. */
  private async sureTotal(run: object): Promise<number | undefined> {
    for (let told: number | undefined; ; ) {
      const total = await this.askTotal(run)
      if (total === undefined || total === told) return total
      told = total
    }
  }

  /** These two answer false when the reading was stopped. */
  private async readTotal(run: object): Promise<boolean> {
    const total = await this.askTotal(run)
    if (total === undefined || this.run !== run) return false
    this.held = total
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
      this.last = reply.code.toUpperCase()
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
    this.held = Math.max(this.held, sequence)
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
