// Several notes of a customer become one before the goods leave.
import { showMergeForm } from '#business/deliveryNotes/merging'
import { initWindowReady } from '#runtime'

initWindowReady({ plusReady: () => showMergeForm({ hasFee: true }) })
