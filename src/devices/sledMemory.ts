// What is known of the list that a sled keeps: the one home of it.
//
// The sled puts each piece that it scans at the end of its list, and the phone fetches the list from its beginning. So three
// numbers say most: the first `done` codes are saved or given up, those up to `here` are on the phone, and it has `told` of
// so many.
//
// The sled begins another list when it is cleared, by its own key too, and when its battery dies. So after each new link the
// code that came last is asked for again: where it no longer stands in its place, nothing holds that was known.
import { keepOnDevice, keptOnDevice } from '#runtime'

/** Its code number `number` is `code`. */
interface Place {
  number: number
  code: string
}

/**
 * What the phone remembers of a sled, whatever screen had to do with it: one that is away can't be cleared after a save, and
 * nothing of that may come back in the next customer's order.
 */
interface KnownSled {
  last: Place
  done: number
  answersChecked?: boolean | undefined
}

/** How far a page has the lists, by the sleds' device ids. */
export type SledPlaces = Record<
  string,
  Pick<SledMemory, 'last' | 'here' | 'told' | 'done' | 'readBefore' | 'missed'>
>

const KEY = 'sleds'
const none: Place = { number: 0, code: '' }
const knownSleds = (): Record<string, KnownSled> => keptOnDevice(KEY) ?? {}

export class SledMemory {
  told = 0
  here = 0
  done = 0
  /** The code that came last. */
  last = none
  /** It still has the list that is known, as far as anybody can tell. */
  isSame = true
  /** It has said twice how many codes it holds: a count has no check value. */
  private isCounted = false
  /** Another screen has read it up to here. */
  private readUpTo = 0
  /** How many of those this screen has read again. */
  readBefore = 0
  /** How many codes weren't here yet when the link was lost. */
  private missing = 0
  /** How many codes of its earlier lists never came. */
  missed = 0
  /** Whether its answers carry check values, once that is known: those of some sleds never do. */
  answersChecked: boolean | undefined

  constructor(
    private readonly deviceId: string,
    /** It has begun another list, and so many codes of the one before never came. */
    private readonly onNewList: (missing: number) => void,
  ) {
    this.answersChecked = knownSleds()[deviceId]?.answersChecked
  }

  get more(): number {
    return Math.max(0, this.told - this.here)
  }

  /** How many pieces it has told of that are neither saved nor given up. */
  get open(): number {
    return this.told - this.done
  }

  get isCertain(): boolean {
    return this.isSame && this.isCounted
  }

  /** A link to it begins. It may have been off, and other screens may have dealt with more of it. */
  resume(): void {
    const { last = none, done = 0 } = knownSleds()[this.deviceId] ?? {}
    // This page has nothing of it, or others have saved more.
    if (this.here === this.done || done > this.here) {
      this.here = this.done = done
      this.last = last
      this.readUpTo = last.number
    }
    this.missing = this.more
    this.doubt()
  }

  /** It may have another list. */
  doubt(): void {
    this.isSame = !this.last.number
    this.isCounted = false
  }

  count(total: number): void {
    this.isCounted = total === this.told
    this.told = total
    if (this.isCounted && total < Math.max(this.last.number, this.here)) this.begin()
  }

  /** The place of the last code was asked for again, and brought this. */
  recognise(code: string): void {
    if (code.toUpperCase() === this.last.code) this.isSame = true
    else this.begin()
  }

  /** The next code came. */
  fetch(code: string, sequence: number): void {
    this.here++
    if (this.missing) this.missing--
    this.last = { number: this.here, code: code.toUpperCase() }
    this.told = Math.max(this.told, this.here, sequence)
    if (this.here <= this.readUpTo) this.readBefore++
  }

  clearedByKey(): void {
    this.missing = this.more
    this.told = 0
    this.begin()
  }

  /** It has another list. */
  private begin(): void {
    const { missing, told } = this
    this.forget()
    this.told = told
    this.missed += missing
    this.onNewList(missing)
  }

  /** The phone has cleared it. */
  forget(): void {
    this.told = this.here = this.done = this.readUpTo = this.missing = 0
    this.last = none
    this.isSame = true
    this.keep()
  }

  /** What it holds up to a place is saved, or given up. */
  finish(upTo = this.here): void {
    this.readBefore = this.readUpTo = this.missed = 0
    // Without a code nobody would know the list again.
    if (!this.last.number) {
      this.told -= upTo
      return
    }
    this.here = this.done = Math.max(upTo, this.done)
    this.keep()
  }

  keep(): void {
    const { last, done, answersChecked } = this
    keepOnDevice(KEY, { ...knownSleds(), [this.deviceId]: { last, done, answersChecked } })
  }

  get place(): SledPlaces[string] {
    const { last, here, told, done, readBefore, missed } = this
    return { last, here, told, done, readBefore, missed }
  }

  /** The page was loaded again, and its reading with it. */
  restore(place: SledPlaces[string]): void {
    Object.assign(this, place)
  }
}

/** What sleds have read is saved, or given up, while another reader was in use. */
export function finishSleds(places: SledPlaces): void {
  for (const [deviceId, place] of Object.entries(places)) {
    const memory = new SledMemory(deviceId, () => {})
    memory.restore(place)
    // Other screens may have dealt with more of it.
    memory.resume()
    memory.finish(memory.told)
  }
}
