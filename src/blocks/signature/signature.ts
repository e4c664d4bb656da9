import { alert, html, openSheet } from '#kit'
import { t } from '#runtime'
import './signature.css'

interface SignatureOptions {
  title: string
  /** Says where to sign. */
  tip: string
  /** Stores it at once. Window and drawing stay until this has worked. */
  store?: (picture: string, button: HTMLElement) => Promise<unknown>
}

/** The pad takes a moment to load, in which people tap again. */
let isAsked = false

/** The signature as a picture, a PNG data address; nothing when the user leaves without one, or is being asked already. */
export async function askSignature(options: SignatureOptions): Promise<string | undefined> {
  if (isAsked) return undefined
  isAsked = true
  try {
    return await openPad(options)
  } finally {
    isAsked = false
  }
}

async function openPad({ title, tip, store }: SignatureOptions): Promise<string | undefined> {
  const code = await import('signature_pad').catch(() => undefined)
  if (!code) return undefined
  return new Promise((resolve) => {
    const canvas = document.createElement('canvas')
    canvas.className = 'signature-pad'
    const take = async () => {
      if (pad.isEmpty()) return alert(t('showReportCustomerDetail.msgNotSign'))
      const picture = pad.toDataURL('image/png')
      const button = canvas.closest('.sheet')!.querySelector<HTMLElement>('.btn-primary')!
      if (store && !(await store(picture, button))) return
      sheet.close()
      resolve(picture)
    }
    const sheet = openSheet(html`<div class="fields"><p>${tip}</p>${canvas}</div>`, {
      title,
      onClose: () => resolve(undefined),
      buttons: [
        { text: t('common.btnClear'), tap: () => pad.clear() },
        { text: t('common.btnOK'), kind: 'primary', tap: take },
      ],
    })
    // As sharp as the screen, and no sharper than a signature needs to be.
    const scale = Math.min(devicePixelRatio, 2)
    const measure = () => {
      canvas.width = canvas.offsetWidth * scale
      canvas.height = canvas.offsetHeight * scale
      canvas.getContext('2d')!.scale(scale, scale)
    }
    measure()
    const pad = new code.default(canvas)
    // People turn the phone to sign.
    new ResizeObserver(() => {
      measure()
      pad.fromData(pad.toData())
    }).observe(canvas)
  })
}
