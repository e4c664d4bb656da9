import type { Field } from '#blocks/recordScreen'
import { type PlanStep, planOf } from './plan'
import { orderRows } from './rows'
import type { Reload, ShownOrder } from './shownOrder'
import { progress } from './steps'

interface Purchase {
  /** What is told first. */
  head: Field<ShownOrder>[]
  reload: Reload
  /** What a piece costs with its part of the interest, or its price in the list. */
  price: 'realPrice' | 'price'
  /** What can be done about the instalments. */
  steps: PlanStep[]
}

/** All of a purchase. */
export const purchaseFields = ({ head, reload, price, steps }: Purchase): Field<ShownOrder>[] => [
  ...head,
  progress(reload),
  orderRows.goods({ price }),
  orderRows.totalQty(),
  ...orderRows.amounts(),
  ...orderRows.instalments(),
  planOf({ steps }),
  ...orderRows.contact(),
]
