// The PDF renderer, with what it needs to run and to show Chinese text.
import './oldWebViews'
import {
  GlobalWorkerOptions,
  getDocument,
  type PDFDocumentProxy,
  VerbosityLevel,
} from 'pdfjs-dist/legacy/build/pdf.mjs'

export type { PDFDocumentProxy, PDFPageProxy } from 'pdfjs-dist/legacy/build/pdf.mjs'

/** Reads a document; `parts` is the folder into which the build puts the renderer's data (build/pdfParts.ts). */
export function read(data: ArrayBuffer, parts: string, worker: Worker): Promise<PDFDocumentProxy> {
  GlobalWorkerOptions.workerPort = worker
  return getDocument({
    data,
    cMapUrl: `${parts}cmaps/`,
    wasmUrl: `${parts}wasm/`,
    standardFontDataUrl: `${parts}standard_fonts/`,
    isEvalSupported: false,
    verbosity: VerbosityLevel.ERRORS,
  }).promise
}
