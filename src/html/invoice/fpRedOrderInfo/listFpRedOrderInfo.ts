// Invoices that take others back, by how far they are.
import { redInvoiceList } from '#business/invoices/lists'
import { initWindowReady } from '#runtime'

initWindowReady({ plusReady: () => redInvoiceList() })
