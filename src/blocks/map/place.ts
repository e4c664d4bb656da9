// Where something was recorded: the mark beside it, and the ways to show the place.
import { appRuntime, askWeixin } from '#host'
import { alert, html, icon, nothing, type TemplateResult, toast } from '#kit'
import { clicked, isWeiXin, showMap, t } from '#runtime'
import { initWeixin } from '#runtime/services'
import './place.css'

/** What was saved without a position may still have the comma between its numbers. */
const isPosition = (gps: unknown): boolean => /\d\s*,\s*-?\d/.test(String(gps ?? ''))

const showInDialog = (gps: unknown): void => {
  showMap({ params: { gps } }, () => {})
}

export const placeButton = (show: () => unknown, id?: string): TemplateResult =>
  html`<button
    type="button"
    class="map-button iconShowMap"
    id=${id ?? nothing}
    aria-label=${t('common.lblShowMap')}
    @click=${show}
  >
    ${icon('map-pin', 20)}
  </button>`

/** A mark that shows a place on the map; none without a place. */
export const mapButton = (
  gps: unknown,
  id?: string,
  show = showInDialog,
): TemplateResult | typeof nothing => (isPosition(gps) ? placeButton(() => show(gps), id) : nothing)

/**
 * Shows a place by what is at hand: WeChat's own map, in the app a window with a title bar.
 * Browsers open the map's screen, or say that they can't where the caller has a text for it.
 */
export async function openPlace(
  gps: unknown,
  name: string,
  { title = t('common.lblShowMap'), refusal = '' } = {},
): Promise<void> {
  const [longitude, latitude] = String(gps ?? '')
    .split(',')
    .map(Number)
  if (!longitude || !latitude) return toast(t('common.msgNoGpsData'))
  if (isWeiXin()) {
    const weixin = await initWeixin()
    const place = { latitude, longitude, name, scale: 16 }
    if (!weixin) return
    await askWeixin(weixin.openLocation, place).catch((error) =>
      alert(t('common.msgMapError') + JSON.stringify(error)),
    )
  } else if (refusal && !appRuntime()) {
    await alert(refusal)
  } else {
    clicked(`/html/common/maps_map.html?gps=${longitude},${latitude}`, title)
  }
}
