// Shows a PDF document of the server, page below page. Only what is near the view is drawn, and always as finely as
// the screen can show: also when one page is several screens wide.
import './document.css'
import { html, render, stateBox } from '#kit'
import { getLocalPathPrefix, makeAjaxUrl, t, UrlParam } from '#runtime'
import { downloadFile, withToken } from '#runtime/files'
import type { PDFDocumentProxy, PDFPageProxy } from './renderer'
import RendererWorker from './worker?worker'

interface DocumentOptions {
  /** How much one step enlarges, and the smallest size; 1 is the width of the screen. */
  step: number
  least: number
  /** Whether two fingers enlarge too. */
  pinch: boolean
  failed: string
}

/** Pixels that a weak handheld still draws at once. */
const MOST_PIXELS = 6_000_000
/** Fingers never keep their distance exactly. */
const TREMBLE = 16

async function startRenderer() {
  const worker = new RendererWorker()
  /** It needn't start, and can break off at any time. */
  const failure = new Promise<never>((_, fail) => worker.addEventListener('error', fail))
  // That can be before anybody listens.
  failure.catch(() => {})
  return { code: await import('./renderer'), worker, failure }
}

let renderer: ReturnType<typeof startRenderer> | undefined

/** Begins to load the renderer, the largest part of what a document needs. */
export function prepareDocument(): typeof renderer & object {
  renderer ??= startRenderer()
  return renderer
}

class Refused extends Error {}

/**
 * Contracts, delivery notes and supply orders. Whoever opens a link to this screen asks for what it names in their own
 * name: any other call could change something.
 */
const isDocument = (path: string) =>
  /^\/(company\/contract(Order)?Info|fac\/facOrderInfo)\/viewPdf\/\d+$/.test(path)

async function fetchFile(path: string): Promise<ArrayBuffer> {
  if (!isDocument(path)) throw new Refused('')
  const response = await fetch(withToken(makeAjaxUrl(path)))
  if (!response.ok) throw new Refused(String(response.status))
  return response.arrayBuffer()
}

interface Region {
  left: number
  top: number
  width: number
  height: number
}

interface Sheet {
  number: number
  element: HTMLElement
  /** Height for a width of 1; of the first page until its own is known. */
  ratio: number
  page?: PDFPageProxy
  /** What of it is drawn, in parts of the page, and for which width. */
  drawn?: Region & { forWidth: number }
}

class DocumentView {
  private zoom = 1
  private sheets: Sheet[] = []
  private document: PDFDocumentProxy | undefined
  /** Further steps wait until the last one can be seen. */
  private settling = true
  private drawing = false

  constructor(
    private readonly area: HTMLElement,
    private readonly path: string,
    private readonly options: DocumentOptions,
  ) {
    area.classList.add('document')
    // The keyboard's arrows move it.
    area.tabIndex = 0
    area.addEventListener('scroll', () => this.draw(), { passive: true })
    addEventListener('resize', () => this.draw())
    if (options.pinch) this.watchFingers()
  }

  async load(): Promise<void> {
    render(stateBox('loading'), this.area)
    try {
      const [file, { code, worker, failure }] = await Promise.all([
        fetchFile(this.path),
        prepareDocument(),
      ])
      const parts = `${getLocalPathPrefix()}/html/pdfjs/view/`
      // Only a failure ends this: further pages need the worker as long as the document is shown.
      await Promise.all([failure, this.show(code.read(file, parts, worker))])
    } catch (error) {
      this.stop()
      const status = error instanceof Refused ? error.message : ''
      render(
        stateBox('failed', this.options.failed + status, () => this.load()),
        this.area,
      )
    }
  }

  /** The next try begins with a renderer of its own: this one may be broken, and what it was drawing may never end. */
  private stop(): void {
    renderer?.then(({ worker }) => worker.terminate()).catch(() => {})
    renderer = undefined
    this.document = undefined
    this.sheets = []
    this.drawing = false
  }

  private async show(reading: Promise<PDFDocumentProxy>): Promise<void> {
    this.document = await reading
    const { width, height } = (await this.document.getPage(1)).getViewport({ scale: 1 })
    this.place(this.document.numPages, height / width)
    await this.draw()
  }

  private place(count: number, ratio: number): void {
    const numbers = Array.from({ length: count }, (_, index) => index + 1)
    render(html`${numbers.map(() => html`<div class="document-page"></div><hr />`)}`, this.area)
    this.sheets = [...this.area.querySelectorAll<HTMLElement>('.document-page')].map(
      (element, index) => ({ number: index + 1, element, ratio }),
    )
    this.layOut()
  }

  private layOut(): void {
    for (const { element, ratio } of this.sheets) {
      element.style.width = `${this.zoom * 100}%`
      element.style.paddingBottom = `${this.zoom * ratio * 100}%`
    }
  }

  /** Enlarges by so many steps, or shrinks. What was in the middle of the view stays there. */
  async resize(steps: number): Promise<void> {
    if (!this.document || this.settling) return
    const zoom = Math.max(this.options.least, this.zoom + this.options.step * steps)
    if (zoom === this.zoom) return
    this.settling = true
    const { area } = this
    const x = (area.scrollLeft + area.clientWidth / 2) / area.scrollWidth
    const y = (area.scrollTop + area.clientHeight / 2) / area.scrollHeight
    this.zoom = zoom
    this.layOut()
    area.scrollLeft = x * area.scrollWidth - area.clientWidth / 2
    area.scrollTop = y * area.scrollHeight - area.clientHeight / 2
    await this.draw()
  }

