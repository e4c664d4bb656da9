// Tries the scanner: with the camera, and with a picture that is there already.
import { scan } from '#blocks/scanner'
import { type Barcode, readBarcode } from '#host'
import { alert } from '#kit'
import { byId, initWindowReady, t } from '#runtime'
import { pickPictures } from '#runtime/services'

function show(code: Barcode | undefined): void {
  if (!code) return
  const result = byId('result')
  // Without this the line breaks from `join` would collapse into spaces. A missing field, such as
  // the file of a camera scan, leaves an empty line.
  result.style.whiteSpace = 'pre-line'
  result.textContent = [code.type, code.text, code.file].join('\n')
}

async function readPicture(): Promise<void> {
  try {
    const [picture] = await pickPictures()
    if (!picture) return
    const code = await readBarcode(picture)
    if (code) show({ ...code, file: picture.name })
    else alert(t('scan.unreadable', '无法识别图片'))
  } catch (error) {
    alert(`Failed:${(error as Error).message}`)
  }
}

initWindowReady({
  plusReady() {
    // The second argument of `then` catches only what `scan` rejects with. An error thrown by
    // `show` wouldn't reach this alert.
    byId('btnScan').onclick = () => scan().then(show, ({ message }) => alert(message))
    byId('btnPicture').onclick = readPicture
  },
})
