// Pictures of a record: shown, and taken.
import { positionText } from '#host'
import { html, icon, nothing, render, type TemplateResult } from '#kit'
import { addImage, byId, pictureUrl, safeUrl, t } from '#runtime'
import { initUploader } from '#runtime/services'
import './photos.css'

/** Several addresses travel as one text, joined by commas. */
const photoAddresses = (joined: unknown): string[] =>
  String(joined ?? '')
    .split(',')
    .map((address) => safeUrl(address))
    .filter(Boolean)

/** Pictures side by side; a tap shows them large, one after the other. */
export function photos(joined: unknown): TemplateResult | typeof nothing {
  const addresses = photoAddresses(joined)
  if (!addresses.length) return nothing
  return html`<div class="photos imgBox">
    ${addresses.map(
      (address) =>
        html`<img src=${pictureUrl(address)} alt="" data-preview-src="" data-preview-group="1" />`,
    )}
  </div>`
}

/** The box with the pictures that are taken, and the button beside it. */
const BOX = 'imgImgBox'
const PICKER = 'imgPicker'

interface PhotoRowOptions {
  /** Told where the device is, as "longitude,latitude"; an empty text when it can't tell. */
  onPosition?: (gps: string) => void
  /** Asked before a picture goes; false keeps it. */
  onRemove?: (address: string) => boolean | Promise<boolean>
}

/** Puts a button that takes pictures into an element of the screen, with the pictures taken before it. */
export function photoRow(place: string, { onPosition, onRemove }: PhotoRowOptions = {}): void {
  render(
    html`<div class="photos">
      <div id=${BOX}></div>
      <button type="button" id=${PICKER} class="add-photo" aria-label=${t('common.btnImage')}>
        ${icon('camera', 28)}
      </button>
    </div>`,
    byId(place),
  )
  initUploader({
    picker: PICKER,
    multiple: true,
    isGetGps: !!onPosition,
    gpsCallback: ({ longitude, latitude }) =>
      onPosition?.(
        longitude === undefined || latitude === undefined
          ? ''
          : positionText({ longitude, latitude }),
      ),
    callback: (url) => addPhotos([url], onRemove),
  })
}

/**
 * Adds pictures that are already stored, as when a saved record is corrected. Their box tells those who listen to its
 * changes, as a field does.
 */
export function addPhotos(addresses: string[], onRemove?: PhotoRowOptions['onRemove']): void {
  const tellChange = () => byId(BOX).dispatchEvent(new Event('change', { bubbles: true }))
  for (const address of addresses) {
    addImage(address, BOX, async (mark) => {
      if (onRemove && !(await onRemove(address))) return
      mark.parentElement?.remove()
      tellChange()
    })
  }
  if (addresses.length) tellChange()
}

/** The addresses of all pictures taken on the screen. */
export const takenPhotos = (): string[] =>
  [...document.querySelectorAll<HTMLInputElement>('input[name="imgUrl"]')]
    .map((field) => field.value)
    .filter(Boolean)

/** They belong to something else than what is on the screen by now. */
export function clearPhotos(): void {
  byId(BOX).textContent = ''
}
