// Linen that customers keep too long.
import { now } from './calendar'
import { groupBy } from './table'
import { companyPieces, isAtCustomer, type Piece } from './whereabouts'
import type { World } from './world'

/** Whose it is, or who got it when nobody was written down. */
export const keeperOf = ({ chip, last }: Piece) => chip.cusComId || last.cusComId

export const keptFor = (world: World, comId: number, days: number): Piece[] =>
  companyPieces(world, comId).filter((piece) => isAtCustomer(piece) && piece.days > days)

export const countKinds = (pieces: Piece[]) =>
  [...groupBy(pieces, ({ productName }) => productName)].map(([productName, pile]) => ({
    productName,
    cnt: pile.length,
  }))

/** Each night the linen is counted that hotels have kept for more than a week. */
export function makeSampleTimeouts(world: World) {
  const { comId } = world.cast.laundry
  const intervalDay = 7
  const createTime = now()
  for (const [cusComId, pieces] of groupBy(keptFor(world, comId, intervalDay), keeperOf)) {
    const customer = world.companies.get(cusComId)
    if (!customer) continue
    world.chipTimeouts.add({
      comId,
      cusComId,
      cusComName: customer.comName,
      intervalDay,
      createTime,
      updateTime: createTime,
      state: 1,
      sendState: 0,
      totalQty: pieces.length,
      dataJson: JSON.stringify(countKinds(pieces)),
    })
  }
}
