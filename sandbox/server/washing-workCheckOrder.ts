// /washing/workCheckOrder/…: packs of clean linen, counted by their chips when they are checked in.

import type { Pack } from '../world/dispatching'
import { bookIn } from '../world/receipts'
import {
  checkIn,
  distinct,
  moveChips,
  packed,
  productChosen,
  sortByProduct,
} from '../world/register'
import { type Answer, type Calls, ok, page, type Request, refuse, save } from './call'

/**
 * Checks scanned linen into packs and looks those packs up again. Both saves end in the same two
 * steps: one turns down codes that are already packed or belong to another company, the other
 * sorts the codes by product and checks them in. The save for one product first books in
 * unregistered pieces, if asked to, and moves all known ones to the chosen product. Packs leave
 * here without their chip codes, which serve only for the search by chip.
 */
const withoutPieces = ({ chipCodes, ...pack }: Pack) => pack

/** Why pieces can't be in a new pack, if so. */
function faultOf({ staff, world }: Request, codes: string[]): Answer | undefined {
  // Repeated codes are dropped before the question, so a chip that was read twice isn't asked
  // about twice.
  const again = packed(world, distinct(codes))
  if (again.length) return refuse(`有${again.length}件布草已经在别的包装内，不能再次入库！`)
  // A product that the register doesn't find counts as foreign, too, since it has no company to
  // compare. With 3 pieces of an own product and 2 of another company's, the piles of the latter
  // are joined and the refusal speaks of 2.
  const strange = [...sortByProduct(world, codes).kinds].flatMap(([productId, pile]) =>
    world.companyProducts.get(productId)?.comId === staff.comId ? [] : pile,
  )
  return strange.length ? refuse(`有${strange.length}件布草属于别的公司，不能入库！`) : undefined
}

/** Pieces that stand for no product are in no pack: nobody could say later what they were counted as. */
function checkInAll({ staff, world }: Request, codes: string[]): Answer {
  // The sorting is done afresh here, so that pieces which the caller has just booked in or moved
  // are counted under their present product.
  const { kinds } = sortByProduct(world, codes)
  return kinds.size
    ? ok(checkIn(world, staff, kinds).map(withoutPieces))
    : refuse('没有可以入库的布草！')
}

export const workCheckOrder: Calls = {
  '/washing/workCheckOrder/ajax/saveWorkCheckOrderNew': save((request) => {
    const codes = request.params.split('chipIds')
    return faultOf(request, codes) ?? checkInAll(request, codes)
  }),

  /** A pack of one product: its pieces become known as it, whatever they were before. */
  '/washing/workCheckOrder/ajax/saveWorkCheckOrder': save((request) => {
    const { params, staff, world } = request
    const codes = params.json.split('chipIds')
    // The company's own product number comes in the JSON body, the other one beside it as a plain
    // parameter.
    const ids = [params.json.number('productId'), params.number('sysProductId')] as const
    const product = productChosen(world, staff.comId, ...ids)
    if (!product) return refuse('请选择品类！')
    // Everything that can be refused for its pieces is refused before the register changes.
    // Booking in or moving first would leave changes behind after a refusal.
    const fault = faultOf(request, codes)
    if (fault) return fault
    const { comProductId: productId, refSysProductId } = product
    // Sorted before the booking, so the loop below moves only pieces that already had a product.
    // The newly booked ones get the chosen product at once.
    const { kinds, unbooked } = sortByProduct(world, codes)
    const storage = world.storages.find(({ comId }) => comId === staff.comId)
    // Unregistered pieces are booked in only on request, and only if the company has a storage to
    // put them in. Otherwise this step is passed over and the save goes on with the rest.
    if (params.number('isNew') === 1 && unbooked.length && storage) {
      const as = { productId, refSysProductId, storageId: storage.storageId }
      bookIn(world, staff, unbooked, as, { orderType: 4 })
    }
    for (const from of kinds.keys()) moveChips(world, codes, from, { productId, refSysProductId })
    return checkInAll(request, codes)
  }),

  '/washing/workCheckOrder/ajax/loadWorkCheckOrderList': ({ params, staff, world }) => {
    // Codes may come under one name in two forms, and both are joined. If neither holds any, the
    // set is empty and packs aren't filtered by chip.
    const read = new Set(distinct([...params.split('chipCodes'), ...params.list('chipCodes')]))
    const [from, to] = [params.text('startDate'), params.text('endDate')]
    // A filter that wasn't sent lets each pack through; one that was sent must match exactly.
    const is = (name: string, value: number) => !params.has(name) || params.number(name) === value
    const packs = world.packs
      .where(
        (pack) =>
          pack.comId === staff.comId &&
          is('productId', pack.productId) &&
          is('createUser', pack.createUser) &&
          is('orderState', pack.orderState) &&
          (!from || pack.createTime.slice(0, 10) >= from) &&
          (!to || pack.createTime.slice(0, 10) <= to) &&
          pack.totalQty >= params.number('minQty') &&
          (!params.has('maxQty') || pack.totalQty <= params.number('maxQty')) &&
          (!read.size || pack.chipCodes.some((code) => read.has(code))),
      )
      .reverse()
    // The page is cut first, so chip codes are taken off only those packs that are sent.
    const found = page(packs, params)
    return ok({ ...found, entities: found.entities.map(withoutPieces) })
  },

  /** An empty record where no pack has the number. */
  '/washing/workCheckOrder/ajax/loadWorkCheckOrder': ({ params, staff, world }) => {
    // A pack of another company gives the same empty record as an unknown number.
    const pack = world.packs.get(params.text('id'))
    return ok(pack?.comId === staff.comId ? withoutPieces(pack) : {})
  },
}
