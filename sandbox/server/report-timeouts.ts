// Reports on linen that customers keep too long.
import type { RptCustomerChipTimeout } from '#business/chipReports/timeouts'
import { countKinds, keeperOf, keptFor } from '../world/keptLinen'
import { groupBy } from '../world/table'
import { type Calls, ok, type Request } from './call'
import { recordCalls } from './records'

/**
 * Both calls below count the same pieces and differ only in how they group them. A customer or
 * product of 0 sets no limit: with product 5 and customer 0, product 5 is counted at every
 * customer.
 */
function asked({ params, staff, world }: Request) {
  const [cusComId, productId] = [params.number('cusComId'), params.number('productId')]
  return keptFor(world, staff.comId, params.number('dayType')).filter(
    (piece) =>
      (!cusComId || keeperOf(piece) === cusComId) &&
      (!productId || piece.chip.productId === productId),
  )
}

export const timeoutReports: Calls = {
  '/report/productChipInfo/ajax/loadTimeoutCount': (request) =>
    ok(
      [...groupBy(asked(request), keeperOf)].flatMap(([id, pieces]) => {
        const cusComName = request.world.companies.get(id)?.comName ?? ''
        // One row for each kind at each customer, so a customer who keeps three kinds has its name
        // on three rows.
        return countKinds(pieces).map((kind) => ({ cusComName, ...kind }))
      }),
    ),

  '/report/productChipInfo/ajax/loadTimeoutCountForCustomer': (request) =>
    ok(countKinds(asked(request))),

  ...recordCalls<RptCustomerChipTimeout>(
    '/report/rptCustomerChipTimeout/ajax/',
    'RptCustomerChipTimeout',
    {
      table: (world) => world.chipTimeouts,
      // Only these fields are taken from a request. The name is looked up by the id, so a name
      // that the client sends has no effect.
      read: (params, { companies }) => ({
        cusComId: params.number('cusComId'),
        cusComName: companies.get(params.number('cusComId'))?.comName,
        intervalDay: params.number('intervalDay'),
        state: params.number('state'),
        sendState: params.number('sendState'),
      }),
    },
  ),
}
