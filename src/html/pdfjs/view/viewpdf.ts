import { prepareDocument, showDocument } from '#blocks'
import { initWindowReady } from '#runtime'

prepareDocument()
initWindowReady({ plusReady: showDocument })
