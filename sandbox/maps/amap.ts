// Stands in for the AMap script: the calls that the client makes of it, on ground of our own.
import { addressOf, findPlaces, Plane, type Point } from './plane'

/**
 * Puts an AMap object on the window whose classes pass their work to a Plane and to the search
 * over sample places. Coordinates come in as pairs, longitude first, and go to the plane as
 * points; positions go out as objects with both fields and getters. Searches and lookups answer
 * through a callback, with a word for the outcome and then the result.
 */
type Pair = [number, number]

const asLngLat = ({ lng, lat }: Point) => ({ lng, lat, getLng: () => lng, getLat: () => lat })
const asPoint = ([lng, lat]: Pair): Point => ({ lng, lat })

class AMapMap {
  readonly plane: Plane
  constructor(element: HTMLElement, { zoom, center }: { zoom: number; center: Pair }) {
    this.plane = new Plane(element)
    this.plane.change(asPoint(center), zoom)
  }
  getCenter = () => asLngLat(this.plane.centre)
  getZoom = () => this.plane.zoom
  setZoomAndCenter = (zoom: number, centre: Pair) => this.plane.change(asPoint(centre), zoom)
  on = (event: 'dragend', handler: () => void) => this.plane.on(event, handler)
  /**
   * The mark's handler is looked up at the tap, so one that is set after the mark was added still
   * works.
   */
  add = (mark: Marker) => this.plane.mark(asPoint(mark.options.position), () => mark.onClick())
  clearMap = () => this.plane.clear()
  addControl = () => {}
  /**
   * The same city for every map, and only after the call has returned, so callers have to wait for
   * it.
   */
  getCity = (answer: (info: object) => void) => setTimeout(() => answer({ city: '杭州市' }), 50)
}

class Marker {
  onClick = () => {}
  constructor(readonly options: { position: Pair }) {}
  on(_: 'click', handler: () => void) {
    // There is room for one handler; a later one replaces it.
    this.onClick = handler
  }
}

class InfoWindow {
  constructor(private readonly options: { content: HTMLElement }) {}
  open = (map: AMapMap, at: Pair) => map.plane.info(asPoint(at), this.options.content)
}

class Geolocation {
  getCurrentPosition(answer: (status: string, result: object) => void) {
    // Asks the browser for the real position; a refusal arrives as “error” with the browser's
    // message.
    navigator.geolocation.getCurrentPosition(
      ({ coords }) => {
        const position = asLngLat({ lng: coords.longitude, lat: coords.latitude })
        answer('complete', { position })
      },
      ({ message }) => answer('error', { message }),
    )
  }
}

class Geocoder {
  getAddress = (at: Pair, answer: (status: string, result: object) => void) =>
    answer('complete', { regeocode: { formattedAddress: addressOf(asPoint(at)) } })
}

class PlaceSearch {
  constructor(private readonly options: { pageSize: number }) {}
  async search(words: string, answer: (status: string, result: object) => void) {
    const found = await findPlaces(words)
    const pois = found
      .slice(0, this.options.pageSize)
      .map(({ name, address, ...point }) => ({ name, address, location: asLngLat(point) }))
    // The count covers everything found, the list only the first page: 12 hits with a page size of
    // 10 give count 12 and ten places.
    if (pois.length) answer('complete', { poiList: { count: found.length, pois } })
    else answer('no_data', {})
  }
}

class ToolBar {}

Object.assign(window, {
  AMap: { Map: AMapMap, Marker, InfoWindow, Geolocation, Geocoder, PlaceSearch, ToolBar },
})
