// A transfer, whose goods leave their storage from here.
import { sendingOut, showTransfer } from '#business/storages/transfers'
import { initWindowReady } from '#runtime'

initWindowReady({
  plusReady() {
    showTransfer(sendingOut(), { showsState: true })
  },
})
