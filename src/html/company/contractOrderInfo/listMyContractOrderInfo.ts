// The notes that somebody has made up or takes out.
import { sentNotes, sentNotesQuery } from '#business/deliveryNotes/list'
import { initWindowReady } from '#runtime'

initWindowReady({
  plusReady() {
    sentNotes({
      list: 'loadMyContractOrderInfoList',
      query: sentNotesQuery({ asksDriver: false }),
    })
  },
})
