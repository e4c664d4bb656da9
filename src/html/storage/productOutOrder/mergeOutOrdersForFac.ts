// Several notes become one at a maker, who charges no washing fee.
import { showMergeForm } from '#business/deliveryNotes/merging'
import { initWindowReady } from '#runtime'

initWindowReady({ plusReady: () => showMergeForm() })
