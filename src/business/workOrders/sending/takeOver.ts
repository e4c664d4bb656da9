import { workOrderCall } from '#business/workOrders'
import { type SaveOptions, save } from '#runtime'

/**
 * The user takes linen out: of one dispatch order, or of several at once. Afterwards it is under way, whether or not the
 * answer has come.
 */
export const takeOver = (
  ids: number[],
  button: SaveOptions<unknown>['button'],
  afterRefusal?: () => unknown,
): Promise<unknown> =>
  save({
    url: workOrderCall(
      ids.length > 1 ? 'saveWorkOrderInfoFromOutOrderBatch' : 'saveWorkOrderInfoFromOutOrder',
    ),
    data: { assistId: '', [ids.length > 1 ? 'outOrderIds' : 'outOrderId']: ids.join() },
    button,
    afterRefusal,
  })
