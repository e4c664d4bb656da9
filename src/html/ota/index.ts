// The way to everything about rooms sold on the booking platform.
import { drawMenu } from '#blocks/menu'
import { icon } from '#kit'
import { initWindowReady, t } from '#runtime'

/**
 * When the page is ready, this draws a single menu of four tiles into the main element. Each tile
 * takes its label from the otaIndex texts and names the page it leads to, along with the type
 * codes that drawMenu is given for it.
 */
const text = (key: string) => t(`otaIndex.${key}`)

initWindowReady({
  plusReady() {
    // The menu is drawn into the page's main element, which has to exist by then: the `!` silences
    // the compiler but checks nothing.
    drawMenu(document.querySelector('main')!, [
      {
        layout: 'tiles',
        entries: [
          {
            text: text('btnBookings'),
            icon: icon('calendar-check'),
            url: '/html/ota/otaBookOrderInfo/listOtaBookOrderInfo.html',
            types: ['01', '03'],
          },
          {
            text: text('btnPrices'),
            icon: icon('tags'),
            url: '/html/ota/otaRoomPrice/listOtaRoomPrice.html',
            types: ['01'],
          },
          {
            text: text('btnClaims'),
            icon: icon('handshake'),
            url: '/html/ota/otaCustomerRef/listOtaCustomerRef.html',
            types: ['01'],
          },
          {
            text: text('btnHotels'),
            icon: icon('bed-double'),
            url: '/html/ota/otaHotelInfo/listOtaHotelInfo.html',
            types: ['01'],
          },
        ],
      },
    ])
  },
})
