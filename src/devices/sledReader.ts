// Fetches the codes that the sled holds, as far as they aren't done with.
import { CodeList } from './codeList'
import { dropClear, owedClear, type SledPlace } from './owedClears'
import { parseReply, SledLines, type SledReply, sledCommand } from './sledProtocol'
import { SledTalk, type Turn } from './sledTalk'

/** A place of the sled's list that brings a known code this often has no other. */
const KNOWN_TIMES = 3
/** A code without check value is taken for an answer when this many tries brought no better one. */
const UNCHECKED_AFTER = 2
/** How long the last count may be followed by newer ones, when it was asked for several times. */
const AFTER_LAST = 100

export class SledReader {
  readonly list = new CodeList()
  /** How many codes the sled holds, as far as it has told. */
  private held = 0
  /** How many of them are done with. They stand at the beginning of its list. */
  private done = 0
  /** How many the last reading left out for that. */
  leftOut = 0
  /** The next place of the sled's list to ask for, and the codes that the places before it brought. */
  private index = 0
  private brought = new Set<string>()
  /** The last code that was fetched, with its number in the list. */
  private last = { code: '', number: 0 }
  /** Tags that it has told of without being asked, since the last reading. */
  private scanned = new Set<string>()
  private readonly lines = new SledLines()
  private readonly talk: SledTalk
  /** Whether the sled's answers carry check values, once that is known: those of some sleds never do. */
  private answersChecked: boolean | undefined

