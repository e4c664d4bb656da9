// The part of the PDF renderer that reads documents, beside the page.
import './oldWebViews'
import 'pdfjs-dist/legacy/build/pdf.worker.mjs'
