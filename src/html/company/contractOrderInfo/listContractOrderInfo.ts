// What has left all storages of the company.
import { canDeleteUnsent } from '#business/deliveryNotes'
import { noteDeletion, sentNotes } from '#business/deliveryNotes/list'
import { initWindowReady } from '#runtime'

initWindowReady({
  plusReady() {
    sentNotes({ deletion: noteDeletion(canDeleteUnsent) })
  },
})
