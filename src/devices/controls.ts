import { SECOND_TAP } from '#kit'
import type { ChipDeviceOptions, ReaderState } from './chipDevice'

type Button = 'btnRead' | 'btnStop' | 'btnClear' | 'btnSearchDevice'

/** The elements of a screen that a reader fills and binds. They are looked up when needed, so they may come late. */
export class ReaderControls {
  isReading = false
  private readTapAt = 0

  constructor(
    private readonly options: ChipDeviceOptions,
    private readonly words: { idle: string; reading: string },
  ) {}

  element(name: 'tagId' | 'countTagId' | 'deviceBoxId' | Button): HTMLElement | null {
    const id = this.options[name]
    return id ? document.getElementById(id) : null
  }

  get devices(): HTMLSelectElement | null {
    return this.element('deviceBoxId') as HTMLSelectElement | null
  }

  onTap(taps: Partial<Record<Button, () => void>>): void {
    document.addEventListener('click', (event) => {
      for (const [name, tap] of Object.entries(taps)) {
        if (!this.element(name as Button)?.contains(event.target as Node)) continue
        if (name === 'btnRead' && this.isSecondTap()) continue
        tap()
      }
    })
  }

  /** A wet finger easily taps twice: what the first tap has started, the second one would stop. */
  private isSecondTap(): boolean {
    const before = this.readTapAt
    this.readTapAt = Date.now()
    return this.readTapAt - before < SECOND_TAP
  }

  /** Says how far a reading has come; the button follows. Some readers go on when a reading is complete. */
  show(state: ReaderState, isReading = state === 'connecting' || state === 'reading'): void {
    this.isReading = isReading
    const button = this.element('btnRead')
    if (button) {
      if (isReading) button.setAttribute('status', 'reading')
      else button.removeAttribute('status')
      button.textContent = isReading ? this.words.reading : this.words.idle
    }
    this.options.onStateChange?.(state)
  }

  /** Until the reader is ready there is nothing to tap. */
  hideRead(text: string): void {
    const button = this.element('btnRead')
    if (button) {
      button.hidden = true
      button.textContent = text
    }
    this.options.onStateChange?.('starting')
  }

  showRead(): void {
    const button = this.element('btnRead')
    if (button) button.hidden = false
    this.show('idle')
  }

  /** The total stands smaller beside the count, where the reader tells it. */
  setCount(count: number, more?: number): void {
    this.options.onCount?.()
    const element = this.element('countTagId')
    if (!element) return
    element.textContent = String(count)
    const total = more === undefined ? 0 : count + more
    if (!total) return
    const rest = document.createElement('small')
    rest.textContent = `/${total}`
    element.append(rest)
  }

  setCodes(codes: string[]): void {
    const field = this.element('tagId') as HTMLInputElement | null
    if (field) field.value = codes.join(',')
  }

  /** Empties the element that some screens have beside the code field to list the codes. */
  clearView(): void {
    const view = document.getElementById(`${this.options.tagId}-view`)
    if (view) view.textContent = ''
  }
}
