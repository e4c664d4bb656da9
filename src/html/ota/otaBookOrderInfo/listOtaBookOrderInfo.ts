// The bookings of a washing company's customers; its address can narrow them to one customer, or to one bill.
import { customerRow } from '#blocks/form'
import { ListScreen, offerScreens } from '#blocks/list'
import type { OtaBookOrderInfo } from '#business/bookings'
import { bookingQuery, bookingRow, bookingView, isSettled } from '#business/bookings/list'
import { html } from '#kit'
import { initWindowReady, isWasher, t, UrlParam } from '#runtime'

const text = (key: string) => t(`otaBooking.${key}`)

initWindowReady({
  plusReady() {
    new ListScreen<OtaBookOrderInfo>({
      url: '/ota/otaBookOrderInfo/ajax/loadOtaBookOrderInfoList',
      queryTitle: text('dlgQuery'),
      query: html`${customerRow()}
        ${bookingQuery('orderId', 'orderStatus', 'hotelName', 'checkOut', 'roomNumber', 'settleFlag')}`,
      presets: UrlParam.texts(),
      row: bookingRow,
      isMarked: (booking) => isSettled(booking) && 'good',
      open: bookingView,
    })
    // Makers have bookings to see, but no hotels to claim.
    if (isWasher()) {
      offerScreens(text('pageTitle'), [
        { value: '/html/ota/otaCustomerRef/listOtaCustomerRef.html', text: text('menuClaims') },
      ])
    }
  },
})
