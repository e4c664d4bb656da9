// A hotel tells how many rooms of each type were occupied on a day.
import { StoredLineForm } from '#blocks/lineForm'
import { advice, date, part, RecordForm } from '#blocks/recordScreen'
import type { ComCusRoomInfo, ComCusRoomSaleRecord } from '#business/rooms'
import { format, getComId, initWindowReady, requestQuietly, rowsOf, t } from '#runtime'

const text = (key: string) => t(`comCusRoomSaleRecord.${key}`)

/** The number is as typed. */
type Line = Pick<ComCusRoomInfo, 'id' | 'typeName'> & { qty: string }

/**
 * Asks for the room types of the signed-in company and makes an empty line of each. An answer that
 * is a string is a failure, and goes back unchanged for `prepare` to report.
 */
async function loadRooms(): Promise<Line[] | string> {
  const answer = await requestQuietly('/company/comCusRoomInfo/ajax/loadComCusRoomInfoList', {
    comId: -1,
    cusComId: getComId(),
    pageSize: -1,
  })
  if (typeof answer === 'string') return answer
  // The count starts as an empty string rather than 0, so that a type nobody has filled in can be
  // told from one with no occupied rooms.
  return rowsOf<ComCusRoomInfo>(answer.data).map(({ id, typeName }) => ({ id, typeName, qty: '' }))
}

initWindowReady({
  plusReady() {
    const rooms = new StoredLineForm<Line>({
      title: ({ typeName }) => typeName,
      id: ({ id }) => id,
      columns: [{ name: 'qty', title: text('lblCount'), kind: 'count' }],
      fields: () => ({}),
    })
    // Set by `prepare` once the rooms are known; the advice reads it through a function, so it
    // sees the later value.
    let hasNone = false
    // Keeps the lines with something typed in: of '3', '' and '0' the first and the last remain,
    // since '0' is a non-empty string. Both the check and the body use it, so what is checked is
    // what is sent.
    const counted = () => rooms.lines.filter(({ qty }) => qty.trim())
    const form: RecordForm<ComCusRoomSaleRecord> = new RecordForm<ComCusRoomSaleRecord>({
      fields: [
        date('saleDate', text('lblRoomDate'), {
          required: true,
          preset: format(new Date(), 'yyyy-MM-dd'),
        }),
        advice(text('msgNoRooms'), { when: () => hasNone }),
        {
          ...part(rooms),
          // Returns the failure's text, or undefined when the lines are in place. `hasNone` is
          // only set after a successful answer, so a failed request isn't taken for a hotel
          // without rooms.
          async prepare() {
            const lines = await loadRooms()
            if (typeof lines === 'string') return lines
            rooms.load(lines)
            hasNone = !lines.length
            return undefined
          },
        },
      ],
      // At least one count must be typed, or there would be an empty array to save.
      check: () => (counted().length ? undefined : text('msgNoQty')),
      save: '/company/comCusRoomSaleRecord/ajax/saveComCusRoomSaleRecordList?confirmFlag=0',
      // A second report of a day takes the place of the first.
      stores: 'change',
      isJson: true,
      // The body is an array with one record per counted type, each carrying the same day: 3 rooms
      // of type 12 become `{ roomId: 12, qty: '3', saleDate }`.
      body: () =>
        counted().map(({ id: roomId, qty }) => ({ roomId, qty, saleDate: form.values.saleDate })),
      failure: t('common.msgSystemError'),
      list: '/html/company/comCusRoomSaleRecord/listComCusRoomSaleRecord.html',
    })
  },
})
