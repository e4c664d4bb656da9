// /company/contractOrderDetail/… and /company/contractOrderChipDetail/…: the lines of delivery notes, and their pieces.
import type { NoteChip, NoteLine } from '../world/notes'
import { receiptContract } from '../world/signing'
import { type Calls, ok, page, type Request, refuse } from './call'
import { missingNote, ownNote, tellLine, tellNote } from './contractOrders'
import { recordCalls } from './records'

const lines = '/company/contractOrderDetail/ajax/'
const chips = '/company/contractOrderChipDetail/ajax/'

/**
 * Lines that are still there and belong to the user's company. Without an `orderId` this gives the
 * lines of all its notes.
 */
const ownLines = ({ world, staff, params }: Request): NoteLine[] =>
  world.noteLines.where(
    (line) =>
      line.state === 1 &&
      line.comId === staff.comId &&
      (!params.has('orderId') || line.orderId === params.number('orderId')),
  )

/**
 * The two lists are written after the spread records. If a spread held a call of the same name,
 * the later entry would win, so the order must stay.
 */
export const contractOrderDetail: Calls = {
  ...recordCalls<NoteLine>(lines, 'ContractOrderDetail', {
    table: (world) => world.noteLines,
    // `read` takes from the request what people may set; `begin` holds the values that a new line
    // starts with. So the received and the real quantity start at 0, whatever is sent.
    read: (params) => ({
      orderId: params.number('orderId'),
      productId: params.number('productId'),
      skuId: params.number('skuId'),
      qty: params.number('qty'),
    }),
    begin: { note: '', state: 1, realQty: 0, receivedQty: 0, price: 0, sourceType: 0 },
  }),

  [`${lines}loadContractOrderDetailList`]: (request) => {
    const { params, world } = request
    // Pages are cut first, so `tellLine` runs for the lines on the page and not for all that were
    // found.
    const found = page(ownLines(request), params)
    const entities = found.entities.map(tellLine)
    // Without a note there is nothing to tell about one, and the lines go out alone.
    if (!params.has('orderId')) return ok({ ...found, entities })
    const note = ownNote(request, params.text('orderId'))
    if (!note) return refuse(missingNote)
    // The notes that were merged into this one, reduced to id and time. Those no longer in state 1
    // are left out.
    const mergeOrders = world.notes
      .where(({ mergeToOrderId, state }) => mergeToOrderId === note.id && state === 1)
      .map(({ id, createTime }) => ({ id, createTime }))
    const contractInfo = receiptContract(world, note)
    const extra = { orderInfo: tellNote(world, note), contractInfo, mergeOrders }
    return ok({ ...found, entities }, { extra })
  },

  ...recordCalls<NoteChip>(chips, 'ContractOrderChipDetail', {
    table: (world) => world.noteChips,
    // Codes are kept in capitals, so 'ab12' and 'AB12' are stored alike. A `chipState` other than
    // 1 becomes 0, so a 2 is stored as 0.
    read: (params) => ({
      detailId: params.number('detailId'),
      chipCode: params.text('chipCode').toUpperCase(),
      chipState: params.number('chipState') === 1 ? 1 : 0,
    }),
    begin: { note: '', state: 1, hasArrived: false },
  }),

  [`${chips}loadContractOrderChipDetailList`]: ({ world, staff, params }) => {
    const found = world.noteChips.where(
      (chip) =>
        chip.state === 1 &&
        chip.comId === staff.comId &&
        (!params.has('detailId') || chip.detailId === params.number('detailId')),
    )
    const { entities, ...pages } = page(found, params)
    // `hasArrived` is for the sandbox's own use and is dropped before the pieces are told.
    return ok({ ...pages, entities: entities.map(({ hasArrived, ...chip }) => chip) })
  },
}
