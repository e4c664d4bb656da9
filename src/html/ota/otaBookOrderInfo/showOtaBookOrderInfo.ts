// Everything that is known of a booking.
import { type Field, RecordView, text } from '#blocks/recordScreen'
import type { OtaBookOrderInfo } from '#business/bookings'
import { initWindowReady, t } from '#runtime'

/**
 * When the page is ready, a RecordView loads one booking and shows it through the list of labelled
 * fields built here, in the order in which they are listed.
 */
const label = (key: string) => t(`otaBooking.${key}`)

/**
 * A function, so that the labels are looked up when plusReady calls it and not while the module
 * loads. The status is shown from orderStatusName, though its label is that of orderStatus.
 */
const fields = (): Field<OtaBookOrderInfo>[] => [
  text('otaName', label('otaName')),
  text('orderId', label('orderId')),
  text('hotelName', label('hotelName')),
  text('roomType', label('roomType')),
  text('pricePlan', label('pricePlan')),
  text('orderStatusName', label('orderStatus')),
  text('checkIn', label('checkIn')),
  text('checkOut', label('checkOut')),
  text('otaCreateTime', label('otaCreateTime')),
  text('totalPrice', label('totalPrice')),
  text('roomNumber', label('roomNumber')),
  text('batchNo', label('batchNo')),
  text('updateTime', label('updateTime')),
  text('settleFlag', label('settleFlag')),
]

initWindowReady({
  plusReady() {
    new RecordView<OtaBookOrderInfo>({
      fields: fields(),
      load: '/ota/otaBookOrderInfo/ajax/loadOtaBookOrderInfo',
    })
  },
})
