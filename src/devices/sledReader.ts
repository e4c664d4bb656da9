// Fetches the codes that the sled holds, as far as they aren't here yet.
import type { CodeList } from './codeList'
import { SledMemory } from './sledMemory'
import { parseReply, type SledCode, SledLines, type SledReply, sledCommand } from './sledProtocol'
import { type Fits, SledTalk, type Turn } from './sledTalk'

/** A place that brings the code of the place before this often has no other. */
const KNOWN_TIMES = 3
/** A code without check value is taken for an answer when this many tries brought no better one. */
const UNCHECKED_AFTER = 2

interface SledEvents {
  /** More or fewer codes are here, or told of. */
  change(): void
  /** It has confirmed that it is cleared. */
  cleared(): void
  /** It has begun another list, and so many codes of the one before never came. */
  newList(missing: number): void
  /** So many pieces were scanned while it was being cleared, and went with the others. */
  lost(count: number): void
}

export class SledReader {
  readonly memory: SledMemory
  private readonly lines = new SledLines()
  private readonly talk: SledTalk
  /** How many codes it had told of when it was asked to forget them. */
  private clearedAt: number | undefined
  // Of two equal messages in a row, the second one mostly is a repetition.
  private answered = ''
  private scanned = ''

  constructor(
    /** May have to make a new link first. The sled may have been off meanwhile, and hold another list. */
    private readonly write: (text: string) => Promise<void>,
    private readonly list: CodeList,
    private readonly on: SledEvents,
    deviceId = '',
  ) {
    this.talk = new SledTalk(write)
    this.memory = new SledMemory(deviceId, on.newList)
  }

  /**
   * Fetches what isn't here yet, also what the sled reads meanwhile. Answers false when the reading was stopped,
   * and rejects with the fault when a request is given up.
   */
  async read(): Promise<boolean> {
    const turn = this.talk.begin()
    const { memory } = this
    while (await this.look(turn)) {
      if (memory.isCertain && !memory.more) {
        if (memory.open || !memory.told) break
        await this.wipe(turn)
      }
      while (memory.isSame && memory.more && (await this.fetchNext(turn)));
    }
    if (!this.talk.isOn(turn)) return false
    this.stop()
    return true
  }

  stop(): void {
    // A sled that was never reached has told nothing.
    if (!this.talk.isUnderWay) return
    this.talk.end()
    this.memory.keep()
  }

  /** Has the sled stop what it is doing. */
  sendStop(): Promise<void> {
    return this.write(sledCommand.stop)
  }

  /** Has the sled forget its list. */
  async clear(): Promise<void> {
    const turn = this.talk.begin()
    await this.wipe(turn)
    this.talk.end(turn)
  }

  /**
   * The same, unless it has read more than what is done with. A sled tells of each piece once: until it has forgotten those,
   * it won't tell that they lie there again.
   */
  async clearDone(): Promise<void> {
    const turn = this.talk.begin()
    const { memory } = this
    while ((await this.look(turn)) && !memory.isCertain);
    if (memory.told && !memory.open) await this.wipe(turn)
    this.talk.end(turn)
    this.on.change()
  }

  private async wipe(turn: Turn): Promise<void> {
    const { memory } = this
    const { last, told } = memory
    // Only its confirmation may have been lost, and what was scanned since must not be.
    const isDone = async () => {
      memory.doubt()
      while ((await this.look(turn)) && !memory.isCertain);
      return memory.last !== last || memory.told < told
    }
    this.clearedAt = told
    try {
      await this.talk.ask(turn, sledCommand.clear, isCleared, isDone)
    } finally {
      this.clearedAt = undefined
    }
  }

  /** Finds out how many codes the sled holds, and whether in the list that is known. False when it was stopped. */
  private async look(turn: Turn): Promise<boolean> {
    const { memory } = this
    await this.askCount(turn)
    if (!memory.isSame && memory.told >= memory.last.number) await this.recognise(turn)
    if (!this.talk.isOn(turn)) return false
    this.on.change()
    return true
  }

  private recognise(turn: Turn): Promise<boolean> {
    const { code, number } = this.memory.last
    const isPlace = (reply: SledReply, tries: number) => {
      if (!this.isAnswer(reply, tries)) return isCleared(reply)
      // Anything else may be an earlier answer, repeated.
      const { sequence } = reply
      const isIt =
        reply.code.toUpperCase() === code || sequence === number || tries >= UNCHECKED_AFTER
      if (!isIt) return false
      this.answered = reply.code.toUpperCase()
      this.memory.recognise(reply.code)
      return true
    }
    return this.askPlace(turn, number, isPlace)
  }

  private askCount(turn: Turn): Promise<boolean> {
    return this.talk.ask(turn, sledCommand.count, ({ kind }) => kind === 'count')
  }

  private fetchNext(turn: Turn): Promise<boolean> {
    const { memory } = this
    const number = memory.here + 1
    /** The tries that brought the code of the place before. */
    const repeated = new Set<number>()
    const isCode = (reply: SledReply, tries: number) => {
      if (!this.isAnswer(reply, tries)) return isCleared(reply)
      // It may be the place of another list, since the sled was cleared, or the link made anew for this request.
      if (!memory.isSame || memory.here + 1 !== number) return true
      const { code, sequence } = reply
      const isRepeated = code.toUpperCase() === this.answered && sequence !== number
      if (isRepeated && repeated.add(tries).size < KNOWN_TIMES) return false
      this.answered = code.toUpperCase()
      this.list.add(code)
      memory.fetch(code, sequence)
      this.on.change()
      return true
    }
    return this.askPlace(turn, number, isCode)
  }

  private askPlace(turn: Turn, number: number, fits: Fits): Promise<boolean> {
    // The sled may hold fewer codes than it has told of, and keep silent about a place that it hasn't.
    const isMoot = async (tries: number) =>
      tries > 1 && (!(await this.askCount(turn)) || this.memory.told < number)
    return this.talk.ask(turn, sledCommand.code(number - 1), fits, isMoot)
  }

  private isAnswer(reply: SledReply, tries: number): reply is SledCode {
    if (reply.kind !== 'code') return false
    if (reply.hasCheck) return true
    if (tries >= UNCHECKED_AFTER) this.memory.answersChecked ??= false
    return this.memory.answersChecked === false
  }

  /** Takes what a notification brought. */
  checkReturnData(text: string): void {
    for (const line of this.lines.take(text)) {
      const reply = parseReply(line)
      if (!reply) continue
      this.hear(reply)
      this.talk.take(reply)
    }
  }

  /** All that it says is news of its list, whether or not it was asked. */
  private hear(reply: SledReply): void {
    const { memory, clearedAt } = this
    if (reply.kind === 'count') memory.count(reply.total)
    if (reply.kind === 'cleared') {
      this.scanned = ''
      if (clearedAt === undefined) {
        memory.clearedByKey()
      } else {
        const lost = memory.told - clearedAt
        memory.forget()
        if (lost > 0) this.on.lost(lost)
      }
      this.on.cleared()
      this.on.change()
    }
    if ('hasCheck' in reply && reply.hasCheck) this.memory.answersChecked = true
    if (reply.kind === 'code' && this.isJustScanned(reply)) {
      this.scanned = reply.code
      memory.told++
      this.on.change()
    }
  }

  /** The sled tells of a tag that it has just read with its code alone. */
  private isJustScanned({ code, sequence, hasCheck }: SledCode): boolean {
    return !sequence && !hasCheck && this.memory.answersChecked !== false && code !== this.scanned
  }
}

const isCleared = ({ kind }: SledReply) => kind === 'cleared'
