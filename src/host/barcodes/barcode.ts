// What a scanner gives, and what the installed app offers for it.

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
