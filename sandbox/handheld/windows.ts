// The app's windows as the installed app keeps them: each shows a page of its own, is known by its id,
// and lies over those that were opened before it.
import { html, nothing, render } from 'lit-html'
import type { AppWaiting, AppWindow, AppWindowOptions, AppWindows } from '#host'
import { notices } from './notices'
import { screen } from './screen'

/** From the bottom to the front. */
const stack: DeviceWindow[] = []

export const frontWindow = (): DeviceWindow | undefined => stack[stack.length - 1]

/** The window that shows a page. */
export const windowOf = (page: Window): DeviceWindow | undefined =>
  stack.find((window) => window.frame.contentWindow === page)

class DeviceWindow implements AppWindow {
  readonly extras: Record<string, unknown>
  readonly titled: boolean
  readonly frame = document.createElement('iframe')
  /** Asked before the back key closes the window; each page that the window shows brings its own. */
  backHandlers: (() => boolean | undefined)[] = []
  /** Run once when the window comes to the front again. */
  returnHandlers: (() => void)[] = []
  private readonly element = document.createElement('section')
  private opening: AppWaiting | undefined
  private wasInFront = false

  constructor(
    readonly id: string,
    private readonly options: AppWindowOptions = {},
  ) {
    // Only data passes between windows: nothing of one page may live on in another.
    this.extras = JSON.parse(JSON.stringify(options.extras ?? {}))
    this.titled = options.title !== undefined
    this.frame.name = id
    const bar = html`<header>
      <button aria-label="Back" @click=${() => this.back()}></button>
      <h1>${options.title}</h1>
    </header>`
    render(html`${this.titled ? bar : nothing}${this.frame}`, this.element)
    this.element.className = 'window loading'
    screen.append(this.element)
    this.frame.addEventListener('load', () => this.show())
    stack.push(this)
  }

  get below(): DeviceWindow | undefined {
    return stack[stack.indexOf(this) - 1]
  }

  get url(): string {
    return this.frame.contentWindow?.location.href ?? ''
  }

  load(url: string): void {
    this.opening?.close()
    this.opening = notices.waiting(this.options.waiting ?? '')
    // Not a step in the browser's own history, whose way back leads out of the handheld.
    this.frame.contentWindow?.location.replace(url)
  }

  /** A window comes to the front once its page is there. */
  private show(): void {
    if (!this.opening) return
    this.opening.close()
    this.opening = undefined
    this.element.classList.remove('loading')
    stack.push(...stack.splice(stack.indexOf(this), 1))
    DeviceWindow.arrange()
  }

  back(): void {
    if (this.backHandlers.every((handler) => handler() !== false)) this.close()
  }

  close(): void {
    const place = stack.indexOf(this)
    if (place < 0) return
    stack.splice(place, 1)
    this.opening?.close()
    this.element.className = 'window loading'
    // The page that closes its window may still be at work.
    setTimeout(() => this.element.remove())
    DeviceWindow.arrange()
  }

  /** Lays the windows in their order and marks the one that the user sees. */
  private static arrange(): void {
    const shown = stack.filter(({ element }) => !element.classList.contains('loading'))
    shown.forEach((window, place) => {
      const { classList, style } = window.element
      const isFront = place === shown.length - 1
      const isBack = isFront && window.wasInFront && !classList.contains('front')
      style.zIndex = String(place)
      classList.toggle('front', isFront)
      window.wasInFront ||= isFront
      if (isBack) for (const handler of window.returnHandlers.splice(0)) handler()
    })
  }

  call(operation: string, ...values: unknown[]): void {
    const page = this.frame.contentWindow as unknown as Record<string, unknown> | null
    const called = page?.[operation]
    if (typeof called === 'function') called(...JSON.parse(JSON.stringify(values)))
  }
}

export function openWindow(id: string, url: string, options?: AppWindowOptions): DeviceWindow {
  const window = stack.find((open) => open.id === id) ?? new DeviceWindow(id, options)
  window.load(url)
  return window
}

export function closeWindows(): void {
  for (const window of [...stack]) window.close()
}

/** The window services of a page. */
export const windowsFor = (current: DeviceWindow): AppWindows => ({
  current: () => current,
  get: (id) => stack.find((window) => window.id === id),
  open: openWindow,
  onBack: (handler) => void current.backHandlers.push(handler),
  onReturn: (handler) => void current.returnHandlers.push(handler),
})
