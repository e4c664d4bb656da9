// What is known of the list that a sled keeps: the one home of it.
//
// The sled puts each piece that it scans at the end of its list, and the phone fetches the list from its beginning. So three
// numbers say all: the first `saved` codes are saved, those up to `here` are on the phone, and it has `told` of so many.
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
  saved: number
  /** Its answers carry no check values. */
  isUnchecked: boolean
}

/** How far a page has the lists, by the sleds' device ids. */
export type SledPlaces = Record<string, { last: Place; here: number; told: number }>

const KEY = 'sleds'
const none: Place = { number: 0, code: '' }
const knownSleds = (): Record<string, KnownSled> => keptOnDevice(KEY) ?? {}

export class SledMemory {
  told = 0
  here = 0
  saved = 0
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
  isUnchecked: boolean

  constructor(
    private readonly deviceId: string,
    /** It has begun another list, and so many codes of the one before never came. */
    private readonly onNewList: (missing: number) => void,
  ) {
    this.isUnchecked = !!knownSleds()[deviceId]?.isUnchecked
  }

  get more(): number {
    return Math.max(0, this.told - this.here)
  }

  /** How many pieces it has told of that aren't saved. */
  get unsaved(): number {
    return this.told - this.saved
  }

  get isCertain(): boolean {
    return this.isSame && this.isCounted
  }

  /** A link to it begins. It may have been off, and other screens may have dealt with more of it. */
  resume(): void {
    const { last = none, saved = 0 } = knownSleds()[this.deviceId] ?? {}
    if (this.here === this.saved || saved > this.here) {
      this.here = this.saved = saved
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
    this.last = { number: this.here, code: code.toUpperCase() }
    this.told = Math.max(this.told, this.here, sequence)
    if (this.here <= this.readUpTo) this.readBefore++
  }

  /** Somebody has cleared it by its own key. */
  clear(): void {
    this.missing = this.more
    this.told = 0
    this.begin()
  }

  /** It has another list. */
  private begin(): void {
    const { missing, told } = this
    this.forget()
    this.told = told
    this.onNewList(missing)
  }

  /** The phone has cleared it. */
  forget(): void {
    this.told = this.here = this.saved = this.readUpTo = this.missing = 0
    this.last = none
    this.isSame = true
    this.keep()
  }

  /** What it holds up to a place is saved, or given up. */
  save(upTo = this.here): void {
    this.readBefore = this.readUpTo = 0
    // Without a code nobody would know the list again.
    if (!this.last.number) return
    this.here = this.saved = Math.max(upTo, this.saved)
    this.keep()
  }

  keep(): void {
    const { last, saved, isUnchecked } = this
    keepOnDevice(KEY, { ...knownSleds(), [this.deviceId]: { last, saved, isUnchecked } })
  }

  get place(): SledPlaces[string] {
    const { last, here, told } = this
    return { last, here, told }
  }

  /** The page was loaded again, and its reading with it. */
  restore(place: SledPlaces[string]): void {
    Object.assign(this, place)
  }
}
