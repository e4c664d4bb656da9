// /company/contractOrderInfo/…: several notes of one customer become one, or stand on one list to be signed.
import { goodsOn, merge, wanted } from '../world/deliveryNotes'
import type { Note } from '../world/notes'
import { beginSigning, receiptContract, revoke, washingContract } from '../world/signing'
import { type Answer, type Calls, ok, type Request, refuse, save } from './call'
import { headOf, sentLines } from './company-contractOrderInfo-saves'
import { ownNote, tellNote } from './contractOrders'
import type { Params } from './params'

/** Notes by their ids; some calls send a list, others a text. Nothing when one of them can't be had any more. */
function notesNamed(request: Request, ids: string[]): Note[] | undefined {
  // An id may be named twice. The set drops the second, which would otherwise count the goods of
  // that note again.
  const notes = [...new Set(ids)].map((id) => ownNote(request, id))
  // All or nothing: one note that isn't found or is already merged makes the whole result
  // undefined, and so does an empty list. A caller that gets notes has at least one.
  return notes.length && notes.every((note) => note && !note.mergeToOrderId)
    ? (notes as Note[])
    : undefined
}

/**
 * Gathers the ids from each way of sending them, then splits at commas: '12,13' and '14' become
 * three ids. Empty parts are dropped. An id found in more than one way is left to `notesNamed`.
 */
const idsIn = (params: Params): string[] =>
  [...params.split('ids'), ...params.list('ids'), ...params.repeated('ids')]
    .flatMap((ids) => ids.split(','))
    .filter(Boolean)

const changed = () => refuse('所选出库单已经变更，请刷新后重试！')

function mergeNotes(request: Request): Answer {
  const { params, staff, world } = request
  const notes = notesNamed(request, idsIn(params))
  const [first] = notes ?? []
  if (!notes || !first) return changed()
  // Notes in any other state can't be merged. These checks stand before `merge`, so a refusal
  // leaves the notes as they were.
  if (notes.some(({ orderState }) => ![0, 1, 3].includes(orderState))) return changed()
  if (notes.some(({ cusComId }) => cusComId !== first.cusComId)) {
    return refuse('只能合并同一客户的出库单！')
  }
  const piles = goodsOn(world, notes)
  const sent = sentLines(params, 'realQty')
  // One way to merge lets people correct the counts, the other takes them as they are.
  const lines = sent.length
    ? sent.map(({ productId, count, price }) => {
        // A product on the notes brings its pieces along. One that people added by hand is taken
        // from the company's products, without pieces.
        const pile = piles.find(({ product }) => product.comProductId === productId)
        const product = pile?.product ?? world.companyProducts.get(productId)
        // A product that is unknown or belongs to another company gives undefined, which refuses
        // the request below.
        return product?.comId === first.comId
          ? wanted(product, pile?.chipCodes ?? [], count, price)
          : undefined
      })
    : piles
  // The `line!` further down relies on this check.
  if (lines.includes(undefined)) return refuse('存在未知品类的布草，请先入库！')
  // The department is taken out of `head` because the notes decide it, not the request.
  const { cusDeptId, cusCredentialName, ...head } = headOf(params)
  // Notes of departments 4 and 4 give a note for 4; those of 4 and 5 give one with 0, for no
  // single department.
  const isOneDept = notes.every((note) => note.cusDeptId === first.cusDeptId)
  // A `storageId` of 0 falls back to the first note's, whereas a `sourceType` is taken whenever it
  // is sent, even as 0.
  const given = {
    ...head,
    cusComId: first.cusComId,
    cusDeptId: isOneDept ? first.cusDeptId : 0,
    cusCredentialName: cusCredentialName || first.cusCredentialName,
    storageId: params.number('storageId') || first.storageId,
    sourceType: params.has('sourceType') ? params.number('sourceType') : first.sourceType,
  }
  const note = merge(
    world,
    staff,
    notes,
    given,
    lines.map((line) => line!),
  )
  // `merge` gives either the new note or the product that is short. Only a note has `orderState`,
  // which tells the two apart.
  if (!('orderState' in note)) return refuse(`${note.productName}库存不足！`)
  // The new note replaces its parts, so receipts for those are taken back. This waits until the
  // merge has succeeded, or a lack of stock would cost the old notes their contracts.
  for (const part of notes) {
    const contract = receiptContract(world, part)
    if (contract) revoke(world, contract)
  }
  // With a washing contract of type 1 the receipt goes into signing at once. With another type, or
  // none, the note is just returned.
  if (washingContract(world, note.comId, note.cusComId)?.contractType === 1) {
    beginSigning(world, note)
  }
  return ok(tellNote(world, note))
}

export const contractOrderMerging: Calls = {
  '/company/contractOrderInfo/ajax/countProductByOrderIds': (request) => {
    const { params, world } = request
    const notes = notesNamed(request, idsIn(params))
    if (!notes) return changed()
    // The same goods as for merging, under the names that this call's answer uses: `realQty`
    // becomes `cnt` and `price` becomes `salePrice`.
    const data = goodsOn(world, notes).map(({ product, realQty: cnt, price: salePrice }) => {
      const { comProductId: productId, productName, spec, color, unit } = product
      return { productId, productName, spec, color, unit, cnt, salePrice }
    })
    // Head data come from the first note. Its id and lines are taken out, since the answer stands
    // for all the notes together.
    const { contractOrderDetailList, id, ...head } = tellNote(world, notes[0]!)
    return ok(data, { extra: { contractOrderInfo: head } })
  },

  '/company/contractOrderInfo/ajax/mergeOrders': save(mergeNotes),

  /** Not every product has a price that the company paid for it. */
  '/company/contractOrderDetail/ajax/countProductByOrderId': (request) => {
    const { params, world } = request
    const notes = notesNamed(request, idsIn(params))
    if (!notes) return changed()
    // A cost price of 0 is told as null, so it reads as not known and not as free.
    const data = goodsOn(world, notes).map(({ product, realQty: qty }) => ({
      product_id: product.comProductId,
      product_name: product.productName,
      spec: product.spec,
      unit: product.unit,
      qty,
      cost_price: product.costPrice || null,
    }))
    return ok(data, { extra: { cusInfo: world.companies.get(notes[0]!.cusComId) } })
  },

  /** One note from several, with what people have written on it. */
  '/company/contractOrderInfo/saveFromOrders': save((request) => {
    const { params, staff, world } = request
    const notes = notesNamed(request, params.split('outOrderIds'))
    const [first] = notes ?? []
    if (!notes || !first) return changed()
    const piles = goodsOn(world, notes)
    // The rows hold text, so the product's id is turned into text for comparing, and quantity and
    // price into numbers. A row whose product is on none of the notes is left out, where
    // `mergeNotes` would look among the company's products.
    const lines = params.rows('productId', 'qty', 'price').flatMap(({ productId, qty, price }) => {
      const pile = piles.find(({ product }) => String(product.comProductId) === productId)
      return pile ? wanted(pile.product, pile.chipCodes, Number(qty), Number(price)) : []
    })
    // Customer, department and storage are those of the first note; the request has no say in
    // them.
    const { cusComId, cusDeptId, storageId } = first
    const note = merge(world, staff, notes, { cusComId, cusDeptId, storageId }, lines)
    return 'orderState' in note
      ? ok(tellNote(world, note))
      : refuse(`${note.productName}库存不足！`)
  }),
}
