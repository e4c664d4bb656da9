// The ground that the stand-ins for map services draw on: streets that nobody built, with the sample companies in
// their places. It can be dragged, zoomed by wheel or double tap, and carries marks.

export interface Point {
  /**
   * Degrees, growing eastwards: -180 lies at the left edge of the projected world, 180 at the
   * right.
   */
  lng: number
  /**
   * Degrees, growing northwards, while y on the screen grows southwards. The poles themselves have
   * no finite place in the projection.
   */
  lat: number
}

export interface SamplePlace extends Point {
  name: string
  address: string
}

const TILE = 256

/** Web maps' usual projection: the world is a square of 256 pixels at zoom 0. */
const project = ({ lng, lat }: Point, zoom: number) => {
  // The side doubles with each zoom step: 512 pixels at zoom 1, 2048 at zoom 3. Longitude 90 at
  // zoom 1 lies at x = 270 / 360 * 512 = 384.
  const size = TILE * 2 ** zoom
  const sine = Math.sin((lat * Math.PI) / 180)
  return {
    x: ((lng + 180) / 360) * size,
    y: (0.5 - Math.log((1 + sine) / (1 - sine)) / (4 * Math.PI)) * size,
  }
}
/**
 * The inverse of project at the same zoom. Half the side as y gives sinh(0), which is latitude 0,
 * the equator.
 */
const unproject = (x: number, y: number, zoom: number): Point => {
  const size = TILE * 2 ** zoom
  const lat = Math.atan(Math.sinh(Math.PI * (1 - (2 * y) / size))) * (180 / Math.PI)
  return { lng: (x / size) * 360 - 180, lat }
}

type PlaneEvent = 'dragend' | 'moveend' | 'zoomend'

export class Plane {
  /**
   * Only a start value: the owner is expected to call change, which also brings the zoom into its
   * limits.
   */
  centre: Point = { lng: 0, lat: 0 }
  zoom = 1
  private readonly canvas = document.createElement('canvas')
  /**
   * A point in the middle of the element without a size of its own, so a mark's left and top are
   * simply its distance from the centre.
   */
  private readonly over = document.createElement('div')
  private marks: { at: Point; element: HTMLElement }[] = []
  private lines: Point[][] = []
  private readonly handlers: [PlaneEvent, () => void][] = []
  /** Of the page that shows it, which isn't always the one whose script draws it. */
  private readonly page: Window

  constructor(private readonly element: HTMLElement) {
    this.page = element.ownerDocument.defaultView!
    element.style.cssText += ';overflow:hidden;touch-action:none;cursor:grab'
    // The canvas and the marks are placed absolutely and need a positioned parent; a position that
    // the page chose itself is left alone.
    if (getComputedStyle(element).position === 'static') element.style.position = 'relative'
    this.canvas.style.cssText = 'position:absolute;top:0;left:0;width:100%;height:100%'
    this.over.style.cssText = 'position:absolute;top:50%;left:50%'
    element.append(this.canvas, this.over)
    element.addEventListener('pointerdown', (event) => this.drag(event))
    element.addEventListener('dblclick', () => this.change(this.centre, this.zoom + 1))
    // Only the direction of the wheel counts: one event is one zoom step, however far it turned.
    // The centre stays, wherever the pointer is.
    element.addEventListener('wheel', (event) =>
      this.change(this.centre, this.zoom - Math.sign(event.deltaY)),
    )
    this.page.addEventListener('resize', () => this.draw())
  }

  on(event: PlaneEvent, handler: () => void): void {
    this.handlers.push([event, handler])
  }

  private tell(event: PlaneEvent): void {
    for (const [wanted, handler] of this.handlers) if (wanted === event) handler()
  }

  change(centre: Point, zoom = this.zoom): void {
    // Must be compared before the new zoom is stored.
    const zoomed = zoom !== this.zoom
    this.centre = centre
    // Zoom stays between 3 and 18; a wish for 19 gives 18.
    this.zoom = Math.min(18, Math.max(3, zoom))
    this.draw()
    // Told after the caller is done, and as one event: zoomend or moveend, not both.
    setTimeout(() => this.tell(zoomed ? 'zoomend' : 'moveend'))
  }

