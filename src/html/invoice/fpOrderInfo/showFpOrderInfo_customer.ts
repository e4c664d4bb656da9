// An invoice as the hotel sees it.
import { customerView } from '#business/invoices/issuing'
import { initWindowReady } from '#runtime'

initWindowReady({ plusReady: () => void customerView() })
