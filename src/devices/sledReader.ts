// Fetches the codes that the sled holds, as far as they aren't done with.
import { SledMemory } from './sledMemory'
import { parseReply, type SledCode, SledLines, type SledReply, sledCommand } from './sledProtocol'
import { type Fits, SledTalk, type Turn } from './sledTalk'

/** A place of the sled's list that brings a known code this often has no other. */
const KNOWN_TIMES = 3
/** A code without check value is taken for an answer when this many tries brought no better one. */
const UNCHECKED_AFTER = 2

interface SledEvents {
  /** More or fewer codes are here, or told of. */
  change(): void
  /** The sled has begun another list. A reading goes on once this is dealt with. */
  cleared(): unknown
  /** So many pieces were scanned while it was being cleared, and went with the others. */
  lost(count: number): void
}

export class SledReader {
  readonly memory: SledMemory
  /** How many codes the last reading left out because they are done with. */
  leftOut = 0
  private readonly lines = new SledLines()
  private readonly talk: SledTalk
  /** The sled is asked to forget its list. */
  private isClearing = false
  /** Whether the sled's answers carry check values, once that is known: those of some sleds never do. */
  private answersChecked: boolean | undefined

  constructor(
    /** May have to make a new link first. The sled may have been off meanwhile, and hold another list. */
    private readonly write: (text: string) => Promise<void>,
    private readonly on: SledEvents,
    deviceId?: string,
  ) {
    this.talk = new SledTalk(write)
    this.memory = new SledMemory(deviceId)
  }

  /**
   * Fetches what isn't here yet, also what the sled reads meanwhile. Answers false when the reading was stopped,
   * and rejects with the fault when a request is given up.
   */
  async read(): Promise<boolean> {
    const turn = this.talk.begin()
    const { memory } = this
    this.leftOut = 0
    while (await this.look(turn)) {
      if (memory.state === 'whole') {
        this.leftOut ||= memory.leftOut
        // A sled tells of each piece once. It has to forget those that are done with, or it won't tell that they lie
        // there again.
        this.on.change()
        if (!memory.done || memory.total) break
        await this.wipe(turn)
      }
      while (memory.hasNext && (await this.fetchNext(turn)));
    }
    return this.talk.isOn(turn)
  }

  /** Finds out how many codes the sled holds, and leaves them there. */
  async count(): Promise<void> {
    const turn = this.talk.begin()
    try {
      // A count holds once it has come twice.
      if (await this.check(turn)) await this.check(turn)
    } finally {
      if (this.talk.isOn(turn)) this.talk.end()
    }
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
    if (await this.wipe(turn)) await this.endClear()
  }

  /** The same, unless it has read more than what is done with: that is another save's. */
  async clearDone(): Promise<void> {
    const turn = this.talk.begin()
    const { memory } = this
    while ((await this.look(turn)) && !this.isKnown);
    if (!this.talk.isOn(turn)) return
    if (!memory.total) {
      if (await this.wipe(turn)) await this.endClear()
    } else {
      this.talk.end()
      this.on.change()
    }
  }

  private async endClear(): Promise<void> {
    this.talk.end()
    await this.on.cleared()
  }

  /** Makes sure that the sled did forget: what it keeps would belong to the next customer. False when it was stopped. */
  private async wipe(turn: Turn): Promise<boolean> {
    const { memory } = this
    // Only its confirmation may be lost, and what was read since must not be.
    const isDone = async () => {
      while ((await this.check(turn)) && !this.isKnown);
      if (memory.told && memory.state !== 'other') return false
      this.forgotten(memory.scanned.size - memory.told)
      return true
    }
    memory.scanned.clear()
    this.isClearing = true
    try {
      return await this.talk.ask(turn, sledCommand.clear, isCleared, isDone)
    } finally {
      this.isClearing = false
    }
  }

  /** Whether it is clear what the sled holds. */
  private get isKnown(): boolean {
    return !['unknown', 'uncounted'].includes(this.memory.state)
  }

  private forgotten(lost: number): void {
    this.memory.begin()
    if (lost > 0) this.on.lost(lost)
  }

