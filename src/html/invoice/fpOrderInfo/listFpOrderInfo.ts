// The invoices of a washing company and the applications for them, by how far they are.
import { invoiceList } from '#business/invoices/lists'
import { initWindowReady } from '#runtime'

initWindowReady({ plusReady: invoiceList })
