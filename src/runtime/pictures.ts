// Pictures of records: small on the page, full size in the viewer when tapped.
import { safeUrl } from './address'
import { makeAjaxUrl } from './ajax'

/** Where a record's picture is loaded from; empty for what is no address of a picture. */
export function pictureUrl(address: string): string {
  if (/^data:image\//i.test(address)) return address
  // Paths are the server's: the pages of the installed app lie elsewhere.
  return makeAjaxUrl(safeUrl(address))
}

/** Shows the picture of an address, or none. */
export function setPicture(picture: HTMLImageElement, address: string): void {
  const url = pictureUrl(address)
  if (url) picture.src = url
  else picture.removeAttribute('src')
}

/** A picture that the kit opens in its viewer when tapped, together with the others of the page. */
export function previewPicture(address: string): HTMLImageElement {
  const picture = new Image()
  setPicture(picture, address)
  picture.setAttribute('data-preview-src', '')
  picture.setAttribute('data-preview-group', '1')
  return picture
}
