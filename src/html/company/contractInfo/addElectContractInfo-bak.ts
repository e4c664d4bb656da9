// An older address of the same form, which begins with what is known of the buyer.
import { purchaseForm } from '#business/contracts/signerForm'
import { initWindowReady } from '#runtime'

initWindowReady({ plusReady: () => void purchaseForm({ knowsCompany: true }) })