  private watchFingers(): void {
    let start = 0
    let end = 0
    const distance = ({ touches: [one, two] }: TouchEvent) =>
      one && two ? Math.hypot(one.clientX - two.clientX, one.clientY - two.clientY) : 0
    this.area.addEventListener('touchstart', (event) => {
      start = end = distance(event)
    })
    this.area.addEventListener('touchmove', (event) => {
      end = distance(event)
    })
    this.area.addEventListener('touchend', () => {
      const grown = start && end ? end - start : 0
      start = end = 0
      if (Math.abs(grown) > TREMBLE) this.resize(Math.sign(grown))
    })
  }

  /** Draws what is missing in the view, then what lies next to it. */
  private async draw(): Promise<void> {
    if (this.drawing || !this.document) return
    this.drawing = true
    for (let next = this.next(); next; next = this.next()) {
      if (!next.inView) this.settling = false
      await this.drawSheet(next.sheet, next.region)
    }
    this.settling = false
    this.drawing = false
  }

  private next(): { sheet: Sheet; region: Region; inView: boolean } | undefined {
    const view = this.area.getBoundingClientRect()
    const near: { sheet: Sheet; region: Region; inView: boolean }[] = []
    for (const sheet of this.sheets) {
      const box = sheet.element.getBoundingClientRect()
      const away = Math.max(view.top - box.bottom, box.top - view.bottom)
      if (away > 2 * view.height) clear(sheet)
      else if (away < view.height) {
        const region = this.regionOf(box, view)
        // Of a page larger than the view only what can be seen.
        if (region.width && region.height && !covers(sheet, region, box.width))
          near.push({ sheet, region, inView: away < 0 })
      }
    }
    return near.find(({ inView }) => inView) ?? near[0]
  }

  /** The part of a page to draw: all of it, or the view with some of its surroundings. */
  private regionOf(box: DOMRect, view: DOMRect): Region {
    const pixels = box.width * box.height * devicePixelRatio ** 2
    if (pixels <= MOST_PIXELS) return { left: 0, top: 0, width: 1, height: 1 }
    const between = (value: number) => Math.min(1, Math.max(0, value))
    const left = between((view.left - box.left) / box.width)
    const top = between((view.top - box.top) / box.height)
    const width = between((view.right - box.left) / box.width) - left
    const height = between((view.bottom - box.top) / box.height) - top
    return { left, top, width, height }
  }

  private async drawSheet(sheet: Sheet, wanted: Region): Promise<void> {
    const page = (sheet.page ??= await this.document!.getPage(sheet.number))
    const size = page.getViewport({ scale: 1 })
    if (sheet.ratio !== size.height / size.width) {
      sheet.ratio = size.height / size.width
      this.layOut()
    }
    const forWidth = sheet.element.getBoundingClientRect().width
    const region = widen(wanted)
    const viewport = page.getViewport({ scale: (forWidth * devicePixelRatio) / size.width })
    const canvas = document.createElement('canvas')
    canvas.width = Math.round(viewport.width * region.width)
    canvas.height = Math.round(viewport.height * region.height)
    const shift = [1, 0, 0, 1, -viewport.width * region.left, -viewport.height * region.top]
    await page.render({ canvas, viewport, transform: shift }).promise
    for (const side of ['left', 'top', 'width', 'height'] as const) {
      canvas.style[side] = `${region[side] * 100}%`
    }
    clear(sheet)
    sheet.element.append(canvas)
    sheet.drawn = { ...region, forWidth }
  }
}

/** A quarter more on each side, so that a short scroll finds it drawn. */
function widen({ left, top, width, height }: Region): Region {
  const from = (start: number, length: number) => Math.max(0, start - length / 4)
  const to = (start: number, length: number) => Math.min(1, start + length * 1.25)
  return {
    left: from(left, width),
    top: from(top, height),
    width: to(left, width) - from(left, width),
    height: to(top, height) - from(top, height),
  }
}

function covers({ drawn }: Sheet, { left, top, width, height }: Region, forWidth: number): boolean {
  if (!drawn || Math.abs(drawn.forWidth - forWidth) > 1) return false
  const slack = 0.001
  return (
    drawn.left <= left + slack &&
    drawn.top <= top + slack &&
    drawn.left + drawn.width >= left + width - slack &&
    drawn.top + drawn.height >= top + height - slack
  )
}

/** Gives the memory of its pixels back. */
function clear(sheet: Sheet): void {
  const canvas = sheet.element.querySelector('canvas')
  if (!canvas) return
  canvas.width = canvas.height = 0
  canvas.remove()
  sheet.drawn = undefined
}

/** The viewer screen: its buttons and the document that its address names. */
export function showDocument(options: Partial<DocumentOptions> = {}): void {
  document.body.classList.add('fills')
  const path = UrlParam.param('file') ?? ''
  const view = new DocumentView(document.querySelector('main')!, path, {
    step: 0.8,
    least: 1,
    pinch: true,
    failed: t('viewpdf.msgFailed', '获取合同信息出错 '),
    ...options,
  })
  const tap = (id: string, run: () => unknown) =>
    document.getElementById(id)?.addEventListener('click', run)
  tap('btnShrink', () => view.resize(-1))
  tap('btnEnlarge', () => view.resize(1))
  tap('btnDownload', () => isDocument(path) && downloadFile(makeAjaxUrl(path)))
  view.load()
}
