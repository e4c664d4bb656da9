// Linen that went missing with a work order and hasn't turned up since: it was collected and never checked in, or sent
// and wasn't there when the delivery was counted.
import type { WorkOrder } from './newWorkOrder'
import { companyPieces, type Piece } from './whereabouts'
import type { World } from './world'

export interface LostPiece extends Piece {
  order: WorkOrder
}

export const lostPieces = (world: World, comId: number): LostPiece[] =>
  companyPieces(world, comId).flatMap((piece) => {
    const { last, days } = piece
    // What came in today may still be in the machine.
    const isLost = last.kind === 'missing' || (last.kind === 'collected' && days > 0)
    return isLost && last.order ? [{ ...piece, order: last.order }] : []
  })
