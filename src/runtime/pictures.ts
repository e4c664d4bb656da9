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

/**
 * Adds a picture to a box, with its address in a hidden field so that it is saved with the form.
 * A tap on the delete mark calls `onDelete` with the mark; removing the mark's parent removes the picture.
 */
export function addImage(
  address: string,
  box = 'imgBox',
  onDelete?: (this: HTMLElement, mark: HTMLElement) => void,
): void {
  const block = document.createElement('div')
  block.className = 'upload-img-preview'
  const field = document.createElement('input')
  field.type = 'hidden'
  field.name = 'imgUrl'
  field.value = address
  block.append(field, previewPicture(address))
  if (onDelete) {
    const mark = document.createElement('button')
    mark.type = 'button'
    mark.className = 'btn-del-img'
    mark.textContent = '×'
    mark.onclick = () => onDelete.call(mark, mark)
    block.append(mark)
  }
  document.getElementById(box)?.append(block)
}
