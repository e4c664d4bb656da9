// The heavier pieces. Their script is fetched when they are first used.
import type { DateOptions } from './calendar'

/** That a part didn't come is told once for all of them, by the runtime. */
const load = <T>(part: () => Promise<T>): Promise<T | undefined> => part().catch(() => undefined)

let isPickingDate = false

/**
 * Lets the user choose a date, a month, a time or both; undefined when they leave.
 * Answers "yyyy-MM-dd", "yyyy-MM", "HH:mm" or "yyyy-MM-dd HH:mm", and an empty text for a cleared value.
 */
export async function pickDate(options: DateOptions = {}): Promise<string | undefined> {
  // Tapped again while the script is on its way: one calendar is enough.
  if (isPickingDate) return undefined
  isPickingDate = true
  try {
    const part = await load(() => import('./calendar'))
    return await part?.pickDate(options)
  } finally {
    isPickingDate = false
  }
}

/** Shows pictures over the whole screen. */
export async function viewPictures(urls: string[], start = 0): Promise<void> {
  const part = await load(() => import('./pictures'))
  part?.viewPictures(urls, start)
}

/** The picture of a QR code with this text, as an address; none when it can't be drawn. */
export async function drawQrCode(text: string): Promise<string | undefined> {
  const part = await load(() => import('./qrCode'))
  return part?.drawQrCode(text)
}

/** The one way markup from outside gets onto a page. Without the cleaner only its text is left. */
export async function sanitise(markup: string): Promise<string> {
  const part = await load(() => import('dompurify'))
  if (part)
    return part.default.sanitize(markup, {
      USE_PROFILES: { html: true },
      FORBID_TAGS: ['form', 'style'],
    })
  const page = new DOMParser().parseFromString(markup, 'text/html')
  const plain = document.createElement('p')
  plain.textContent = page.body.textContent
  return plain.outerHTML
}

// A tap on a preview opens its group in the viewer.
document.addEventListener('click', ({ target }) => {
  if (!(target instanceof HTMLImageElement) || !target.matches('[data-preview-src]')) return
  const group = [...document.querySelectorAll<HTMLImageElement>('img[data-preview-src]')].filter(
    ({ dataset }) => dataset.previewGroup === target.dataset.previewGroup,
  )
  viewPictures(
    group.map((picture) => picture.dataset.previewSrc || picture.src),
    group.indexOf(target),
  )
})
