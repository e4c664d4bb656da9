// Barcodes and QR codes: read by the installed app's scanner, elsewhere by the browser's camera.
import { appRuntime } from '../app'

export interface Barcode {
  /** Name of the code's kind, for example "QRCode" or "Code128". */
  type: string
  text: string
  /** Where the installed app keeps the scanned picture; empty elsewhere. */
  file: string
}

export interface Scanner {
  close(): void
}

export interface AppBarcodes {
  /** Shows what the camera sees in the place of an element; rejects when the camera can't be used. */
  open(place: HTMLElement, found: (code: Barcode) => void): Promise<Scanner>
}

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
