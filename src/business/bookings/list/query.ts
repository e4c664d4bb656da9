import { choiceRow, dateRangeRow, textRow } from '#blocks/form'
import { html, type TemplateResult } from '#kit'
import { t } from '#runtime'

const text = (key: string) => t(`otaBooking.${key}`)

const codeRow = (name: string, codes: number[], label = text(name)) =>
  choiceRow({
    name,
    label,
    all: t('common.txtAll'),
    choices: codes.map((value) => ({ value, text: text(`${name}${value}`) })),
  })

const rows = {
  orderId: () => textRow({ name: 'orderId', label: text('orderId') }),
  orderStatus: () => codeRow('orderStatus', [1, 2, 3, 4, 5, 6]),
  hotelName: () => textRow({ name: 'hotelName', label: text('hotelName') }),
  checkOut: () =>
    dateRangeRow({ label: text('checkOut'), names: ['checkOutStart', 'checkOutEnd'] }),
  roomNumber: () => textRow({ name: 'roomNumber', label: text('roomNumber') }),
  settleFlag: () => codeRow('settleFlag', [0, 1]),
  /** Both settlements, where each has to be told from the other. */
  settlements: () =>
    html`${codeRow('statementStatus', [1, 2, 3], text('lblOtaSettled'))}
      ${codeRow('settleFlag', [0, 1], text('lblSettledHere'))}`,
}

type BookingQuery = keyof typeof rows

export const bookingQuery = (...names: BookingQuery[]): TemplateResult =>
  html`${names.map((name) => rows[name]())}`
