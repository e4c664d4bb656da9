// An older address: all red invoices in one list, with everything that is known of each.
import { redInvoiceList } from '#business/invoices/lists'
import { initWindowReady } from '#runtime'

initWindowReady({ plusReady: () => redInvoiceList({ isWhole: true }) })
