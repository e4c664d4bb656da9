// Takes an issued invoice back.
import { redForm } from '#business/invoices/issuing'
import { initWindowReady } from '#runtime'

initWindowReady({ plusReady: redForm })
