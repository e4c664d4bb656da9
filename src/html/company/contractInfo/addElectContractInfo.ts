// Who signs the contract for a purchase.
import { purchaseForm } from '#business/contracts/signerForm'
import { initWindowReady } from '#runtime'

initWindowReady({ plusReady: () => void purchaseForm({ canDeleteSigners: true }) })
