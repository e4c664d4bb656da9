// The Tianditu web map.
import { tiandituKey, tiandituUrl } from '#settings'
import { currentPosition } from '../currentPosition'
import type { Position } from '../position'
import type { CityMatches, MapSearchResult, Place, WebMap, WebMapOptions } from './map'
import { loadScript, placeInfo } from './script'

interface LngLat {
  getLng(): number
  getLat(): number
}
interface Marker {
  addEventListener(event: 'click', handler: () => void): void
  openInfoWindow(window: object): void
}
interface TMap {
  centerAndZoom(centre: LngLat, zoom: number): void
  /** Looks again how large the map's element is. */
  checkResize(): void
  getCenter(): LngLat
  getZoom(): number
  getViewport(points: LngLat[]): { zoom: number }
  addEventListener(event: string, handler: () => void): void
  addOverLay(overlay: object): void
  clearOverLays(): void
}
/**
 * Counts may come as numbers or as text; `readCity` makes numbers of them.
 */
interface City {
  name: string
  count: number | string
  childAdmins?: City[]
}
/** Texts for positions come as "longitude latitude" or with a comma, by the age of the record. */
interface LocalSearchResult {
  getResultType(): number | string
  /**
   * Without prompts this is an empty text, where the getters below answer false. `readResult`
   * replaces either with something empty by `||`.
   */
  getPrompt(): { type: number | string; admins?: { name: string }[]; DidYouMean?: string }[] | ''
  getPois(): { name: string; address?: string; lonlat: string }[] | false
  getStatistics(): { priorityCitys?: City[]; allAdmins?: City[] } | false
  getArea(): { lonlat?: string; points?: { region: string }[] } | false
  getSuggests(): { name: string; address?: string }[] | false
  getLineData(): { name: string; stationNum: number | string }[] | false
}
/**
 * The counts and the page belong to the search object, not to the result that it hands over.
 */
interface LocalSearch {
  search(words: string): void
  gotoPage(page: number): void
  getCountNumber(): number | string
  getCountPage(): number | string
  getPageIndex(): number | string
}
interface Tianditu {
  Map: new (element: HTMLElement) => TMap
  LngLat: new (longitude: number, latitude: number) => LngLat
  Marker: new (position: LngLat) => Marker
  InfoWindow: new (content: HTMLElement) => object
  Polyline: new (points: LngLat[], style: object) => object
  LocalSearch: new (
    map: TMap,
    options: { pageCapacity: number; onSearchComplete(result: LocalSearchResult): void },
  ) => LocalSearch
  Geocoder: new () => {
    getLocation(
      position: LngLat,
      answer: (result: { getStatus(): number | string; getAddress(): string }) => void,
    ): void
  }
}

declare global {
  interface Window {
    T?: Tianditu
  }
}

/**
 * Places on one page of a search: 23 matches would take three pages.
 */
const PAGE = 10
/** Nearer than this nobody finds their way around. */
const NEAREST = 15

/**
 * Both "116.4 39.9" and "116.4,39.9" give longitude 116.4 and latitude 39.9. A part that is
 * missing becomes 0, one that isn't a number becomes NaN.
 */
const readPoint = (text: string): Position => {
  const [longitude = 0, latitude = 0] = text.split(/[ ,]+/).map(Number)
  return { longitude, latitude }
}

/**
 * Calls itself for the districts; a city without `childAdmins` gets empty `parts`, which ends the
 * descent.
 */
const readCity = ({ name, count, childAdmins = [] }: City): CityMatches => ({
  name,
  count: Number(count),
  parts: childAdmins.map(readCity),
})

/**
 * Loads the script unless the page has it, then answers with functions around one map. They share
 * `localSearch` and `answer`, so a map has one current search at a time.
 */
