import { factLines } from '#blocks/record'
import type { OtaBookOrderInfo } from '#business/bookings'
import { html, type TemplateResult } from '#kit'
import { fact, isCode, t } from '#runtime'

const text = (key: string, values: Record<string, unknown> = {}) => t(`otaBooking.${key}`, values)

export const isSettled = ({ settleFlag }: OtaBookOrderInfo): boolean => isCode(settleFlag, 1)

export const bookingView = ({ id }: OtaBookOrderInfo): string =>
  `/html/ota/otaBookOrderInfo/showOtaBookOrderInfo.html?id=${id}`

const roomOf = ({ roomType, pricePlan }: OtaBookOrderInfo) =>
  [roomType, pricePlan].filter(Boolean).join(' - ')
const stayOf = ({ checkIn: from, checkOut: to }: OtaBookOrderInfo) => text('txtStay', { from, to })

/** For the hotel and its washing company. */
export const bookingRow = (booking: OtaBookOrderInfo): TemplateResult =>
  html`<div>
      <h2>${booking.hotelName}</h2>
      <p>${fact(text('lblOrderId'), booking.orderId)}</p>
      <p>${text('txtRooms', { count: booking.roomNumber })} ${roomOf(booking)}</p>
      <p>${text('txtDays', { count: booking.dayCount })} ${stayOf(booking)}</p>
    </div>
    <div class="side">${booking.orderStatusName}</div>`

/** The platform sees both settlements. */
export const bookingRowForPlatform = (booking: OtaBookOrderInfo): TemplateResult =>
  html`<div>
      <h2>${booking.hotelName}</h2>
      ${factLines([
        [text('orderId'), booking.orderId],
        [text('roomType'), roomOf(booking)],
        [text('lblCreateTime'), booking.otaCreateTime],
        [text('lblStay'), stayOf(booking)],
        [text('roomNumber'), booking.roomNumber],
        [text('dayCount'), booking.dayCount],
        [text('totalPrice'), booking.totalPrice],
        [text('lblOtaSettled'), booking.statementStatusName],
        [text('lblSettledHere'), text(isSettled(booking) ? 'settleFlag1' : 'settleFlag0')],
      ])}
    </div>
    <div class="side">${booking.orderStatusName}</div>`
