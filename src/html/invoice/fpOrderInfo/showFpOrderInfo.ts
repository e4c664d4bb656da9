// An invoice, or the application for one, which is decided here.
import { approvalForm } from '#business/invoices/issuing'
import { initWindowReady } from '#runtime'

initWindowReady({ plusReady: approvalForm })
