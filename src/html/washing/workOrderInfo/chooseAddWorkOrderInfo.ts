// Sends the user on to the way of collecting that suits them; who hasn't decided yet is asked.
import { byId, getLoginInfo, initWindowReady, isHotel, openUrl } from '#runtime'

const byHand = '/html/washing/workOrderInfo/addWorkOrderInfo.html'

initWindowReady({
  plusReady() {
    const { defAddWorkOrderUrl, deviceNames } = getLoginInfo()
    const goTo = (screen: string) => openUrl(screen.replace(/(\.html)?$/, '.html'), true)
    if (isHotel()) return goTo('/html/washing/customerOrderInfo/listCustomerOrderInfo.html')
    if (defAddWorkOrderUrl) return goTo(defAddWorkOrderUrl)
    if (!deviceNames) return goTo(byHand)
    const choices = {
      btnByChips: '/html/washing/workOrderInfo/addWorkOrderInfoByBle.html',
      btnByHand: byHand,
    }
    for (const [id, screen] of Object.entries(choices)) {
      byId(id).onclick = () => goTo(screen)
    }
    byId('choices').hidden = false
  },
})