  /** Finds out how many codes the sled holds, in this list or in another. False when it was stopped. */
  private async look(turn: Turn): Promise<boolean> {
    const { memory } = this
    if (!(await this.check(turn))) return false
    if (memory.state === 'other') {
      if (memory.fetched) await this.beginAnew()
      else memory.begin()
      if (!this.talk.isOn(turn)) return false
    }
    this.on.change()
    return true
  }

  /** The screen still has pieces of the list before: what becomes of them is for the user to say. */
  private async beginAnew(): Promise<void> {
    this.memory.begin()
    await this.on.cleared()
    this.memory.forgetFormer()
  }

  private async check(turn: Turn): Promise<boolean> {
    const { memory } = this
    await this.askCount(turn)
    const { code, number } = memory.mark
    if (!number || memory.state === 'other' || !memory.reaches(number)) return this.talk.isOn(turn)
    const isPlace = (reply: SledReply, tries: number) => {
      if (!this.isAnswer(reply, tries)) return isCleared(reply)
      // Anything else may be an earlier answer, repeated.
      const { sequence } = reply
      const isIt =
        reply.code.toUpperCase() === code || sequence === number || tries >= UNCHECKED_AFTER
      if (isIt) memory.recognise(reply.code, number)
      return isIt
    }
    return this.askPlace(turn, number, isPlace)
  }

  private askCount(turn: Turn): Promise<boolean> {
    return this.talk.ask(turn, sledCommand.count, ({ kind }) => kind === 'count')
  }

  private fetchNext(turn: Turn): Promise<boolean> {
    const { memory } = this
    /** The tries that brought a code. */
    const answered = new Set<number>()
    const isCode = (reply: SledReply, tries: number) => {
      if (!this.isAnswer(reply, tries)) return isCleared(reply)
      // The link was made anew for this request: it may be the place of another list.
      if (memory.state === 'unknown') return true
      const mayBeKnown = answered.add(tries).size >= KNOWN_TIMES
      if (!memory.fetch(reply.code, reply.sequence, mayBeKnown)) return false
      this.on.change()
      return true
    }
    return this.askPlace(turn, memory.next, isCode)
  }

  private askPlace(turn: Turn, number: number, fits: Fits): Promise<boolean> {
    // The sled may hold fewer codes than it has told of, and keep silent about a place that it hasn't.
    const isMoot = async (tries: number) =>
      tries > 1 && (!(await this.askCount(turn)) || !this.memory.reaches(number))
    return this.talk.ask(turn, sledCommand.code(number - 1), fits, isMoot)
  }

  private isAnswer(reply: SledReply, tries: number): reply is SledCode {
    if (reply.kind !== 'code') return false
    if (reply.hasCheck) return true
    if (tries >= UNCHECKED_AFTER) this.answersChecked ??= false
    return this.answersChecked === false
  }

  /** Takes what a notification brought. */
  checkReturnData(text: string): void {
    for (const line of this.lines.take(text)) {
      const reply = parseReply(line)
      if (reply) this.take(reply)
    }
  }

  private take(reply: SledReply): void {
    this.hear(reply)
    if (this.talk.take(reply) || this.memory.state !== 'other') return
    this.beginAnew()
  }

  /** All that it says is news of its list, whether or not it was asked. */
  private hear(reply: SledReply): void {
    const { memory } = this
    if (reply.kind === 'count') memory.count(reply.total)
    if (reply.kind === 'cleared') {
      if (this.isClearing) this.forgotten(memory.scanned.size)
      else memory.clear()
    }
    if ('hasCheck' in reply && reply.hasCheck) this.answersChecked = true
    if (reply.kind === 'code' && this.isJustScanned(reply) && memory.scan(reply.code)) {
      this.on.change()
    }
  }

  /** The sled tells of a tag that it has just read with its code alone. */
  private isJustScanned({ sequence, hasCheck }: SledCode): boolean {
    return !sequence && !hasCheck && this.answersChecked !== false
  }
}

const isCleared = ({ kind }: SledReply) => kind === 'cleared'
