// Where the handheld is, and its own map.
import { html, render } from 'lit-html'
import type { AppMaps, AppPosition, Position } from '#host'
import { addressOf, Plane } from '../maps/plane'
import { say } from '../texts'
import type { TrayPanel } from './tray'

/** Empty while the user lets the app know no position. */
let here = '120.021563,30.274172'

export const positionPanel: TrayPanel = {
  title: say('Position', '定位'),
  // Each keystroke goes straight into the variable, so the next request for the position sees it
  // without a redraw.
  draw: (place) =>
    render(
      html`<input
          class="input"
          aria-label=${say('Position', '定位')}
          .value=${here}
          @input=${(event: Event) => {
            here = (event.target as HTMLInputElement).value.trim()
          }}
        />
        <p class="muted">${say('Longitude, latitude; empty: not allowed', '经度,纬度；留空表示不允许定位')}</p>`,
      place,
    ),
}

export const position: AppPosition = {
  async current() {
    // An empty text splits into one part, 0, and leaves the latitude undefined, so it is refused.
    // Words become NaN and are refused too, as is a coordinate of exactly 0.
    const [longitude, latitude] = here.split(',').map(Number)
    if (!longitude || !latitude) throw new Error('The user allows no position')
    return { longitude, latitude }
  },
}

/**
 * The host's positions and the plane's points name their coordinates differently; calls to the
 * plane go through here.
 */
const point = ({ longitude, latitude }: Position) => ({ lng: longitude, lat: latitude })

export const maps: AppMaps = {
  create(place) {
    const plane = new Plane(place)
    return {
      // The plane wants a handler for taps, but this map has none to pass on.
      mark: (at) => plane.mark(point(at), () => {}),
      moveTo: (centre, zoom) => plane.change(point(centre), zoom),
    }
  },
  addressOf: async (at) => ({ address: addressOf(point(at)), position: at }),
}
