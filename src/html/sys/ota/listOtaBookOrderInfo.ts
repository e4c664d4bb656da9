// The bookings of all companies' customers.
import { ListScreen, offerScreens } from '#blocks/list'
import type { OtaBookOrderInfo } from '#business/bookings'
import { bookingQuery, bookingRowForPlatform, bookingView } from '#business/bookings/list'
import { initWindowReady, t } from '#runtime'

/**
 * Builds the list of bookings and offers two further screens from it, one for claims and one for
 * fetching bookings. How the query, the rows and the opened booking look is left to the shared
 * booking code; what is chosen here is which query fields appear and in what order.
 */
const text = (key: string) => t(`otaBooking.${key}`)

initWindowReady({
  plusReady() {
    // The comId of -1 stands for all companies, as it does in the list of claims.
    new ListScreen<OtaBookOrderInfo>({
      url: '/ota/otaBookOrderInfo/ajax/loadOtaBookOrderInfoList',
      queryTitle: text('dlgQuery'),
      query: bookingQuery(
        'orderId',
        'orderStatus',
        'hotelName',
        'checkOut',
        'roomNumber',
        'settlements',
      ),
      params: { comId: -1 },
      row: bookingRowForPlatform,
      open: bookingView,
    })
    offerScreens(text('pageTitle'), [
      { value: '/html/ota/otaCustomerRef/listOtaCustomerRef.html', text: text('menuClaims') },
      { value: '/html/sys/ota/syncOrderList.html', text: text('menuFetch') },
    ])
  },
})
