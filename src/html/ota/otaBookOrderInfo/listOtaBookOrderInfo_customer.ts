// A hotel's own bookings.
import { ListScreen } from '#blocks/list'
import type { OtaBookOrderInfo } from '#business/bookings'
import { bookingQuery, bookingRow, bookingView, isSettled } from '#business/bookings/list'
import { initWindowReady, t } from '#runtime'

// Once the page is ready, a ListScreen loads the bookings from the customer's own address, with
// three fields to search by and the shared row and view for bookings.
initWindowReady({
  plusReady() {
    new ListScreen<OtaBookOrderInfo>({
      url: '/ota/otaBookOrderInfo/ajax/loadCusOtaBookOrderInfoList',
      queryTitle: t('otaBooking.dlgQuery'),
      query: bookingQuery('orderId', 'orderStatus', 'checkOut'),
      row: bookingRow,
      // An unsettled booking gives false instead of a mark.
      isMarked: (booking) => isSettled(booking) && 'good',
      open: bookingView,
    })
  },
})
