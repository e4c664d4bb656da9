// Documents of the server, as PDF.
export { prepareDocument, showDocument } from './documentView'
