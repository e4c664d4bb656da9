// Only screens with photos load this.
import { previewPicture } from './pictures'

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
