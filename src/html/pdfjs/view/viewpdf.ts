/*
 * Prepares the document viewer at once, and shows the document when the page is ready.
 */
import { prepareDocument, showDocument } from '#blocks/document'
import { initWindowReady } from '#runtime'

prepareDocument()
initWindowReady({ plusReady: showDocument })
