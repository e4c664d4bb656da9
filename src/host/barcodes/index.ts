// Barcodes and QR codes: read by the installed app's scanner, elsewhere by the browser's camera.
import { appRuntime } from '../app'
import type { Barcode, Scanner } from './barcode'

export type * from './barcode'

/** Looks for a code through the camera, shown in `place`, until one is found or the scanner is closed. */
export async function openScanner(
  place: HTMLElement,
  found: (code: Barcode) => void,
): Promise<Scanner> {
  const app = appRuntime()
  if (app) return app.barcodes.open(place, found)
  const { openCamera } = await import('./camera')
  return openCamera(place, found)
}

/** The code in a picture, if there is one that can be read. */
export async function readBarcode(picture: Blob): Promise<Omit<Barcode, 'file'> | undefined> {
  const { read } = await import('./reader')
  return read(picture)
}
