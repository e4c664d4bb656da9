// The same for the one dispatch order that the address names.
import { openSending } from '#business/workOrders/sending'
import { initWindowReady, UrlParam } from '#runtime'

initWindowReady({
  plusReady: () => openSending({ outOrderId: UrlParam.param('orderId') ?? '', hasDept: true }),
})
