// /storage/productInOrder/…: a washing company books what a maker has sent into a storage of its own.
import type { CompanyProductInfo } from '#business/products'
import { bookInNote, matchOf } from '../world/arrival'
import { chipsOn, linesOf } from '../world/deliveryNotes'
import type { Note } from '../world/notes'
import { distinct } from '../world/register'
import { type Answer, type Calls, ok, type Request, refuse, save } from './call'
import { mergedAway, missingNote, noteFor } from './contractOrders'

/** "710001-405,710002-": which of its products the company takes a line for, by the line's id. */
function productsChosen({ params, staff, world }: Request) {
  // A line whose product is not found or belongs to another company still gets an entry, with
  // undefined as its value. So "710001-405" gives 710001 the product 405 only if that one is the
  // company's own.
  const chosen = new Map<number, CompanyProductInfo | undefined>()
  for (const pair of params.split('prodIds')) {
    const [lineId, productId] = pair.split('-')
    const product = world.companyProducts.get(productId)
    chosen.set(Number(lineId), product?.comId === staff.comId ? product : undefined)
  }
  return chosen
}

/**
 * Both ways of saving end here. With `readCodes` only the chips that were read are meant, and the
 * chosen products go along; without them the call concerns the whole note.
 */
function bookIn(request: Request, readCodes?: Set<string>): Answer {
  const { params, staff, world } = request
  const note = noteFor(request, params.text('contractOrderId'))
  if (!note) return refuse(missingNote)
  const storage = world.storages.get(params.text('storageId'))
  if (storage?.comId !== staff.comId || storage.state !== 1) return refuse('请选择入库仓库')
  // This stands before the test for open notes, so that a merged note gets its own message
  // whatever its state.
  if (note.mergeToOrderId) return refuse(mergedAway(note))
  if (!isOpen(note)) return refuse('该货单已经入库或取消，不能再入库！')
  const count = bookInNote(world, staff, note, {
    storageId: storage.storageId,
    note: params.text('note'),
    readCodes,
    products: readCodes && productsChosen(request),
  })
  // A count of zero means that nothing was booked in, so it is told as a refusal and not as a
  // success with 0 pieces.
  if (!count) return refuse('这些标签不在货单中，或者已经入库！')
  return { ...ok(), message: `入库成功，共${count}件！` }
}

/**
 * A note with 10 pieces is open at 9 received and closed at 10; in order states 3 and 4 it is
 * closed whatever the quantities.
 */
const isOpen = ({ orderState, totalQty, receivedQty }: Note) =>
  orderState !== 3 && orderState !== 4 && totalQty > receivedQty

export const receivingOfNotes: Calls = {
  /** What was read, by the lines of the note, each with the company's own product. */
  '/storage/productInOrder/ajax/countForOutOrder': (request) => {
    const { params, staff, world } = request
    const note = noteFor(request, params.text('contractOrderId'))
    if (!note) return refuse(missingNote)
    const read = new Set(distinct(params.split('chipCodes')))
    let hasInQty = 0
    const data = linesOf(world, note).flatMap((line) => {
      const chips = chipsOn(world, line).filter(({ chipCode }) => read.has(chipCode))
      const missing = chips.filter(({ hasArrived }) => !hasArrived)
      // If 5 chips of a line were read and 2 of them have not arrived, 3 are added here and the
      // line is told with a quantity of 2.
      hasInQty += chips.length - missing.length
      // The empty list makes `flatMap` leave the line out; its arrived chips are already in
      // `hasInQty`.
      if (!missing.length) return []
      // Without a matching product of the company's own, the answer shows the name on the note and
      // an empty product id, so the choice is left open.
      const own = matchOf(world, staff.comId, line)
      return {
        src_product_id: line.productId,
        qty: missing.length,
        product_name: own?.productName ?? line.productName,
        com_product_id: own?.comProductId ?? '',
      }
    })
    return ok(data, { extra: { hasInQty } })
  },

  '/storage/productInOrder/ajax/saveFromContractOrder': save((request) =>
    bookIn(request, new Set(distinct(request.params.split('chipCodes')))),
  ),

  '/storage/productInOrder/ajax/saveAllFromContractOrder': save((request) => bookIn(request)),
}
