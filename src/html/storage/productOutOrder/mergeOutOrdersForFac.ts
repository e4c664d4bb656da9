// The same for companies that charge no washing fee.
import { showMergeForm } from '#business/deliveryNotes/merging'
import { initWindowReady } from '#runtime'

initWindowReady({ plusReady: () => showMergeForm() })
