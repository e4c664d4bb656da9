// Photos of a record: small pictures with delete marks, and a button that adds more.
//
//   <div class="photo-row">
//     <div id="imgImgBox"></div>
//     <button type="button" class="photo-add" id="imgPicker"><svg data-icon="camera"></svg></button>
//   </div>
import { alert, confirm } from '#kit'
import { addImage, ajax, initUploader, makeAjaxUrl, type UploaderOptions } from '#runtime'

export interface PhotoRowOptions extends Omit<UploaderOptions, 'callback' | 'picker'> {
  /** Ids of the button and of the box for the pictures. */
  picker?: string
  box?: string
  /** Asked before a photo is deleted, from the server too; without it the photo only leaves the screen. */
  question?: string
}

export interface PhotoRow {
  /** Shows photos that the record has already. */
  add(...addresses: string[]): void
  addresses(): string[]
}

export function photoRow({
  picker = 'imgPicker',
  box = 'imgImgBox',
  question,
  ...upload
}: PhotoRowOptions = {}): PhotoRow {
  async function remove(mark: HTMLElement): Promise<void> {
    const photo = mark.parentElement!
    if (question) {
      if (!(await confirm(question, { danger: true }))) return
      const path = photo.querySelector('input')!.value
      const answer = await ajax({ url: makeAjaxUrl('/upload/removeFile'), data: { path } })
      if (String(answer?.state) !== 'true') {
        if (answer?.message) alert(answer.message)
        return
      }
    }
    photo.remove()
  }
  const add = (...addresses: string[]) => {
    for (const address of addresses) if (address) addImage(address, box, remove)
  }
  initUploader({ multiple: true, ...upload, picker, callback: (address) => add(address) })
  return {
    add,
    addresses: () =>
      Array.from(
        document.querySelectorAll<HTMLInputElement>(`#${box} [name=imgUrl]`),
        (field) => field.value,
      ),
  }
}
