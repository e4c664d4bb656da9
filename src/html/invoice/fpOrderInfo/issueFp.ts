// Issues an invoice whose buyer may still have to be put right.
import { buyerForm } from '#business/invoices/issuing'
import { initWindowReady } from '#runtime'

initWindowReady({ plusReady: buyerForm })
