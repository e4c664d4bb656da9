// Pull down at the top to load a list again; reach its end to load the next page.

const captions = {
  refresh: 'refresh',
  more: 'load more data',
  loading: 'loading',
  end: 'no more data',
}

interface PullOptions {
  down?: (control: PullRefresh) => void
  up?: (control: PullRefresh) => void
}

/** How far the circle has to come down before letting go loads the list again. */
const enough = 56

export class PullRefresh {
  /** The list's area: what scrolls, or a part of the page when the page scrolls. */
  readonly element: HTMLElement
  private readonly options: PullOptions
  private readonly circle = document.createElement('div')
  private readonly foot = document.createElement('button')
  private refreshing = false
  private state: 'more' | 'loading' | 'end' = 'more'

  constructor(area: HTMLElement, options: PullOptions) {
    this.element = area
    this.options = options
    this.circle.className = 'pull-circle'
    this.circle.innerHTML = '<b><i class="spinner"></i></b>'
    this.circle.title = captions.refresh
    this.foot.type = 'button'
    this.foot.className = 'pull-more'
    this.foot.onclick = () => this.loadMore()
    this.show('more')
    if (options.down) this.watchPull()
    if (options.up) this.watchEnd()
  }

  /** The list has been loaded again. */
  endDown(): void {
    this.refreshing = false
    this.moveCircle(0)
    this.place()
  }

  /** There may be more pages again. */
  reset(): void {
    this.show('more')
  }

  /** The next page has come, or has failed to: the end can ask again unless no more follow. */
  endUp(noMore: boolean): void {
    this.show(noMore ? 'end' : 'more')
  }

  /**
   * Loads on until the list fills its place: one that doesn't scroll has no end to be reached. Asked of a page that is
   * still to be laid out, its height would cost a slow phone a second layout.
   */
  fill(): void {
    requestAnimationFrame(() => setTimeout(() => this.below <= 0 && this.loadMore()))
  }

  private get scroller(): Element {
    const { overflowY } = getComputedStyle(this.element)
    return /auto|scroll/.test(overflowY) ? this.element : document.scrollingElement!
  }

  private show(state: typeof this.state) {
    this.state = state
    this.foot.textContent = captions[state]
    this.foot.disabled = state !== 'more'
    this.place()
  }

  /** To be called when rows were drawn: the area may have been emptied, or say itself that there is nothing. */
  place(): void {
    if (this.options.down && !this.circle.isConnected) this.element.prepend(this.circle)
    if (this.options.up && this.element.lastElementChild !== this.foot)
      this.element.append(this.foot)
    this.foot.hidden = !!this.element.querySelector('.state-box')
  }

  private moveCircle(way: number) {
    this.circle.style.transform = way ? `translateY(${way}px)` : ''
    this.circle.classList.toggle('ready', way >= enough)
    this.circle.classList.toggle('turning', this.refreshing)
  }

  private refresh() {
    if (this.refreshing) return
    this.refreshing = true
    this.place()
    this.moveCircle(enough)
    this.options.down?.(this)
  }

  private watchPull() {
    const area = this.element
    const passive = { passive: true }
    let start: Touch | undefined
    let way = 0
    area.addEventListener(
      'touchstart',
      ({ touches }) => {
        start =
          !this.refreshing && touches.length === 1 && this.scroller.scrollTop <= 0
            ? touches[0]
            : undefined
        way = 0
      },
      passive,
    )
    area.addEventListener(
      'touchmove',
      ({ touches }) => {
        if (!start) return
        const down = touches[0]!.clientY - start.clientY
        const aside = Math.abs(touches[0]!.clientX - start.clientX)
        if (!way && (aside > Math.abs(down) || this.scroller.scrollTop > 0)) {
          start = undefined
          return
        }
        // The circle follows the finger ever more slowly.
        way = Math.max(0, 110 * (1 - Math.exp(-down / 160)))
        this.moveCircle(way)
      },
      passive,
    )
    const release = ({ type }: Event) => {
      if (start && type === 'touchend' && way >= enough) this.refresh()
      else if (start) this.moveCircle(0)
      start = undefined
    }
    area.addEventListener('touchend', release, passive)
    area.addEventListener('touchcancel', release, passive)

    // A wheel that is turned up when the list already stands at its top.
    let turned = 0
    let last = Number.NEGATIVE_INFINITY
    area.addEventListener(
      'wheel',
      ({ deltaY, timeStamp }) => {
        if (timeStamp - last > 300) turned = this.scroller.scrollTop <= 0 ? 0 : Number.NaN
        last = timeStamp
        turned += deltaY
        // Away from the top it is no number, and never far enough.
        if (!(turned <= -300)) return
        turned = Number.NaN
        this.refresh()
      },
      passive,
    )
  }

  private watchEnd() {
    // Scrolling of the area and of the page both pass here.
    document.addEventListener('scroll', () => this.below < 300 && this.loadMore(), {
      capture: true,
      passive: true,
    })
  }

  /** How much of the list lies below the edge of the screen. */
  private get below(): number {
    if (!this.element.offsetParent) return Number.POSITIVE_INFINITY
    const { scroller } = this
    return scroller === this.element
      ? scroller.scrollHeight - scroller.scrollTop - scroller.clientHeight
      : this.element.getBoundingClientRect().bottom - innerHeight
  }

  private loadMore() {
    if (this.state !== 'more') return
    this.show('loading')
    this.options.up?.(this)
  }
}