export async function open(element: HTMLElement, { centre, zoom }: WebMapOptions): Promise<WebMap> {
  if (!window.T) {
    await loadScript(tiandituUrl, `tk=${encodeURIComponent(tiandituKey)}`)
  }
  const T = window.T!
  // Needs `T`, so it can only be made after the script has loaded.
  const point = ({ longitude, latitude }: Position) => new T.LngLat(longitude, latitude)
  const map = new T.Map(element)
  map.centerAndZoom(point(centre), zoom)

  /** The search for the words that were asked for last; its pages are turned within it. */
  let localSearch: LocalSearch
  // Resolves the promise of the latest `search` call, be it for new words or for another page.
  let answer: (result: MapSearchResult) => void

  // The result type decides which getter is read. For places the counts come from `localSearch`,
  // so this may only run for a result of the current search; the check in `onSearchComplete` sees
  // to that.
  const readResult = (result: LocalSearchResult): MapSearchResult => {
    const prompts = (result.getPrompt() || []).map(({ type, admins = [], DidYouMean = '' }) => ({
      kind: Number(type),
      areas: admins.map((area) => area.name),
      suggestion: DidYouMean,
    }))
    // The type may be text, and `switch` compares strictly: without `Number`, "1" would miss `case
    // 1`.
    switch (Number(result.getResultType())) {
      case 1:
        return {
          prompts,
          places: (result.getPois() || []).map(
            ({ name, address = '', lonlat }): Place => ({
              name,
              address,
              position: readPoint(lonlat),
            }),
          ),
          count: Number(localSearch.getCountNumber()),
          pages: Number(localSearch.getCountPage()),
          page: Number(localSearch.getPageIndex()),
        }
      case 2: {
        // A false answer becomes an empty object, so that the defaults give two empty lists.
        const { priorityCitys = [], allAdmins = [] } = result.getStatistics() || {}
        return {
          prompts,
          cities: { main: priorityCitys.map(readCity), more: allAdmins.map(readCity) },
        }
      }
      case 3: {
        const { lonlat, points = [] } = result.getArea() || {}
        // Each region is one line, cut at commas into points: "116.1 39.9,116.2 39.8" gives two
        // positions. The numbers within a point must therefore be parted by a space here.
        const outline = points.map(({ region }) => region.split(',').map(readPoint))
        // Without `lonlat` nothing is spread, and `centre` is left out altogether.
        return { prompts, area: { outline, ...(lonlat && { centre: readPoint(lonlat) }) } }
      }
      case 4:
        return {
          prompts,
          suggestions: (result.getSuggests() || []).map(({ name, address = '' }) => ({
            name,
            address,
          })),
        }
      case 5:
        return {
          prompts,
          lines: (result.getLineData() || []).map(({ name, stationNum }) => ({
            name,
            stations: String(stationNum),
          })),
        }
      // An unknown type still passes on the prompts, which may be all that there is to tell.
      default:
        return { prompts }
    }
  }

  return {
    centre() {
      const at = map.getCenter()
      return { longitude: at.getLng(), latitude: at.getLat() }
    },
    moveTo(to, level = map.getZoom()) {
      // The element may have changed its size since the map last looked; measured anew, the centre
      // lands in the real middle.
      map.checkResize()
      map.centerAndZoom(point(to), level)
    },
    onRest(handler) {
      for (const event of ['dragend', 'moveend', 'zoomend']) map.addEventListener(event, handler)
    },
    locate: currentPosition,
    // Status 0 means success. Any other status gives the empty text instead of a rejection.
    addressOf: (position) =>
      new Promise((resolve) =>
        new T.Geocoder().getLocation(point(position), (result) =>
          resolve(Number(result.getStatus()) === 0 ? result.getAddress() : ''),
        ),
      ),
    mark(place, onTap) {
      const marker = new T.Marker(point('position' in place ? place.position : place))
      map.addOverLay(marker)
      // Does nothing for a bare position, which has no name or address to show.
      const openInfo = () => {
        if ('position' in place) marker.openInfoWindow(new T.InfoWindow(placeInfo(place)))
      }
      marker.addEventListener('click', () => {
        onTap?.()
        openInfo()
      })
      return openInfo
    },
    outline(lines) {
      const style = { color: 'blue', weight: 3, opacity: 1, lineStyle: 'dashed' }
      // Every line is an overlay of its own, which `clear` removes together with the marks.
      for (const line of lines) map.addOverLay(new T.Polyline(line.map(point), style))
    },
    clear: () => map.clearOverLays(),
    show(positions) {
      map.checkResize()
      // One zoom level less shows twice the width. With three positions that fit at 12 the map
      // goes to 11; a single one that would allow 18 is held at 15 by `NEAREST`.
      const { zoom } = map.getViewport(positions.map(point))
      // Around their middle all would fit; around the first of them they need twice the room.
      map.centerAndZoom(
        point(positions[0]),
        Math.min(positions.length > 1 ? zoom - 1 : zoom, NEAREST),
      )
    },
    search: (words, page) =>
      new Promise((resolve) => {
        // Set before either way of searching, so that the next result resolves this promise.
        answer = resolve
        // Turning a page ignores `words` and stays in the current search, so a call without a page
        // has to come first.
        if (page) return localSearch.gotoPage(page)
        // No answer says what it is for, so all words have a search of their own.
        const own: LocalSearch = new T.LocalSearch(map, {
          pageCapacity: PAGE,
          onSearchComplete: (result) => own === localSearch && answer(readResult(result)),
        })
        // Has to be stored before the search starts, as `onSearchComplete` drops results of any
        // search that isn't the current one.
        localSearch = own
        own.search(words)
      }),
  }
}