  private drag(start: PointerEvent): void {
    // Each move counts from where the drag began, so small errors don't add up. Pulling 10 pixels
    // to the right puts the centre 10 pixels further left.
    const from = project(this.centre, this.zoom)
    let moved = false
    const move = (event: PointerEvent) => {
      const x = event.clientX - start.clientX
      const y = event.clientY - start.clientY
      // Up to 3 pixels still pass for a tap, which tells no event. Once it is a drag it stays one,
      // even if the pointer returns.
      moved ||= Math.abs(x) + Math.abs(y) > 3
      this.centre = unproject(from.x - x, from.y - y, this.zoom)
      this.draw()
    }
    const end = () => {
      this.page.removeEventListener('pointermove', move)
      this.page.removeEventListener('pointerup', end)
      if (!moved) return
      this.tell('dragend')
      this.tell('moveend')
    }
    // Listening on the window keeps the drag going when the pointer leaves the map. The end takes
    // both listeners away, or later pointer moves would still shift the centre.
    this.page.addEventListener('pointermove', move)
    this.page.addEventListener('pointerup', end)
  }

  /** The view that holds all these points. */
  around(points: Point[]): { centre: Point; zoom: number } {
    // Needs at least one point; without any, the smallest and largest values are infinite and the
    // centre is NaN.
    const lngs = points.map((point) => point.lng)
    const lats = points.map((point) => point.lat)
    const [west, east] = [Math.min(...lngs), Math.max(...lngs)]
    const [south, north] = [Math.min(...lats), Math.max(...lats)]
    const centre = { lng: (west + east) / 2, lat: (south + north) / 2 }
    let zoom = 18
    // Goes outwards from the closest zoom and stops at the first where the box fits. A box 0.1
    // degrees wide takes about 583 pixels at zoom 13 and 291 at zoom 12, so an element 400 wide
    // gets 12 if the height fits too. Zoom 3 is taken even when the box doesn't fit.
    for (; zoom > 3; zoom--) {
      const from = project({ lng: west, lat: north }, zoom)
      const to = project({ lng: east, lat: south }, zoom)
      const { clientWidth, clientHeight } = this.element
      if (to.x - from.x < clientWidth && to.y - from.y < clientHeight) break
    }
    return { centre, zoom }
  }

  mark(at: Point, onTap: () => void): void {
    // Has to be a button: info tells marks from its own windows by the tag.
    const element = document.createElement('button')
    element.title = 'mark'
    // The negative margin is half the width and sets the middle of the dot on its point.
    element.style.cssText =
      'position:absolute;width:18px;height:18px;margin:-9px;padding:0;border:3px solid #fff;border-radius:50%;background:#d33;box-shadow:0 1px 4px #0007'
    element.onclick = onTap
    this.add(at, element)
  }

  /** Opens a small window with a service's content at a point. */
  info(at: Point, content: HTMLElement): void {
    const element = document.createElement('div')
    // The shift by its own height puts the lower edge at the point, and 48 pixels more keep the
    // mark below it visible.
    element.style.cssText =
      'position:absolute;width:200px;margin-left:-100px;padding:8px 10px;border-radius:8px;background:#fff;box-shadow:0 2px 10px #0005;font-size:13px;transform:translateY(-100%) translateY(-48px)'
    element.append(content)
    // One small window at a time: an earlier one, known by its DIV tag, leaves both the page and
    // the list.
    this.marks = this.marks.filter((mark) => {
      if (mark.element.tagName === 'DIV') mark.element.remove()
      return mark.element.tagName !== 'DIV'
    })
    this.add(at, element)
  }

  private add(at: Point, element: HTMLElement): void {
    this.marks.push({ at, element })
    this.over.append(element)
    this.draw()
  }

