// The camera's view over the whole screen, looking for a code.
import './scanner.css'
import { type Barcode, openScanner } from '#host'
import { html, icon, openLayer, render } from '#kit'
import { t } from '#runtime'

/** Gives the code that was found; nothing when the user leaves. Rejects when the camera can't be used. */
export async function scan(): Promise<Barcode | undefined> {
  const layer = document.createElement('div')
  layer.className = 'layer scanner'
  return new Promise((resolve, reject) => {
    const close = openLayer(layer, () => end())
    const end = (code?: Barcode) => {
      close()
      camera.then((scanner) => scanner?.close())
      resolve(code)
    }
    render(
      html`<div class="scanner-view"></div>
        <p>${t('scan.hint', '请扫描二维码')}</p>
        <button type="button" aria-label=${t('common.btnClose', '关闭')} @click=${() => end()}>${icon('x')}</button>`,
      layer,
    )
    const camera = openScanner(layer.querySelector<HTMLElement>('.scanner-view')!, end).catch(
      () => {
        close()
        reject(new Error(t('scan.noCamera', '无法使用摄像头，请检查权限！')))
        return undefined
      },
    )
  })
}
