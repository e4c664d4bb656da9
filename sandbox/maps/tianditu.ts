// Stands in for the Tianditu map script: the calls that the client makes of it, on ground of our own.
import { addressOf, findPlaces, Plane, type Point, type SamplePlace } from './plane'

/**
 * Puts a T object on the window whose map, marks, lines and searches work on a Plane and the
 * sample places. An overlay draws itself: the map hands its plane to the overlay's show method.
 * Positions carry plain number fields, even when made from text, so they pass as the plane's
 * points unchanged. A search first tries the fixed answers for certain words and then the sample
 * places, and each result reaches the client through its onSearchComplete callback.
 */
class LngLat {
  readonly lng: number
  readonly lat: number
  constructor(lng: number | string, lat: number | string) {
    this.lng = Number(lng)
    this.lat = Number(lat)
  }
  getLng = () => this.lng
  getLat = () => this.lat
}

const asLngLat = ({ lng, lat }: Point) => new LngLat(lng, lat)

class TMap {
  readonly plane: Plane
  constructor(element: HTMLElement) {
    this.plane = new Plane(element)
  }
  centerAndZoom = (centre: LngLat, zoom: number) => this.plane.change(centre, zoom)
  /**
   * Setting the same centre again redraws the map at the element's present size; the plane then
   * tells moveend as well.
   */
  checkResize = () => this.plane.change(this.plane.centre)
  getCenter = () => asLngLat(this.plane.centre)
  getZoom = () => this.plane.zoom
  getViewport(points: LngLat[]) {
    const { centre, zoom } = this.plane.around(points)
    return { center: asLngLat(centre), zoom }
  }
  addEventListener = (event: 'dragend', handler: () => void) => this.plane.on(event, handler)
  addOverLay = (overlay: Marker | Polyline) => overlay.show(this.plane)
  clearOverLays = () => this.plane.clear()
}

class Marker {
  /**
   * Known once the marker is shown; until then opening an info window does nothing.
   */
  private plane?: Plane
  private onClick = () => {}
  constructor(private readonly at: LngLat) {}
  show(plane: Plane) {
    this.plane = plane
    // The handler is looked up at the tap, so it may be set after the marker was shown.
    plane.mark(this.at, () => this.onClick())
  }
  addEventListener(_: 'click', handler: () => void) {
    this.onClick = handler
  }
  openInfoWindow = (info: InfoWindow) => this.plane?.info(this.at, info.content)
}

class InfoWindow {
  constructor(readonly content: HTMLElement) {}
}

class Polyline {
  constructor(private readonly points: LngLat[]) {}
  show = (plane: Plane) => plane.line(this.points)
}

class Geocoder {
  getLocation(at: LngLat, answer: (result: object) => void) {
    // Answers after the call has returned, so the client can't count on the address in its next
    // line.
    setTimeout(() => answer({ getStatus: () => '0', getAddress: () => addressOf(at) }), 50)
  }
}

/** Besides places, the kinds of answer that the service gives to words of other kinds. */
const otherAnswers: [words: RegExp, type: number, answer: object][] = [
  [
    /^(超市|银行)$/,
    2,
    {
      getStatistics: () => ({
        priorityCitys: [
          { name: '杭州市', count: '128' },
          { name: '湖州市', count: '36' },
        ],
        allAdmins: [
          { name: '江苏省', count: '310', childAdmins: [{ name: '苏州市', count: '120' }] },
        ],
      }),
    },
  ],
  [
    /^\S{2,3}[市区]$/,
    3,
    {
      getArea: () => ({
        lonlat: '120.05,30.25',
        points: [{ region: '119.9 30.1,120.2 30.12,120.25 30.35,120 30.42,119.9 30.1' }],
      }),
    },
  ],
  [/^路$/, 4, { getSuggests: () => [{ name: '澜汀路', address: '杭州市余杭区' }] }],
  [/公交|^\d+路$/, 5, { getLineData: () => [{ name: '12路', stationNum: '23' }] }],
]

/**
 * Gives each result all of these getters, so a client may ask any of them; those that don't belong
 * to the kind of result say false.
 */
const nothing = {
  getPois: () => false,
  getStatistics: () => false,
  getArea: () => false,
  getSuggests: () => false,
  getLineData: () => false,
}

class LocalSearch {
  /**
   * All hits of the last place search, from which the pages are cut and the counts taken.
   */
  private found: SamplePlace[] = []
  private page = 1
  constructor(
    _: TMap,
    private readonly options: { pageCapacity: number; onSearchComplete(result: object): void },
  ) {}

  async search(words: string) {
    // These words never reach the sample places: “12路” gets the answer with a line, “杭州市” the one
    // with an area. The first pattern that fits decides.
    const other = otherAnswers.find(([pattern]) => pattern.test(words))
    if (other) {
      const [, type, answer] = other
      return this.answer({ getResultType: () => type, getPrompt: () => '', ...answer })
    }
    this.found = await findPlaces(words)
    if (this.found.length) return this.gotoPage(1)
    const prompt = { type: '2', admins: [{ name: '杭州市' }], DidYouMean: '' }
    // Without a hit the result carries a prompt with a city instead of places.
    this.answer({ getResultType: () => 4, getPrompt: () => [prompt] })
  }

  gotoPage(page: number) {
    this.page = page
    const { pageCapacity } = this.options
    // Pages count from 1: with a capacity of 10, page 2 holds the hits at 10 to 19. A page past
    // the end is empty.
    const places = this.found.slice((page - 1) * pageCapacity, page * pageCapacity)
    const pois = places.map(({ name, address, lng, lat }) => ({
      name,
      address,
      lonlat: `${lng},${lat}`,
    }))
    this.answer({ getResultType: () => 1, getPrompt: () => '', getPois: () => pois })
  }

  /**
   * The result is spread last, so its getters replace the ones that say false. The delay lets the
   * caller finish first, even for fixed answers.
   */
  private answer = (result: object) =>
    setTimeout(() => this.options.onSearchComplete({ ...nothing, ...result }), 50)

  getCountNumber = () => this.found.length
  /**
   * A page that is only partly filled counts too: 23 hits at 10 a page make 3.
   */
  getCountPage = () => Math.ceil(this.found.length / this.options.pageCapacity)
  getPageIndex = () => this.page
}

Object.assign(window, {
  T: { Map: TMap, LngLat, Marker, InfoWindow, Polyline, Geocoder, LocalSearch },
})