  constructor(
    private readonly write: (text: string) => Promise<void>,
    private readonly on: { change(): void; cleared(): void },
    private readonly deviceId?: string,
  ) {
    this.talk = new SledTalk(write)
    this.begin()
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
  get fetched(): SledPlace {
    return { count: this.index, ...this.last }
  }

  /** How far its list goes, as far as it has told. */
  get told(): SledPlace {
    return { count: this.held, ...this.last }
  }

  /** Begins with what isn't done with. */
  begin(): void {
    const { count, code, number } = owedClear(this.deviceId) ?? { count: 0, code: '', number: 0 }
    this.list.clear()
    this.scanned.clear()
    this.held = count
    this.done = count
    this.leftOut = 0
    this.index = count
    this.last = { code, number }
    this.brought = new Set(code ? [code] : [])
  }

  /** What the sled held before is no longer there. */
  private beginOther(): void {
    dropClear(this.deviceId)
    this.begin()
  }

  /**
   * Fetches what isn't here yet, also what the sled reads meanwhile. Answers false when the reading was stopped,
   * and rejects with the fault when a request is given up.
   */
  async read(): Promise<boolean> {
    const turn = this.talk.begin()
    this.scanned.clear()
    if (this.index) await this.recount(turn)
    const { done } = this
    // A sled tells of each piece once. It has to forget those that are done with, or it won't tell that they lie there again.
    if (done && this.held === done) await this.wipe(turn)
    this.leftOut = done
    let told: number | undefined
    while (await this.readTotal(turn)) {
      // A count has no check value: only one that comes again ends the reading.
      if (this.held === told) {
        if (this.held !== this.index) this.beginOther()
        else if (!(await this.talk.hear(turn, (reply) => this.isNews(reply), AFTER_LAST))) break
      }
      while (!this.hasAll) {
        if (!(await this.fetchNext(turn))) return false
      }
      told = this.held
    }
    return this.talk.isOn(turn)
  }

  /** With a code alone the sled tells of a tag that it has just read. */
  private isNews(reply: SledReply): boolean {
    if (reply.kind === 'count') return reply.total !== this.held
    return reply.kind === 'code' && !this.brought.has(reply.code.toUpperCase())
  }

  stop(): void {
    this.talk.end()
  }

  /** Has the sled stop what it is doing. */
  sendStop(): Promise<void> {
    return this.write(sledCommand.stop)
  }

  /** Has the sled forget its list. */
  async clear(): Promise<void> {
    const turn = this.talk.begin()
    if (await this.wipe(turn)) this.endClear()
  }

  /** The same, unless it has read more than what is done with: that is another save's. */
  async clearDone(): Promise<void> {
    const turn = this.talk.begin()
    await this.recount(turn)
    if (!this.talk.isOn(turn)) return
    if (this.held === this.done) {
      if (await this.wipe(turn)) this.endClear()
    } else {
      this.talk.end()
      this.on.change()
    }
  }

  private endClear(): void {
    this.talk.end()
    this.on.cleared()
  }

  /** Makes sure that the sled did forget: what it keeps would belong to the next customer. False when it was stopped. */
  private async wipe(turn: Turn): Promise<boolean> {
    const { held } = this
    // Only its confirmation may be lost, and what was read since must not be.
    const isDone = async () => {
      const total = await this.talk.askTotal(turn)
      return !total || total < held
    }
    const isWiped = await this.talk.ask(
      turn,
      sledCommand.clear,
      ({ kind }) => kind === 'cleared',
      isDone,
    )
    if (isWiped) this.beginOther()
    return isWiped
  }

  /**
   * Finds out how many codes the sled holds, in this list or in another: somebody may have cleared it by its own key, or
   * it was off.
   */
  private async recount(turn: Turn): Promise<void> {
    const total = await this.talk.sureTotal(turn)
    if (total === undefined) return
    if (!(await this.isSameList(turn, total))) this.beginOther()
    if (!this.talk.isOn(turn)) return
    this.held = total
    // It may have told of more than there was.
    this.done = Math.min(this.done, total)
    this.index = Math.min(this.index, total)
  }

  /** Whether the last code that was fetched still stands in its place. */
  private async isSameList(turn: Turn, total: number): Promise<boolean> {
    const { code, number } = this.last
    // Where none was fetched, only the count can tell.
    if (!number) return total >= this.index
    if (total < number) return false
    let found = code
    const isThere = (reply: SledReply, tries: number) => {
      if (reply.kind !== 'code') return false
      if (!reply.hasCheck && !this.mayBeUnchecked(tries)) return false
      found = reply.code.toUpperCase()
      // Anything else may be an earlier answer, repeated.
      return found === code || reply.sequence === number || tries >= UNCHECKED_AFTER
    }
    return !(await this.talk.ask(turn, sledCommand.code(number - 1), isThere)) || found === code
  }

  /** These two answer false when the reading was stopped. */
  private async readTotal(turn: Turn): Promise<boolean> {
    const total = await this.talk.askTotal(turn)
    if (total === undefined || !this.talk.isOn(turn)) return false
    this.held = total
    this.on.change()
    return true
  }

  private fetchNext(turn: Turn): Promise<boolean> {
    /** The tries that brought a known code. */
    const inVain = new Set<number>()
    const isCode = (reply: SledReply, tries: number) => {
      if (reply.kind !== 'code') return false
      if (!reply.hasCheck && !this.mayBeUnchecked(tries)) return false
      if (!this.keep(reply) && inVain.add(tries).size < KNOWN_TIMES) return false
      this.index++
      this.last = { code: reply.code.toUpperCase(), number: this.index }
      return true
    }
    // The sled may hold fewer codes than was understood, and keep silent about a place that it hasn't.
    const isMoot = async (tries: number) =>
      tries > 1 && (!(await this.readTotal(turn)) || this.hasAll)
    return this.talk.ask(turn, sledCommand.code(this.index), isCode, isMoot)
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

  /** Takes what a notification brought. */
  checkReturnData(text: string): void {
    for (const line of this.lines.take(text)) {
      const reply = parseReply(line)
      if (reply) this.take(reply)
    }
  }

  private take(reply: SledReply): void {
    if ('hasCheck' in reply && reply.hasCheck) this.answersChecked = true
    if (this.talk.take(reply)) return
    if (reply.kind === 'cleared') {
      this.beginOther()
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
}