  line(points: Point[]): void {
    this.lines.push(points)
    this.draw()
  }

  clear(): void {
    for (const { element } of this.marks) element.remove()
    this.marks = []
    this.lines = []
    this.draw()
  }

  private draw(): void {
    const { clientWidth: width, clientHeight: height } = this.element
    // Setting the size also empties the canvas and resets its pen, so the scale and the shift
    // below start afresh on each draw.
    Object.assign(this.canvas, {
      width: width * devicePixelRatio,
      height: height * devicePixelRatio,
    })
    const pen = this.canvas.getContext('2d')!
    const middle = project(this.centre, this.zoom)
    const place = (point: Point) => {
      const { x, y } = project(point, this.zoom)
      return { x: x - middle.x, y: y - middle.y }
    }
    // From here on lengths are CSS pixels: at a ratio of 2, a map 400 wide has a canvas of 800.
    pen.scale(devicePixelRatio, devicePixelRatio)
    pen.fillStyle = '#f1eee6'
    pen.fillRect(0, 0, width, height)
    // Moves the origin to the middle, where the places are counted from; the background above
    // still needed the corner.
    pen.translate(width / 2, height / 2)
    this.drawStreets(pen, middle, width, height)
    pen.strokeStyle = 'blue'
    pen.lineWidth = 3
    // Set after the streets, which are drawn solid.
    pen.setLineDash([8, 6])
    for (const line of this.lines) {
      pen.beginPath()
      for (const { x, y } of line.map(place)) pen.lineTo(x, y)
      pen.stroke()
    }
    for (const { at, element } of this.marks) {
      const { x, y } = place(at)
      element.style.left = `${x}px`
      element.style.top = `${y}px`
    }
  }

  private drawStreets(
    pen: CanvasRenderingContext2D,
    middle: { x: number; y: number },
    width: number,
    height: number,
  ): void {
    // In pixels at every zoom, so the streets follow a drag but don't keep their places when the
    // zoom changes.
    const step = 90
    const street = (number: number, from: [number, number], to: [number, number]) => {
      // Goes by the street's number in the world, not on the screen, so a wide street stays wide
      // while it is dragged.
      const wide = number % 5 === 0
      pen.strokeStyle = wide ? '#fbd98a' : '#fff'
      pen.lineWidth = wide ? 12 : 5
      pen.beginPath()
      pen.moveTo(...from)
      pen.lineTo(...to)
      pen.stroke()
    }
    // From the last street at or before the left edge to the right edge: a middle of 1000 and a
    // width of 400 give streets 8 to 13, at 720 to 1170.
    for (let x = Math.floor((middle.x - width / 2) / step); x * step < middle.x + width / 2; x++) {
      const at = x * step - middle.x
      street(x, [at, -height], [at + 30, height])
    }
    for (
      let y = Math.floor((middle.y - height / 2) / step);
      y * step < middle.y + height / 2;
      y++
    ) {
      const at = y * step - middle.y
      street(y, [-width, at], [width, at])
    }
  }
}

/**
 * The promise itself is kept, so searches that run at the same time share one request.
 */
let places: Promise<SamplePlace[]> | undefined

/** The sample companies whose name or address holds one of the words. */
export async function findPlaces(words: string): Promise<SamplePlace[]> {
  places ??= fetch('/sandbox/places').then((answer) => answer.json())
  // Empty parts must go, since every name contains the empty text. Words of nothing but spaces or
  // commas find nothing.
  const parts = words.split(/[\s,，]+/).filter(Boolean)
  const all = await places
  return all.filter(({ name, address }) =>
    parts.some((part) => `${name}${address}`.includes(part) || part.includes(name)),
  )
}

/**
 * Made from the coordinates in hundredths of a degree: 120.021563 and 30.274172 give the numbers
 * 12002 and 3027. Points close together can share an address.
 */
export const addressOf = ({ lng, lat }: Point): string =>
  `沙盒市示例区${Math.abs(Math.round(lng * 100))}路${Math.abs(Math.round(lat * 100))}号`
