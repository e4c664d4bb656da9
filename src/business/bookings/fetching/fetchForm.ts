import { date, type Field, RecordForm } from '#blocks/recordScreen'
import { alert, html, live } from '#kit'
import { ajax, isOk, networkError, refusal, t, whileLocked } from '#runtime'
import { bookingCodePhone } from '#settings'

const text = (key: string, values: Record<string, unknown> = {}) => t(`otaBooking.${key}`, values)

interface Fetching {
  smsCode: string
  /** The first day of departure. */
  checkOut: string
}

/** It goes to one phone, whoever asks for it. One that gets lost on its way there can be asked for again at once. */
async function askForCode({ currentTarget }: Event): Promise<void> {
  const answer = await whileLocked(currentTarget as HTMLElement, () =>
    ajax({
      url: '/ota/otaBookOrderInfo/ajax/getOtaSmsCode',
      // Asked again by itself it could send a second code, and the first would no longer do.
      error: () => alert(networkError()),
    }),
  )
  if (!answer) return
  const digits = bookingCodePhone
  const sent = digits ? text('msgCodeSentTo', { digits }) : text('msgCodeSent')
  alert(isOk(answer) ? sent : refusal(answer))
}

const codeField = (): Field<Fetching> => ({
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
      <button type="button" class="btn btn-small" @click=${askForCode}>${text('btnSmsCode')}</button>
    </span>`,
})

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
