// What a hotel's sold rooms need of each product.
import { lineTable } from '#blocks/record'
import { html, openSheet, render, stateBox, type TemplateResult } from '#kit'
import { type Answer, type ListPage, requestQuietly, rowsOf, t } from '#runtime'

interface RoomType {
  id: number
  typeName: string
  saleQty: number
  bedQty: number
}

interface RoomLinen {
  product_name: string
  /** In each room. */
  config_qty: number
  /** For all rooms that were sold. */
  product_qty: number
}

const text = (key: string) => t(`roomSales.${key}`)

/**
 * The sheet opens before the request, so the user sees it loading; the answer, or the failure's
 * text, then replaces that in the same element.
 */
export async function showRoomSales(cusComId: string): Promise<void> {
  const { element } = openSheet(stateBox('loading'), { title: text('title') })
  const answer = await requestQuietly<ListPage<RoomType>>(
    '/company/comCusRoomSaleRecord/ajax/loadRoomAndSaleData',
    { cusComId, pageSize: 100 },
  )
  // A string is the message of a failed request; anything else is an answer with rows.
  render(typeof answer === 'string' ? stateBox('failed', answer) : roomsIn(answer), element)
}

/**
 * Room types come as rows, their linen separately in `extra.saleData` under the room type's id.
 */
function roomsIn({ data, extra }: Answer<ListPage<RoomType>>): TemplateResult {
  // A room type without an entry there still gets its card, with no linen lines.
  const linenOf = ({ id }: RoomType): RoomLinen[] => extra?.saleData?.[id] ?? []
  const rooms = rowsOf(data)
  return rooms.length
    ? html`${rooms.map((room) => roomView(room, linenOf(room)))}`
    : stateBox('empty', text('msgNone'))
}

/**
 * Missing room figures show as 0. Both linen amounts are shown as the server sends them; nothing
 * is multiplied here.
 */
const roomView = ({ typeName, saleQty, bedQty }: RoomType, linen: RoomLinen[]): TemplateResult =>
  html`<section class="card">
    <h3>${typeName}</h3>
    <p class="muted">${text('saleQty')}${saleQty ?? 0}　${text('bedQty')}${bedQty ?? 0}</p>
    ${lineTable(linen, [
      { title: text('thProduct'), value: ({ product_name }) => product_name },
      { title: text('thConfigQty'), kind: 'count', value: ({ config_qty }) => config_qty },
      { title: text('thProductQty'), kind: 'count', value: ({ product_qty }) => product_qty },
    ])}
  </section>`
