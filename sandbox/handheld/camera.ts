// The handheld's camera and album: photos for the client, and codes that the scanner sees.
import { html, render } from 'lit-html'
import type { AppBarcodes, AppPictures } from '#host'
import { choosePictures } from '../album'
import { say } from '../texts'
import { keep } from './files'
import { ask } from './screen'

/** What the camera sees: a paper form, as large as a phone's photos are. */
async function photo(title: string): Promise<Blob> {
  const query = new URLSearchParams({ title, lines: new Date().toLocaleString() })
  const picture = new Image()
  picture.src = `/sandbox/pictures/paper?${query}`
  // Waits until the picture can be drawn; without it the canvas could stay empty. A picture that
  // fails to load rejects here.
  await picture.decode()
  const canvas = Object.assign(document.createElement('canvas'), { width: 2400, height: 3200 })
  canvas.getContext('2d')!.drawImage(picture, 0, 0, canvas.width, canvas.height)
  return new Promise((resolve) => canvas.toBlob((blob) => resolve(blob!), 'image/jpeg'))
}

export const pictures: AppPictures = {
  async take() {
    // The photo is made before the question, so the person sees the very file that is kept.
    // Without a yes the client gets undefined.
    const file = await photo(say('Paper form', '洗涤底单'))
    const view = html`<img alt="" src=${URL.createObjectURL(file)} />`
    const buttons = [{ text: say('Take the picture', '拍照'), value: true, main: true }]
    const taken = await ask(say('Camera', '相机'), view, buttons)
    return taken ? keep(file, '_doc/camera/photo.jpg') : undefined
  },

  async pick({ multiple }) {
    const files = await choosePictures(!!multiple)
    return files.map((file) => keep(file, `_doc/album/${file.name}`))
  },
}

export const barcodes: AppBarcodes = {
  /** Holding something before the camera means typing the code that stands on it. */
  async open(place, found) {
    // A form lets the Enter key do the same as the button.
    const view = document.createElement('form')
    view.style.cssText =
      'display:grid;gap:12px;align-content:start;padding:72px 24px;background:#333;color:#fff'
    render(
      html`<label>${say('What does the camera see?', '摄像头看到的编码：')}
        <input class="input" name="code" style="color:#000" /></label>
      <button class="btn">${say('Hold it before the camera', '对准摄像头')}</button>`,
      view,
    )
    // The default is prevented because submitting would load a page in place of this one.
    view.onsubmit = async (event) => {
      event.preventDefault()
      const text = view.querySelector('input')!.value.trim()
      // An empty field leaves the form open for another try.
      if (!text) return
      const file = keep(await photo(text), '_doc/barcode/scan.jpg')
      // The form goes before the client hears of the code, so one opening normally yields one
      // code; another needs a new open.
      view.remove()
      found({ type: 'QRCode', text, file })
    }
    place.append(view)
    // Closing after a code was found does no harm, as removing an element that is already out of
    // the page does nothing.
    return { close: () => view.remove() }
  },
}
