// The PDF renderer, with what it needs to run and to show Chinese text.
import './oldWebViews'
import {
  GlobalWorkerOptions,
  getDocument,
  type PDFDocumentProxy,
} from 'pdfjs-dist/legacy/build/pdf.mjs'
import RendererWorker from './worker?worker'

export type { PDFDocumentProxy, PDFPageProxy } from 'pdfjs-dist/legacy/build/pdf.mjs'

GlobalWorkerOptions.workerPort = new RendererWorker()

/** Loads a document; `parts` is the folder that the build put the renderer's data into (build/pdfParts.ts). */
export const load = (url: string, parts: string): Promise<PDFDocumentProxy> =>
  getDocument({
    url,
    cMapUrl: `${parts}cmaps/`,
    wasmUrl: `${parts}wasm/`,
    standardFontDataUrl: `${parts}standard_fonts/`,
    isEvalSupported: false,
  }).promise
