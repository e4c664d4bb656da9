// The part of a screen that reads linen chips: a large count, one large button, and what else the reader needs.
//
// There is one list of codes. Readings add to it, and it stays with its page until it is saved or cleared; the
// reader's driver has it.
//
//   const reader = new ChipReader('reader', { lookUp: findLinen, onFound: show })
//   await save({ url, button, holds: reader, data: () => ({ tagList: reader.codes.join() }) })

import {
  type ChipDevice,
  type ChipDeviceOptions,
  initChipDevice,
  type ReaderState,
  type SledPlaces,
} from '#devices'
import { appRuntime } from '#host'
import { alert, hideProgress, render, showProgress, toast } from '#kit'
import {
  byId,
  chipDeviceType,
  getLoginInfo,
  type Held,
  mayBeStored,
  onLeave,
  t,
  wait,
} from '#runtime'
import { isLinen } from './linenCodes'
import { type ReadingState, readerView } from './readerView'
import './chipReader.css'

export interface ChipReaderOptions<Found = unknown> {
  /** Another reader than the one that the app is made for. */
  device?: (options: ChipDeviceOptions) => ChipDevice
  /** Also takes codes that linen can't have. */
  takesAll?: boolean
  /** False keeps a reading from starting, as when something has to be chosen first. */
  onBeforeRead?(): boolean
  /** A reading is complete, and has brought something. The codes are all on the list. */
  onRead?(codes: string[]): void
  /**
   * Asks the server what was read. Nothing comes back when it didn't answer or refused, which the user has been told:
   * nothing may be saved then, and the panel offers to ask again.
   */
  lookUp?(codes: string[]): Promise<Found | undefined>
  /** What the server said of the codes that are here now. Gives what the user should know of it, if anything. */
  onFound?(found: Found): string[] | undefined
  /** Said where the company has set no names of readers, unless as usual. */
  noNames?: string
  /** Says how many chips were left out because they can't be linen. */
  faultyText?(count: number): string
  /** The user has cleared the codes. */
  onClear?(): void
  /** Where a reading stands has changed: for what a screen shows of it. */
  onChange?(): void
}

/** Where a reading stands, up to what the server knows of it. Where nobody asks the server it ends as `complete`. */
export type Stage<Found = unknown> = { is: ReadingState } | LookedUp<Found>

type LookedUp<Found> =
  | { is: 'asked'; answer: Promise<Found | undefined> }
  /** Asked in vain. */
  | { is: 'lost' }
  | { is: 'known'; found: Found }

/** For the screen's own draft, to be handed to `restore` after the page was loaded again. */
export interface ReadingDraft {
  codes: string[]
  isComplete: boolean
  places?: SledPlaces | undefined
  /** What the server had said of them. */
  found?: unknown
}

/** How long a save waits for a handheld that was told to stop. */
const PATIENCE = 5000

export class ChipReader<Found = unknown> implements Held {
  private readonly device: ChipDevice | null = null
  /** A sled is one of several around; what is built in is alone. */
  private readonly hasChoice: boolean
  private readonly element: HTMLElement
  /** What the reader itself is doing, if there is one. */
  private deviceState: ReaderState | undefined
  /** What the last complete reading has left on the list: what a save can be about. */
  private complete: string[] = []
  /** It stays as it is: a save is under way, or has got no answer. */
  private isHeld = false
  private lookedUp: LookedUp<Found> | undefined
  /** Whether the user has had something to read, once the server has answered. */
  private isTold = Promise.resolve(false)
  private shownState: ReadingState = 'empty'

  /** Draws itself into an element of the screen. The link to the reader ends with the screen; a sled keeps its list. */
  constructor(
    place: HTMLElement | string,
    private readonly options: ChipReaderOptions<Found> = {},
  ) {
    this.element = typeof place === 'string' ? byId(place) : place
    this.element.classList.add('chip-reader')
    this.hasChoice = chipDeviceType === 'A100' && !options.device
    const { deviceNames } = getLoginInfo()
    const isUsable = appRuntime() && (!this.hasChoice || deviceNames)
    if (isUsable) this.deviceState = 'idle'
    this.show()
    if (isUsable) {
      this.device = (options.device ?? initChipDevice)({
        deviceBoxId: 'devList',
        btnRead: 'btnGetTagList',
        btnClear: 'btnClearTags',
        btnSearchDevice: 'btnScanDevice',
        deviceNames,
        accepts: options.takesAll ? undefined : isLinen,
        onBeforeRead: () => this.mayRead() && options.onBeforeRead?.() !== false,
        onCount: () => this.show(),
        onStateChange: (state) => this.follow(state),
        afterClear: () => this.cleared(),
        onError: ({ code, message }) =>
          toast(`${t('reader.error', '连接设备出错:')}${code}, ${message}`, 'fail'),
      })
      onLeave(() => this.device?.closeConnection())
    } else if (appRuntime()) {
      alert(this.noNames)
    }
  }

