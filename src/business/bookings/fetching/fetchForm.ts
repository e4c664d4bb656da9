import { date, type Field, RecordForm } from '#blocks/recordScreen'
import { initSmsCode } from '#business/account'
import { alert, html, live } from '#kit'
import { networkError, t } from '#runtime'
import { bookingCodePhone } from '#settings'

const text = (key: string, values: Record<string, unknown> = {}) => t(`otaBooking.${key}`, values)

interface Fetching {
  smsCode: string
  /** The first day of departure. */
  checkOut: string
}

/** The code goes to one phone, whoever asks for it. */
function codeField(): Field<Fetching> {
  const button = document.createElement('button')
  button.type = 'button'
  button.className = 'btn btn-small'
  button.textContent = text('btnSmsCode')
  const digits = bookingCodePhone
  initSmsCode({
    url: '/ota/otaBookOrderInfo/ajax/getOtaSmsCode',
    button,
    key: 'lastGetBookingCodeTime',
    again: text('btnSmsCode'),
    sent: () => alert(digits ? text('msgCodeSentTo', { digits }) : text('msgCodeSent')),
    // Asked again by itself it could send a second code, and the first would no longer do.
    error: () => alert(networkError()),
  })
  return {
    name: 'smsCode',
    label: text('lblSmsCode'),
    look: 'wide',
    input: ({ values }) =>
      html`<span class="chosen-field">
        <input
          id="smsCode"
          name="smsCode"
          .value=${live(values.smsCode ?? '')}
          inputmode="numeric"
          autocomplete="one-time-code"
          placeholder=${text('phSmsCode')}
        />
        ${button}
      </span>`,
  }
}

/** Leads on to `list`, where the bookings are. */
export const fetchForm = (list: string, { hasDate }: { hasDate?: true } = {}) =>
  new RecordForm<Fetching>({
    fields: [
      codeField(),
      ...(hasDate
        ? [date<Fetching>('checkOut', text('lblFetchFrom'), { hint: text('phFetchFrom') })]
        : []),
    ],
    save: '/ota/otaBookOrderInfo/ajax/syncOtaOrderList',
    saveText: text('btnFetch'),
    progress: text('txtFetching'),
    savedText: text('msgFetched'),
    failure: t('common.msgSystemError'),
    // Fetched twice, a booking is there once.
    stores: 'nothing',
    list,
  })
