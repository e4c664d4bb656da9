// The part of a screen that reads linen chips: a large count, one large button, and what else the reader needs.

import { type ChipDevice, type ChipDeviceOptions, initChipDevice, type ReaderState } from '#devices'
import { appRuntime } from '#host'
import { alert, confirm, hideProgress, render, showProgress, toast } from '#kit'
import {
  byId,
  chipDeviceType,
  getLoginInfo,
  isContentThere,
  keepWithPage,
  keptWithPage,
  mayBeStored,
  onLeave,
  t,
  wait,
  whenPutAway,
} from '#runtime'
import { leftOutText, readerView, waitingText } from './readerView'
import { faultyIn, Reading, type ReadingDraft, type ReadingState } from './reading'
import './chipReader.css'

export interface ChipReaderOptions<Found = unknown> {
  /** Another reader than the one that the app is made for. */
  device?: (options: ChipDeviceOptions) => ChipDevice
  /** Also takes codes that linen can't have. */
  takesAll?: boolean
  /** False keeps a reading from starting, as when something has to be chosen first. */
  onBeforeRead?(): boolean
  /**
   * The screen only looks at linen, or moves it. So `onRead` also gets what a stopped reading has brought, and the reader is
   * left empty: what it kept would be taken for the next screen's. Nothing is lost with the reading, so nobody is asked who
   * leaves; but it stays with the page, since 300 pieces aren't read again for a locked phone.
   */
  savesNothing?: boolean
  /**
   * Who leaves without saving gives up what was read, and the reader is done with it: the next screen would take it for its
   * own, and nothing there would tell. On other screens the next reading brings it again.
   */
  givesUpOnLeaving?: boolean
  /** A reading is complete, and has brought something. The codes are all since the last clear. */
  onRead?(codes: string[]): void
  /**
   * Asks the server what was read. Nothing comes back when the server didn't answer: nothing may be saved then,
   * and the panel offers to ask again.
   */
  lookUp?(codes: string[]): Promise<Found | undefined>
  /** What the server said of the codes that are here now. A promise lasts until the user has read what is wrong with them. */
  onFound?(found: Found): unknown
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
  /** Asked without an answer. */
  | { is: 'lost' }
  | { is: 'known'; found: Found }

const KEY = 'reading'
/** How long a save waits for a reader, which may be off or away. */
const PATIENCE = 5000

export class ChipReader<Found = unknown> {
  private readonly reading: Reading
  private readonly device: ChipDevice | null = null
  /** A sled is one of several around; what is built in is alone. */
  private readonly hasChoice: boolean
  private readonly element: HTMLElement
  /** What the reader itself is doing, if there is one. */
  private deviceState: ReaderState | undefined
  private shownState: ReadingState = 'empty'
  /** What the server was asked of the last complete reading, and has said. */
  private lookedUp: LookedUp<Found> | undefined
  /** What the screen makes of it. */
  private taken: unknown
  /** How many codes `onRead` has got: a reader may say several times that it has stopped. */
  private toldOf = 0
  /** What went out to be saved; nothing where the screen hasn't told that it does. */
  private sent: string[] | undefined
  /** A reader that is closed reports its codes once more, which concerns nobody then. */
  private isLeft = false
  /** The reader forgets what the screen goes on showing. */
  private isEmptying = false
  /** The screen is saving, or asks about it. */
  private isHeld = false
  /** It is cleared, and not by the user. */
  private isDiscarding = false
  /** It is off or away, as the last save has found: the next one doesn't wait for it again. */
  private isSilent = false

