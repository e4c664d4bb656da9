// One work order for the hotel it was recorded for: what came and went, to be confirmed and paid.
import {
  CustomerOrder,
  type CustomerOrderAnswer,
  confirmationCard,
  feeOf,
  logCard,
  mapButton,
  orderHead,
  orderLinesCard,
  paymentTag,
  photosCard,
  recordRow,
  staffNames,
} from '#blocks'
import { askWeixin } from '#host'
import { alert, html, nothing, toast } from '#kit'
import { isBilled, isDelivery, sourceTypeName } from '#records'
import { clicked, initWeixin, initWindowReady, isApp, isCode, isWeiXin, t } from '#runtime'

initWindowReady(new CustomerOrder({ view }))

function view(answer: CustomerOrderAnswer) {
  const { data: order, staffInfo, cusRef } = answer
  const showPlace = (gps: unknown) => showMaps(gps, order.cusComName)
  const isUnderWay = isDelivery(order) && isCode(order.orderState, 0)
  const options = { reader: 'customer', isSuperseded: !!answer.newerOrder, showPlace } as const
  return html`${orderHead(order, {
    title: order.comName,
    place: mapButton(isUnderWay, 'btnCurrentMap', () => showPlace(staffInfo?.gps)),
  })}
  ${orderLinesCard(order, options)}
    <section class="card">
      ${isBilled(order, cusRef) ? recordRow(t('showWorkOrderInfo.lblWashingAmount'), html`${paymentTag(order)} <b class="amount">${feeOf(order)}</b>`, 'feeBox') : nothing}
      ${recordRow(t('showWorkOrderInfo.lblSubmiter'), staffNames(order.assistList))}
      ${recordRow(t('showWorkOrderInfo.lblCreateTime'), order.createTime)}
      ${recordRow(t('showWorkOrderInfo.lblSourceType'), sourceTypeName(order))}
    </section>
    ${confirmationCard(answer)} ${photosCard(order)} ${logCard(order, options)}`
}

/** In WeChat by its own map, in the app in a window with a title bar. */
async function showMaps(gps: unknown, name: string) {
  const [longitude, latitude] = String(gps ?? '')
    .split(',')
    .map(Number)
  if (!longitude || !latitude) return toast(t('common.msgNoGpsData'))
  if (isWeiXin()) {
    const weixin = await initWeixin()
    const place = { latitude, longitude, name, scale: 16 }
    if (weixin) {
      await askWeixin(weixin.openLocation, place).catch((error) =>
        alert(t('common.msgMapError') + JSON.stringify(error)),
      )
    }
  } else if (isApp()) {
    clicked(`/html/common/maps_map.html?gps=${longitude},${latitude}`, t('common.lblShowMap'))
  } else {
    await alert(t('common.msgMapNotSupport'))
  }
}
