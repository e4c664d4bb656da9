// The AMap web map. It counts positions in the offset way of Chinese maps (GCJ-02).
import { amapKey, amapSecurityCode, amapUrl } from '#settings'
import type { Position } from '../position'
import type { WebMap, WebMapOptions } from './map'
import { loadScript, placeInfo } from './script'

interface LngLat {
  getLng(): number
  getLat(): number
}
/**
 * Longitude first, while `Position` names its fields: `pair` and `readPoint` are the two ways
 * across.
 */
type Pair = [longitude: number, latitude: number]
interface AMapMap {
  getCenter(): LngLat
  getZoom(): number
  setZoomAndCenter(zoom: number, centre: Pair, immediately?: boolean): void
  on(event: string, handler: () => void): void
  add(overlay: object): void
  clearMap(): void
  addControl(control: object): void
  getCity(answer: (info: { city?: string | string[]; province?: string }) => void): void
}
interface AMap {
  Map: new (element: HTMLElement, options: object) => AMapMap
  Marker: new (options: { position: Pair }) => { on(event: string, handler: () => void): void }
  InfoWindow: new (options: {
    content: HTMLElement
    offset?: unknown
  }) => {
    open(map: AMapMap, position: Pair): void
  }
  ToolBar: new (options: object) => object
  Geolocation: new (
    options: object,
  ) => {
    getCurrentPosition(
      answer: (status: string, result: { position?: LngLat; message?: string }) => void,
    ): void
  }
  Geocoder: new () => {
    getAddress(
      position: Pair,
      answer: (status: string, result: { regeocode?: { formattedAddress: string } }) => void,
    ): void
  }
  PlaceSearch: new (options: {
    pageSize: number
    city?: string
    pageIndex?: number
  }) => {
    search(
      words: string,
      answer: (
        status: string,
        result: {
          /**
           * `address` isn't text for every place, which is why `search` checks its type before
           * passing it on.
           */
          poiList?: { count: number; pois: { name: string; address: unknown; location: LngLat }[] }
        },
      ) => void,
    ): void
  }
}

declare global {
  interface Window {
    AMap?: AMap
    _AMapSecurityConfig?: { securityJsCode: string }
  }
}

/**
 * These come along with the script, and `open` calls their constructors without loading anything
 * more. A further plugin that is used below has to be named here too.
 */
const plugins = ['ToolBar', 'Geolocation', 'Geocoder', 'PlaceSearch']

const pair = ({ longitude, latitude }: Position): Pair => [longitude, latitude]
const readPoint = (point: LngLat): Position => ({
  longitude: point.getLng(),
  latitude: point.getLat(),
})

/**
 * Loads the script when the page doesn't have it yet, builds the map with its controls, and
 * answers with functions that all work on that one map. Positions go in and out as the map counts
 * them; nothing here converts them.
 */
export async function open(
  element: HTMLElement,
  { centre, zoom, securityCode = amapSecurityCode }: WebMapOptions,
): Promise<WebMap> {
  if (!window.AMap) {
    // AMap's script looks for this global, so it has to be set before loading. A `securityCode`
    // given for a later map has no effect, as the script is there by then.
    window._AMapSecurityConfig = { securityJsCode: securityCode }
    // The array turns into text with commas between the names: `AMap.ToolBar,AMap.Geolocation` and
    // so on.
    const query = `key=${encodeURIComponent(amapKey)}&plugin=${plugins.map((name) => `AMap.${name}`)}`
    await loadScript(amapUrl, query)
  }
  const AMap = window.AMap!
  const map = new AMap.Map(element, { zoom, center: pair(centre), scrollWheel: false })
  const locator = new AMap.Geolocation({ enableHighAccuracy: true, showCircle: false })
  map.addControl(new AMap.ToolBar({ liteStyle: true }))
  map.addControl(locator)

  return {
    centre: () => readPoint(map.getCenter()),
    // Without a level the zoom stays as it is; `true` makes the map jump instead of gliding there.
    moveTo: (to, level = map.getZoom()) => map.setZoomAndCenter(level, pair(to), true),
    onRest(handler) {
      // One movement can end in several of these events, so a handler has to bear being called
      // more than once for it.
      for (const event of ['dragend', 'moveend', 'zoomend']) map.on(event, handler)
    },
    locate: () =>
      new Promise((resolve, reject) =>
        locator.getCurrentPosition((status, { position, message }) => {
          if (status === 'complete' && position) resolve(readPoint(position))
          else reject(new Error(message))
        }),
      ),
    // The status isn't looked at: an answer without `regeocode` gives the empty text.
    addressOf: (position) =>
      new Promise((resolve) =>
        new AMap.Geocoder().getAddress(pair(position), (_, { regeocode }) =>
          resolve(regeocode?.formattedAddress ?? ''),
        ),
      ),
    mark(place, onTap) {
      // A `Place` carries its coordinates in `position`, a bare `Position` has no such field; the
      // same test decides below whether there is anything to show.
      const position = pair('position' in place ? place.position : place)
      const marker = new AMap.Marker({ position })
      map.add(marker)
      const openInfo = () => {
        if ('position' in place)
          new AMap.InfoWindow({ content: placeInfo(place) }).open(map, position)
      }
      // `onTap` runs before the information opens. The function that is returned opens the
      // information alone, without `onTap`.
      marker.on('click', () => {
        onTap?.()
        openInfo()
      })
      return openInfo
    },
    clear: () => map.clearMap(),
    show: ([first]) => map.setZoomAndCenter(map.getZoom(), pair(first), true),
    // Asks for a single place, so the result is page 1 of 1 and `count` is 0 or 1. The search
    // waits for the city first, since it is an option of the constructor.
    async search(words) {
      // The place nearest by is meant, so the search begins in the city that the map shows.
      const city = await new Promise<string>((resolve) =>
        map.getCity((info) => resolve(String(info.city || info.province || ''))),
      )
      return new Promise((resolve) =>
        new AMap.PlaceSearch({ pageSize: 1, city }).search(words, (status, { poiList }) => {
          // Any status but "complete", or an answer without a list, counts as no places. That
          // leads to a prompt of kind 2, "nothing here", with the city as its area, and not to a
          // rejection.
          const places = (status === 'complete' && poiList?.pois) || []
          resolve({
            prompts: places.length ? [] : [{ kind: 2, areas: [city], suggestion: '' }],
            places: places.map(({ name, address, location }) => ({
              name,
              address: typeof address === 'string' ? address : '',
              position: readPoint(location),
            })),
            count: places.length,
            pages: 1,
            page: 1,
          })
        }),
      )
    },
  }
}