  private get noNames(): string {
    return this.options.noNames ?? t('common.msgNotSetDeviceTag')
  }

  /** Outside the app, or for a company without readers, something else has to be offered. */
  get isUsable(): boolean {
    return !!this.device
  }

  /** The reader's name, as most saves send it. */
  get deviceName(): string {
    return this.deviceId && this.entry!.text
  }

  /** Its address; nothing for a reader that is built in. */
  get deviceId(): string {
    return this.entry?.value ?? ''
  }

  private get entry(): HTMLOptionElement | undefined {
    return this.element.querySelector('select')?.selectedOptions[0]
  }

  // Where a reading stands

  private get state(): ReadingState {
    const { device, deviceState, complete } = this
    if (this.isHeld) return complete.length ? 'complete' : 'empty'
    if (['connecting', 'reading', 'stopping'].includes(deviceState!)) return 'reading'
    if (device && (device.more || !device.list.isComplete)) return 'unfinished'
    return complete.length ? 'complete' : 'empty'
  }

  get stage(): Stage<Found> {
    const { state } = this
    return (state === 'complete' && this.lookedUp) || { is: state }
  }

  /** What the server has said last; it stays in sight while more is read. What is saved goes by the `stage`. */
  get found(): Found | undefined {
    return this.lookedUp?.is === 'known' ? this.lookedUp.found : undefined
  }

  /** What may be saved: the same list until the next reading is complete, and none while one isn't. */
  get codes(): string[] {
    return this.state === 'complete' ? this.complete : []
  }

  /** Why nothing may be saved now, in words; nothing to say when a reading is complete, or when none was begun. */
  get fault(): string | undefined {
    switch (this.stage.is) {
      case 'reading':
        return t('reader.msgReading')
      case 'unfinished':
        return t('reader.msgUnfinished', { read: this.count.join('/') })
      case 'asked':
        return t('reader.msgLookingUp')
      case 'lost':
        return t('reader.msgNotLookedUp')
    }
    return undefined
  }

  /** How many pieces are here; and of how many, where the reader has told of more. */
  private get count(): number[] {
    const { list, more } = this.device ?? {}
    const here = list?.codes.length ?? 0
    return more ? [here, here + more] : [here]
  }

  // Saving: the screen's `save` calls these

  async hold(): Promise<boolean> {
    const { device } = this
    // A handheld reads as long as linen lies there.
    if (device?.readsOn && this.state === 'reading') await showProgress(this.end(device))
    if (this.lookedUp?.is === 'asked' && (await this.isTold)) return false
    const { fault } = this
    if (fault) {
      await alert(fault)
      return false
    }
    this.isHeld = true
    device?.stopRead()
    return true
  }

  private async end(device: ChipDevice): Promise<void> {
    const latest = Date.now() + PATIENCE
    device.stopRead()
    while (this.state === 'reading' && Date.now() < latest) await wait(50)
  }

  async saved(): Promise<void> {
    const codes = this.complete
    this.empty()
    // Nobody has to wait for a reader that is off by now to learn that all is saved.
    if (codes.length) await showProgress(Promise.race([this.device?.saved(codes), wait(1000)]))
  }

  letGo(): void {
    // It may be stored: more would go out as another one.
    this.isHeld = this.isHeld && this.complete.length > 0 && mayBeStored()
    this.show()
    this.take()
  }

  private mayRead(): boolean {
    if (this.isHeld) alert(t('reader.msgUnanswered'))
    return !this.isHeld
  }

  // What the reader tells

  private follow(state: ReaderState): void {
    this.deviceState = state
    // Whoever reads the same again wants it looked up anew.
    if (state === 'complete') this.take(true)
    this.show()
  }

