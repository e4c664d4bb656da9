// Taking over the one dispatch order that the address names; also asks which department delivers.
import { openSending } from '#business/workOrders/sending'
import { initWindowReady, UrlParam } from '#runtime'

initWindowReady({
  plusReady: () => openSending({ outOrderId: UrlParam.param('orderId') ?? '', hasDept: true }),
})
