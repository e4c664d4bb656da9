import { receiptLines } from '#blocks/receipt'
import type { LinenGroup } from '#business/chips/owners'
import type { PrintLine } from '#devices'
import { format, getLoginInfo, t } from '#runtime'

/** Some of a customer's linen, under the name that the receipt bears. */
export interface Collected {
  cusComId: string | number
  customer: string
  productList: LinenGroup['productList']
}

/** One receipt for each customer, whichever way its pieces came to it. */
export function collectReceipts(collected: Collected[]): PrintLine[][] {
  const customers = new Map<string, { customer: string; counts: Map<string, number> }>()
  for (const { cusComId, customer, productList } of collected) {
    const known = customers.get(String(cusComId)) ?? { customer, counts: new Map() }
    customers.set(String(cusComId), known)
    for (const { productName, qty } of productList) {
      known.counts.set(productName, (known.counts.get(productName) ?? 0) + Number(qty))
    }
  }
  const time = `${t('receipt.time')}${format(new Date(), 'yyyy-MM-dd HH:mm:ss')}`
  return [...customers.values()].map(({ customer, counts }) =>
    receiptLines({
      title: `${getLoginInfo().comName}${t('common.optGetType')}`,
      customer,
      time,
      products: [...counts].map(([name, qty]) => ({ name, qty })),
    }),
  )
}