  /** What complete readings have brought by now, also while a save was under way. */
  private take(isRead = false): void {
    const { codes = [], faulty = 0, isComplete } = this.device?.list ?? {}
    if (!isComplete || this.isHeld) return
    if (!isRead && codes.length === this.complete.length) return
    if (faulty) toast((this.options.faultyText ?? faultyText)(faulty))
    if (!codes.length) return
    this.complete = [...codes]
    this.dropQuestion()
    this.options.onRead?.(this.complete)
    this.lookUp()
  }

  /** Asks the server again: once it has been told more, it answers otherwise. */
  lookUp = async (): Promise<void> => {
    this.dropQuestion()
    const { lookUp } = this.options
    if (!lookUp || !this.codes.length) return this.show()
    this.isTold = this.ask(lookUp(this.codes))
    await this.isTold
  }

  private async ask(answer: Promise<Found | undefined>): Promise<boolean> {
    const asked: LookedUp<Found> = { is: 'asked', answer }
    this.lookedUp = asked
    this.show()
    const found = await showProgress(answer, t('reader.lookingUp'))
    // More was read meanwhile, or what was read is cleared.
    if (this.lookedUp !== asked) return false
    // Nobody reads 300 pieces again because the connection was lost.
    this.lookedUp = found ? { is: 'known', found } : { is: 'lost' }
    this.show()
    const told = found && this.options.onFound?.(found)
    if (told?.length) await alert(told)
    return !found || !!told?.length
  }

  /** What it was about has changed: nobody waits for the answer any more, which may be long in coming. */
  private dropQuestion(): void {
    if (this.lookedUp?.is === 'asked') hideProgress(this.lookedUp.answer)
    this.lookedUp = undefined
  }

  /** What was read can't be used: the reader forgets it, too. One that hasn't brought anything keeps what it has. */
  async clear(): Promise<void> {
    const { list, more } = this.device ?? {}
    const cleared = list?.size || more ? this.device?.clearTags() : undefined
    this.empty()
    await cleared
  }

  /** Lets another screen use the reader. */
  async release(): Promise<void> {
    await this.device?.closeConnection()
  }

  private cleared(): void {
    this.empty()
    this.options.onClear?.()
  }

  private empty(): void {
    this.complete = []
    this.isHeld = false
    this.dropQuestion()
    this.show()
  }

  // What a page that is loaded again needs

  get draft(): ReadingDraft | undefined {
    const { device, isHeld, complete, found } = this
    const { codes, isComplete } = isHeld
      ? { codes: complete, isComplete: true }
      : (device?.list ?? {})
    return codes?.length
      ? { codes, isComplete: !!isComplete, places: device?.places, found }
      : undefined
  }

  restore(draft: ReadingDraft | undefined): void {
    const { device } = this
    if (!draft || !device) return
    const { codes, isComplete, places, found } = draft
    device.list.restore(codes, isComplete)
    if (places) device.places = places
    if (isComplete) this.complete = codes
    this.isHeld = isComplete && mayBeStored()
    if (!found) {
      this.lookUp()
      return
    }
    this.lookedUp = { is: 'known', found: found as Found }
    this.show()
    this.options.onFound?.(found as Found)
  }

  // How it looks

  /** What is here may be less or more than what is meant. That a reader has lost its list is said all the time. */
  private get notes(): string[] {
    const { onlyHere = 0, readBefore = 0, leftOut = 0, missed = 0, isUnheard } = this.device ?? {}
    const isComplete = this.state === 'complete'
    return [
      isComplete && isUnheard ? t('reader.unheard') : '',
      onlyHere ? t('reader.onlyHere', { count: onlyHere }) : '',
      isComplete && readBefore ? t('reader.readBefore', { count: readBefore }) : '',
      isComplete && leftOut ? t('reader.leftOut', { count: leftOut }) : '',
      missed ? t('reader.missed', { count: missed }) : '',
    ].filter(Boolean)
  }

  private show(): void {
    const { state, count, element, deviceState, hasChoice, noNames } = this
    const askAgain = this.lookedUp?.is === 'lost' ? this.lookUp : undefined
    const { notes } = this
    render(readerView({ state, count, deviceState, hasChoice, noNames, askAgain, notes }), element)
    element.dataset.state = state
    element.dataset.device = deviceState ?? 'none'
    if (this.shownState === state) return
    this.shownState = state
    this.options.onChange?.()
  }
}

const faultyText = (count: number) =>
  t(
    'reader.faulty',
    '注意：有{{count}}个芯片编号异常，可能是扫描到了其他非布草的芯片，系统已做忽略！',
    { count },
  )