  /** Draws itself into an element of the screen. The link to the reader ends with the screen. */
  constructor(
    place: HTMLElement | string,
    private readonly options: ChipReaderOptions<Found> = {},
  ) {
    this.element = typeof place === 'string' ? byId(place) : place
    this.element.classList.add('chip-reader')
    this.reading = new Reading(options.takesAll)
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
        onBeforeRead: () => this.mayRead() && options.onBeforeRead?.() !== false,
        onBeforeClear: () => this.mayClear(),
        onCount: (codes, total, leftOut = 0) => {
          if (this.isResting) return
          this.reading.hear(codes, total)
          this.reading.leftOut = leftOut
          this.show()
        },
        onReceiveComplete: (list) => this.take(list),
        onReceiveTag: (list) => (list.length ? undefined : this.clearedByKey()),
        afterClear: () => this.isDiscarding || this.isLeft || this.cleared(),
        onStateChange: (state) => this.follow(state),
        onError: ({ code, message }) =>
          toast(`${t('reader.error', '连接设备出错:')}${code}, ${message}`, 'fail'),
      })
      if (options.savesNothing) {
        whenPutAway(this.keep)
        this.restore(keptWithPage(KEY))
      }
      onLeave((isForGood) => {
        this.keep()
        this.isLeft = true
        this.leaveBehind(isForGood)
        this.device?.closeConnection()
      })
    } else if (appRuntime()) {
      alert(this.noNames)
    }
  }

  /** A page that is loaded again goes on with what is here, and then it isn't left behind. */
  private leaveBehind(isForGood: boolean): void {
    const { savesNothing, givesUpOnLeaving } = this.options
    const isGivenUp = savesNothing ? isForGood : givesUpOnLeaving && !isContentThere()
    const { here, whole } = this.reading
    if (!isGivenUp || !here.length) return
    // What is only scanned since belongs to whatever is read next.
    if (here.length === whole.length) this.device?.doneWith(whole)
    else this.device?.clearTags()
  }

  private get noNames(): string {
    return this.options.noNames ?? t('common.msgNotSetDeviceTag')
  }

  /** Outside the app, or for a company without readers, something else has to be offered. */
  get isUsable(): boolean {
    return !!this.device
  }

  get stage(): Stage<Found> {
    const { state } = this.reading
    return (state === 'complete' && this.lookedUp) || { is: state }
  }

  /** What the server has said last; it stays in sight while more is read. What is saved goes by the `stage`. */
  get found(): Found | undefined {
    return this.lookedUp?.is === 'known' ? this.lookedUp.found : undefined
  }

  /** What may be saved: the codes of a complete reading, and none while a reading isn't complete. */
  get codes(): string[] {
    return this.reading.codes
  }

  /** What lies there, too, but isn't among the codes: it was dealt with before, or scanned since. */
  get leftOutText(): string | undefined {
    return [this.waitingText, leftOutText(this.reading)].filter(Boolean).join('\n') || undefined
  }

  /** What was scanned since the reading was complete. Whether that belongs to it or to the next, only the user knows. */
  private get waitingText(): string | undefined {
    return waitingText(this.reading, this.device?.missing)
  }

  /** Why nothing may be saved now, in words; nothing to say when a reading is complete, or when none was begun. */
  get fault(): string | undefined {
    const { here, of } = this.reading.count
    switch (this.stage.is) {
      case 'reading':
        return t('reader.msgReading')
      case 'unfinished':
        return t('reader.msgUnfinished', { read: of ? `${here}/${of}` : here })
      case 'asked':
        return t('reader.msgLookingUp')
      case 'lost':
        return t('reader.msgNotLookedUp')
    }
    return undefined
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

  /**
   * Before a save: ends a reading that would go on while linen lies there, and waits for what the server says of it. False
   * when the user has to read that first, and decides anew.
   */
  async finish(): Promise<boolean> {
    const { device, reading } = this
    if (!device?.readsOn || reading.state !== 'reading') return true
    const latest = Date.now() + PATIENCE
    const isOver = async () => {
      while (reading.state === 'reading' && Date.now() < latest) await wait(50)
    }
    device.stopRead()
    await showProgress(isOver())
    if (this.lookedUp?.is === 'asked') await this.lookedUp.answer
    const isTaken = Promise.resolve(this.taken).then(() => true)
    return Promise.race([isTaken, wait(0).then(() => false)])
  }

  /**
   * What was read goes out to be saved: what is scanned from now on belongs to the next. Nobody waits for the reader. If no
   * answer comes, nothing joins it until it has gone out again.
   */
  stop(): void {
    this.sent = this.reading.whole
    this.device?.stopRead()
  }

  /**
   * While the screen saves, or asks about it, the codes stay as they are. What is scanned meanwhile, also by the reader's own
   * key, stays in the reader, and is told of afterwards.
   */
  rest(isResting: boolean): void {
    this.isHeld = isResting
    if (isResting) this.device?.stopRead()
    else this.show()
  }

  /** What the reader does doesn't concern the screen now. */
  private get isResting(): boolean {
    return this.isHeld || this.isUnanswered
  }

  /** It may be stored as it went out, and more would go out as another one. */
  private get isUnanswered(): boolean {
    return !!this.sent?.length && mayBeStored()
  }

  private mayRead(): boolean {
    if (this.isUnanswered) alert(t('reader.msgUnanswered'))
    return !this.isResting
  }

  /**
   * While it rests: has the user agree to a save. A sled that nothing is linked to, as after the phone was locked, hasn't told
   * of what was scanned since. It may lie in the van, so it is looked for behind the question, which is put again if there is
   * more.
   */
  async asks(ask: () => Promise<boolean>): Promise<boolean> {
    const looking = this.codes.length && !this.isSilent && this.device?.lookForMore?.()
    if (!looking) return ask()
    const hasTold = Promise.race([looking.then(() => true), wait(PATIENCE)])
    const before = this.waitingText
    if (!(await ask())) return false
    this.isSilent = !(await showProgress(hasTold))
    return this.waitingText === before || ask()
  }

  /** Puts the last question before a save, if there is one, and names what was scanned since. It rests meanwhile. */
  async agrees(question?: string): Promise<boolean> {
    const { isHeld } = this
    if (!isHeld) this.rest(true)
    const isAgreed = await this.asks(async () => {
      const { waitingText } = this
      const asked = question ?? (waitingText && t('reader.askSave'))
      const said = [waitingText ?? [], asked ?? []].flat()
      return !asked || confirm(said, { title: t('common.msgTitle') })
    })
    if (!isHeld) this.rest(false)
    return isAgreed
  }

  /**
   * What went out is saved: the reader forgets it, and the next save begins with nothing. What was scanned since is that
   * one's, and stays in the reader. A sled forgets all that the screen has had of it, whatever the codes.
   */
  async saved(): Promise<void> {
    const codes = this.sent ?? this.reading.whole
    this.empty()
    if (!codes.length) return
    // Nobody has to wait for a reader that is off by now to learn that all is saved. Until then a second tap on the
    // button would only hear that nothing is read.
    await showProgress(Promise.race([this.device?.doneWith(codes), wait(2000)]))
  }

  /** What is here can't be used: the reader has to forget it, too, with all that was scanned since. */
  async discard(): Promise<void> {
    this.isDiscarding = true
    const cleared = this.device?.clearTags()
    this.isDiscarding = false
    this.forget()
    await Promise.race([cleared, wait(2000)])
  }

  /** Takes back what can't be used. The reader still has it, and the next reading brings it again. */
  forget(): void {
    this.device?.takeBack?.()
    this.empty()
  }

  private empty(): void {
    this.reading.clear()
    this.toldOf = 0
    this.sent = undefined
    this.dropQuestion()
    this.deviceState &&= 'idle'
    this.show()
  }

  /** Lets another screen read: the link is closed. False when the user keeps what is here, and the link with it. */
  async release(): Promise<boolean> {
    if (this.reading.here.length) {
      if (!(await this.mayClear())) return false
      const discarded = this.discard()
      this.options.onClear?.()
      await discarded
    }
    await this.device?.closeConnection()
    return true
  }

  /** For a draft, to be handed to `restore` after the page was loaded again; what is read then is added. */
  get draft(): ReadingDraft | undefined {
    const { draft } = this.reading
    // Once it is stored the server says something else of it, and other content would go out than the first time.
    const sent = this.sent && { found: this.found }
    return draft && { ...draft, fetched: this.device?.fetched, toldOf: this.toldOf, sent }
  }

  restore(draft: ReadingDraft | undefined): void {
    if (!draft) return
    this.reading.restore(draft)
    this.toldOf = draft.toldOf
    if (draft.fetched) this.device?.restore?.(draft.fetched)
    if (draft.sent) this.sent = this.reading.whole
    this.show()
    this.tellPart()
    const found = draft.sent?.found as Found | undefined
    if (this.isUnanswered && found) this.know(found)
    else this.lookUp()
    this.nameReplaced()
  }

  private keep = (): void => {
    if (this.options.savesNothing && !this.isLeft) keepWithPage(KEY, this.draft)
  }

  // What the reader tells

  private follow(state: ReaderState): void {
    if (this.isResting) return state === 'reading' ? void this.device?.stopRead() : undefined
    this.deviceState = state
    if (state === 'reading') this.isSilent = false
    if (state === 'connecting' || state === 'reading') this.reading.begin()
    else if (state === 'unfinished' || state === 'cutOff') this.reading.end(true)
    // What is complete is handed over next.
    else if (state !== 'stopping' && state !== 'complete') this.reading.end()
    this.show()
    this.tellPart()
  }

  private tellPart(): void {
    const { state, here } = this.reading
    if (!this.options.savesNothing || this.isLeft || state !== 'unfinished') return
    this.tell(here)
  }

  /** A part that is known already can turn out to be all. */
  private tell(codes: string[]): void {
    if (codes.length === this.toldOf) return
    this.toldOf = codes.length
    this.options.onRead?.(codes)
  }

  private take(list: string[]): void {
    if (this.isLeft || this.isResting) return
    const before = this.reading.whole
    if (!this.reading.complete(list)) {
      this.show()
      this.tellPart()
      return
    }
    const faulty = this.options.takesAll ? 0 : faultyIn(list)
    if (faulty) toast((this.options.faultyText ?? faultyText)(faulty))
    if (this.options.savesNothing && list.length) this.emptyDevice(list)
    if (!list.length) return this.show()
    // Whoever reads the same again wants it anew.
    if (this.reading.whole === before) this.toldOf = 0
    this.dropQuestion()
    this.tell(this.codes)
    this.lookUp()
    this.nameReplaced()
  }

  /** Before any of it is saved: it may be another customer's. */
  private async nameReplaced(): Promise<void> {
    const { replaced } = this.reading
    if (!replaced) return
    await alert(t('reader.msgReplaced', { ...replaced }))
    this.reading.replaced = undefined
    this.options.onChange?.()
  }

  /** What was read stays here. */
  private async emptyDevice(list: string[]): Promise<void> {
    this.isEmptying = true
    await this.device?.doneWith(list)
    this.isEmptying = false
  }

  /** Asks the server again: once it has been told more, it answers otherwise. */
  lookUp = async (): Promise<void> => {
    const { lookUp } = this.options
    this.dropQuestion()
    if (!lookUp || !this.codes.length) return this.show()
    const asked: LookedUp<Found> = { is: 'asked', answer: lookUp(this.codes) }
    this.lookedUp = asked
    this.show()
    const found = await showProgress(asked.answer, t('reader.lookingUp'))
    // More was read meanwhile, or what was read is cleared.
    if (this.lookedUp !== asked) return
    if (found) return this.know(found)
    // Nobody reads 300 pieces again because the connection was lost.
    this.lookedUp = { is: 'lost' }
    this.show()
  }

  private know(found: Found): void {
    this.lookedUp = { is: 'known', found }
    this.show()
    this.taken = this.options.onFound?.(found)
  }

  /** What it was about has changed: nobody waits for the answer any more, which may be long in coming. */
  private dropQuestion(): void {
    if (this.lookedUp?.is === 'asked') hideProgress(this.lookedUp.answer)
    this.lookedUp = undefined
  }

  private async mayClear(
    question = t('reader.askClear', { count: this.reading.count.here }),
  ): Promise<boolean> {
    return (
      this.reading.state === 'empty' ||
      confirm(question, { ok: t('reader.btnClear'), cancel: t('reader.btnKeep'), danger: true })
    )
  }

  /** The reader was cleared by its own key, or its battery was empty: what it had handed over is still here. */
  private async clearedByKey(): Promise<void> {
    const { here, of } = this.reading.count
    if (this.isLeft || this.isEmptying) return
    if (this.isResting) return this.reading.lose()
    if (!here) return this.forget()
    const missing = this.reading.state === 'complete' ? 0 : of - here
    const text = missing > 0 ? 'reader.askClearedTooEarly' : 'reader.askClearedByKey'
    if (await this.mayClear(t(text, { count: here, missing }))) this.cleared()
    else this.reading.lose()
  }

  private cleared(): void {
    this.forget()
    this.options.onClear?.()
  }

  // How it looks

  private show(): void {
    const { reading, element, deviceState: device, lookedUp, hasChoice, noNames } = this
    const { state } = reading
    const askAgain = lookedUp?.is === 'lost' ? this.lookUp : undefined
    const { leftOutText: leftOut } = this
    render(readerView({ reading, device, hasChoice, noNames, askAgain, leftOut }), element)
    element.dataset.state = state
    element.dataset.device = device ?? 'none'
    if (this.shownState === state) return
    this.shownState = state
    this.keep()
    this.options.onChange?.()
  }
}

const faultyText = (count: number) =>
  t(
    'reader.faulty',
    '注意：有{{count}}个芯片编号异常，可能是扫描到了其他非布草的芯片，系统已做忽略！',
    { count },
  )
