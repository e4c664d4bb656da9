// What is known of the list that a sled keeps, and what has become of it here: the one home of both.
//
// The sled puts each piece that it reads at the end of its list, and the phone fetches the list from its beginning. So
// three places in it say all: its codes are done with up to the first, here up to the second, told of up to the third.
//
// The sled may begin another list at any time: somebody used its own key, or its battery was empty. So a known code, the
// mark, is asked for again. And its counts have no check value: what they say holds once it has come twice.
//
//   what happens                       what moves
//   the sled tells how many it holds   `told`
//   it tells of a piece just scanned   `told`
//   a code is fetched                  `here`, `last`; with the very first the mark
//   the screen gets what is here       `shown`, the mark
//   a link begins                      the mark, which has to be recognised before anything else is fetched
//   another sled reads what lies there `shown`, up to `told`
//   the screen's pieces are saved,
//   or given up                        `done`, up to `shown`
//   the sled has begun another list    all of them, to its beginning; `former` keeps how far the screen had the old one
import { keepOnDevice, keptOnDevice } from '#runtime'
import { CodeList } from './codeList'

/** A place in a sled's list. */
interface SledPlace {
  /** How many codes there are up to it. */
  count: number
  /** One of them with its number in the list, by which another list is told from this one. */
  code: string
  number: number
}

/** How far the screen has a list, and how many codes the sled has told of. */
interface Fetched extends SledPlace {
  told: number
  /** After how many codes that were done with it began. */
  after: number
}

/** By the sleds' device ids. */
export type SledsFetched = Record<string, Fetched>

/**
 * `other`: the sled has begun another list; what is here is of one that it no longer has.
 * `unknown`: the link is new, and the list may be: the sled may have been off.
 * `missing`: it has told of pieces that aren't here.
 * `uncounted`: all that it has told of is here, but it may hold more.
 * `whole`: it holds no more.
 */
type SledMemoryState = 'other' | 'unknown' | 'missing' | 'uncounted' | 'whole'

const beginning: SledPlace = { count: 0, code: '', number: 0 }

// What is done with outlasts the page and the login: a sled that is away can't be cleared, nor one that has read more
// since. Until it is, nothing of that may come back in the next customer's order.
const KEY = 'owedClears'
const allDone = (): Record<string, SledPlace> => keptOnDevice(KEY) ?? {}

export class SledMemory {
  /** What is here of it, without what is done with. */
  readonly list = new CodeList()
  // The three places.
  done = 0
  private here = 0
  told = 0
  /** How far the screen has it, also from before the page was loaded again. */
  private shown = 0
  /** The same of the list before, until the user has said what becomes of its pieces. */
  private former: Fetched | undefined
  /** How much of what is done with the screen has all the same: it was left behind, and taken up again. */
  private takenUp = 0
  /** The last two counts. */
  private counts = [Number.NaN, Number.NaN]
  private isOther = false
  private isRecognised = true
  /** The code that came last, and the one that is asked for again. */
  private last: Omit<SledPlace, 'count'> = beginning
  mark = this.last
  /** Where the list here began: what was before is done with. */
  private begunAfter = beginning
  /** What the sled has told of without being asked, since this was last emptied. */
  readonly scanned = new Set<string>()

  constructor(private readonly deviceId = '') {
    this.resume()
  }

  get state(): SledMemoryState {
    if (this.isOther) return 'other'
    if (!this.isRecognised) return 'unknown'
    if (this.here < this.told) return 'missing'
    return this.counts.every((count) => count === this.told) ? 'whole' : 'uncounted'
  }

  /** How many codes it has told of that the screen doesn't have. */
  get missing(): number {
    return this.isOther ? this.told : Math.max(0, this.told - Math.max(this.here, this.shown))
  }

  get isUnfinished(): boolean {
    return this.missing > 0 || !this.list.isHandedOver
  }

  /** How many codes it has told of, without those that are done with. */
  get total(): number {
    return this.told - this.done
  }

  /** How many codes no screen gets any more. */
  get leftOut(): number {
    return this.done - this.takenUp
  }

  /** The number of the code that is to be fetched next. */
  get next(): number {
    return this.here + 1
  }

  get hasNext(): boolean {
    return this.state === 'missing' && this.reaches(this.next)
  }

  /** Whether there is a code with this number, by the last count. */
  reaches(number: number): boolean {
    return !(this.counts[1]! < number)
  }

  // What the sled says

