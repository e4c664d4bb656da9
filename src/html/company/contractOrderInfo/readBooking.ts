// What is here of a delivery note is read by its chips. The server tells what each piece is called here.
import { put } from '#blocks/form'
import { ChipReader, type ReadingDraft } from '#blocks/reading'
import { lineTable } from '#blocks/record'
import { lineList } from '#business/chips/reading'
import {
  type ContractOrderDetail,
  type ContractOrderInfo,
  lineTitle,
  sentOf,
} from '#business/deliveryNotes'
import { html, nothing, render } from '#kit'
import { addAmounts, load, t, Unsaved, UrlParam } from '#runtime'
import { bookingSheet } from './bookingSheet'

const text = (key: string, values = {}) => t(`receivedNote.${key}`, values)

/** Pieces of one product of the sender, and what the company calls it. */
interface Match {
  src_product_id: number
  qty: number
  product_name: string
  /** Empty where the company has nothing like it yet. */
  com_product_id?: number | string | null
}

interface Found {
  matches: Match[]
  bookedBefore: number
  /** Pieces that came with something else. */
  foreign: number
}

interface Draft {
  reading: ReadingDraft | undefined
  /** What is entered besides, by the ids of its fields. */
  entered: [id: string, value: string][]
}

async function findMatches(codes: string[]): Promise<Found | undefined> {
  const url = '/storage/productInOrder/ajax/countForOutOrder'
  const data = { chipCodes: codes.join(), contractOrderId: UrlParam.param('id') }
  const answer = await load<Match[]>(url, data, { type: 'post' })
  if (!answer) return undefined
  const matches = answer.data ?? []
  const bookedBefore = Number(answer.extra?.hasInQty) || 0
  const known = addAmounts(matches.map(({ qty }) => qty)) + bookedBefore
  // Of a pack that was booked in before, more may be counted than was read.
  return { matches, bookedBefore, foreign: Math.max(0, codes.length - known) }
}

/** Gives what opens the form for a note; `show` shows the note as it is now. */
export function readBooking(show: () => unknown): (note: ContractOrderInfo) => void {
  const [place, goods] = [document.createElement('div'), document.createElement('div')]
  let lines: ContractOrderDetail[] = []
  let reader: ChipReader<Found> | undefined

  const matchOf = ({ productId }: ContractOrderDetail) =>
    reader?.found?.matches.find((match) => String(match.src_product_id) === String(productId))

  /** "710001-405,710002-": the lines that something was read of, each with the company's own product. */
  const products = () =>
    (reader?.found?.matches ?? [])
      .map((match) => ({ match, line: lines.find((line) => matchOf(line) === match) }))
      .flatMap(({ match, line }) => (line ? { id: line.id, own: match.com_product_id ?? '' } : []))
      .sort((one, other) => one.id - other.id)
      .map(({ id, own }) => `${id}-${own}`)
      .join()

  const sheet = bookingSheet({
    title: text('dlgScan'),
    url: '/storage/productInOrder/ajax/saveFromContractOrder',
    content: html`${place}${goods}`,
    get holds() {
      return reader
    },
    check() {
      if (!reader?.codes.length) return text('msgNoTag')
      return products() ? undefined : text('msgNoMatch')
    },
    fields: () => ({ chipCodes: reader!.codes.join(), prodIds: products() }),
    done: () => draw(),
    show,
  })

  const saveButton = sheet.form.querySelector<HTMLElement>('#btnBookIn')!
  saveButton.hidden = true

  function draw(): void {
    const name = (line: ContractOrderDetail) => {
      const match = matchOf(line)
      return html`${lineTitle(line)}${match ? html`<br />→ ${match.product_name}` : nothing}`
    }
    if (reader?.found) saveButton.hidden = false
    const foreign = reader?.found?.foreign
    render(
      html`${foreign ? lineList([{ text: text('txtForeign', { count: foreign }), isKnown: false }]) : nothing}
        ${lineTable(lines, [
          { title: t('common.thProduct'), value: name },
          { title: text('thOrdered'), kind: 'count', value: sentOf },
          { title: t('common.thScanQty'), kind: 'count', value: (line) => matchOf(line)?.qty },
        ])}`,
      goods,
    )
  }

  /** The reader begins when the sheet is first opened: its buttons have to be there. */
  function begin(): void {
    const unsaved = new Unsaved<Draft>(() => {
      const reading = reader?.draft
      const inputs = [...sheet.form.querySelectorAll<HTMLInputElement>('input, textarea')]
      return reading && { reading, entered: inputs.map(({ id, value }) => [id, value]) }
    })
    reader = new ChipReader<Found>(place, {
      takesAll: true,
      lookUp: findMatches,
      onRead: draw,
      onFound({ bookedBefore: count }) {
        draw()
        return count ? [text('msgBookedBefore', { count })] : undefined
      },
      onClear: draw,
      onChange: () => unsaved.keep(),
    })
    const { kept } = unsaved
    for (const [id, value] of kept?.entered ?? []) put(id, value)
    reader.restore(kept?.reading)
  }

  return (note) => {
    lines = note.contractOrderDetailList ?? []
    sheet.open()
    draw()
    if (!reader) begin()
  }
}
