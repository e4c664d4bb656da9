// The customers whom a washing company has put on the booking platform.
import { choiceRow, customerRow, textRow } from '#blocks/form'
import { ListScreen } from '#blocks/list'
import { listRow } from '#blocks/recordScreen'
import type { OtaHotelInfo } from '#business/bookings'
import { discounts, hotelRowFields, settleTypes } from '#business/bookings/hotels'
import { html } from '#kit'
import { initWindowReady, openWindow, t } from '#runtime'

/**
 * When the page is ready, a ListScreen loads the hotels and shows them in rows made from the
 * shared hotel fields, with hotelName given to listRow beside them. The search form is built once,
 * at that moment. A row's id leads on to the view, the edit form and the deletion.
 */
const text = (key: string) => t(`otaHotel.${key}`)

/**
 * The names given to the rows are the names that the search values go by, so they have to match
 * what the list's address expects.
 */
const query = () =>
  html`${customerRow({ label: text('cusComId'), sendsName: true })}
    ${choiceRow({
      name: 'discountRatio',
      label: text('discountRatio'),
      all: text('phDiscountRatio'),
      choices: discounts(),
    })}
    ${textRow({ name: 'eid', label: text('lblEid') })}
    ${textRow({ name: 'hotelName', label: text('lblHotelName') })}
    ${choiceRow({
      name: 'settleType',
      label: text('settleType'),
      all: text('phSettleType'),
      choices: settleTypes(),
    })}
    ${textRow({ name: 'staffId', label: text('staffId') })}`

initWindowReady({
  plusReady() {
    new ListScreen<OtaHotelInfo>({
      url: '/ota/otaHotelInfo/ajax/loadOtaHotelInfoList',
      queryTitle: text('dlgQuery'),
      query: query(),
      row: listRow(hotelRowFields(), 'hotelName'),
      open: ({ id }) => `/html/ota/otaHotelInfo/showOtaHotelInfo.html?id=${id}`,
      actions: ({ id }) => [
        {
          text: t('common.btnEdit'),
          tap: () => openWindow(`/html/ota/otaHotelInfo/editOtaHotelInfo.html?id=${id}`),
        },
      ],
      deletion: {
        url: '/ota/otaHotelInfo/ajax/updateState',
        // The id goes out in an array even for a single hotel: id 7 becomes { id: [7] }.
        data: ({ id }) => ({ id: [id] }),
      },
    })
  },
})