  /** Of two counts that differ, only what both of them say holds: one may be damaged, or the sled may be scanning. */
  count(total: number): void {
    const before = this.counts[1]!
    this.counts = [before, total]
    if (Number.isNaN(before)) return
    const [low, high] = [Math.min(before, total), Math.max(before, total)]
    this.told = Math.max(low, Math.min(this.told, high))
    // Where none of its codes is known, only the count can tell.
    if (this.told < (Math.max(this.mark.number, this.last.number) || this.done)) this.isOther = true
    this.done = Math.min(this.done, this.told)
    this.here = Math.min(this.here, this.told)
  }

  /** A place was asked for once more, and brought this. It tells nothing when another one is marked by now. */
  recognise(code: string, number = this.mark.number): void {
    if (number !== this.mark.number) return
    if (code.toUpperCase() === this.mark.code) this.isRecognised = true
    else this.isOther = true
  }

  /**
   * The next place was asked for. A code that is known is an earlier answer, repeated, unless it comes again and again:
   * then the place has no other. Answers whether the place is done.
   */
  fetch(code: string, sequence: number, mayBeKnown = false): boolean {
    if (!this.list.add(code) && !mayBeKnown) return false
    this.here++
    this.told = Math.max(this.told, this.here, sequence)
    this.shown = Math.max(this.shown, this.here)
    this.last = { code: code.toUpperCase(), number: this.here }
    if (!this.mark.number) this.markLast()
    return true
  }

  /** The sled tells of a piece that it has just scanned. Answers whether that is news. */
  scan(code: string): boolean {
    if (this.list.has(code) || this.scanned.has(code)) return false
    this.scanned.add(code)
    this.told++
    return true
  }

  /** Somebody has cleared it by its own key. */
  clear(): void {
    this.isOther = true
  }

  // What becomes of it

  /** The codes for the screen, which then has all that are here. */
  handOver(): string[] {
    this.shown = this.here
    this.markLast()
    return this.list.handOver()
  }

  /** Another sled has read all that lies there. What was missing of this one's list is among it, or still missing there. */
  makeUp(): void {
    if (this.fetched) this.shown = this.told
  }

  /** From now on the sled may begin another list unnoticed: what came last must still stand in its place then. */
  private markLast(): void {
    this.mark = this.last
  }

  /** A link to the sled begins. It may have been off, and another page may have dealt with more of it. */
  resume(): void {
    const place = allDone()[this.deviceId]
    const { count, code } = this.begunAfter
    if (place && (place.count !== count || place.code !== code)) this.restart(place)
    else this.markLast()
    this.isRecognised = !this.mark.number
  }

  /** What the screen has of it is saved. */
  finish(count = this.shown): void {
    this.forgetFormer()
    this.markLast()
    const place = { ...this.mark, count }
    keepOnDevice(KEY, { ...allDone(), [this.deviceId]: place })
    this.goOnAfter(place)
  }

  /** The user wants nothing of it. */
  finishAll(): void {
    if (this.told > this.done || this.fetched) this.finish(this.told)
  }

  /** The sled has begun another list: nothing that was known of it holds. */
  begin(): void {
    this.former = this.fetched
    const { [this.deviceId]: _, ...others } = allDone()
    keepOnDevice(KEY, others)
    this.restart(beginning)
  }

  /** The user has said what becomes of the pieces that were on the list before. */
  forgetFormer(): void {
    this.former = undefined
  }

  private restart(place: SledPlace): void {
    this.told = 0
    this.counts = [Number.NaN, Number.NaN]
    this.isOther = false
    this.isRecognised = true
    this.goOnAfter(place)
  }

  private goOnAfter(place: SledPlace): void {
    const { count, code, number } = place
    this.begunAfter = place
    this.list.clear()
    // An earlier answer may still be repeated.
    if (code) this.list.finish([code])
    this.done = count
    this.here = count
    this.told = Math.max(this.told, count)
    this.shown = 0
    this.takenUp = 0
    this.last = { code, number }
    this.scanned.clear()
    this.markLast()
  }

  // What the screen keeps with its reading

  /** How far the screen has it; nothing when it has nothing. */
  get fetched(): Fetched | undefined {
    const { former, mark, shown, told, done } = this
    return (
      former ?? (shown ? { ...mark, count: shown, told, after: done - this.takenUp } : undefined)
    )
  }

  /**
   * The page was loaded again, and its reading with it. The sled's codes have to be fetched anew, and other screens may have
   * dealt with more of them meanwhile.
   */
  restore({ count, code, number, told, after }: Fetched): void {
    this.shown = Math.max(count, this.done)
    this.takenUp = Math.max(0, Math.min(count, this.done) - after)
    this.told = Math.max(told, this.told)
    this.last = { code, number }
    this.markLast()
    this.isRecognised = false
  }

  /** The screen gives back what it has: it comes again with the next reading. */
  takeBack(): void {
    this.former = undefined
    this.shown = 0
    this.takenUp = 0
  }
}
