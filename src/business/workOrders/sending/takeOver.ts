import { workOrderCall } from '#business/workOrders'
import { type SaveOptions, save } from '#runtime'

/** The linen of a dispatch order, or of several at once, is the user's to deliver from now on. */
export const takeOver = (
  ids: number[],
  how: Pick<SaveOptions<unknown>, 'button' | 'isAsSeen' | 'afterRefusal'>,
): Promise<unknown> =>
  save({
    url: workOrderCall(
      ids.length > 1 ? 'saveWorkOrderInfoFromOutOrderBatch' : 'saveWorkOrderInfoFromOutOrder',
    ),
    data: { assistId: '', [ids.length > 1 ? 'outOrderIds' : 'outOrderId']: ids.join() },
    ...how,
  })
