// The hotel's side of a contract for rented linen, while the contract still waits for it.
import { hotelForm } from '#business/contracts/signerForm'
import { initWindowReady } from '#runtime'

initWindowReady({ plusReady: () => void hotelForm() })
