// An invoice, or the application for one, which is decided here.
import { issueForm } from '#business/invoices/issuing'
import { initWindowReady } from '#runtime'

initWindowReady({ plusReady: () => issueForm() })
