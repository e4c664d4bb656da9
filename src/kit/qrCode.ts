// Draws QR codes. The package stands in an older form, whose helper would otherwise be a file of its own for every page.
import { toDataURL } from 'qrcode'

/** Large enough to be sharp wherever it is shown. Text that is too long for a code has none. */
export const drawQrCode = (text: string): Promise<string | undefined> =>
  toDataURL(text, { width: 600, margin: 2 }).catch(() => undefined)
