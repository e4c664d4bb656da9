// Who signs for the goods of a purchase, which is then signed for electronically.
import { contractReceiptForm } from '#business/contracts/signerForm'
import { initWindowReady } from '#runtime'

initWindowReady({
  plusReady: () => void contractReceiptForm({ sourceType: 5, allowsPerson: () => true }),
})
