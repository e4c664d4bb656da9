import { customerRow, dateRangeRow } from '#blocks/form'
import { ListScreen, type ListScreenOptions } from '#blocks/list'
import type { WorkOutOrderInfo } from '#business/dispatch'
import { html } from '#kit'
import { packOrderRow } from './packOrder'

/** Dispatch orders, those that wait for a driver unless its tabs say otherwise. What can be done with them is its screen's. */
export const outOrderList = (
  options: Omit<Partial<ListScreenOptions<WorkOutOrderInfo>>, 'url' | 'params'>,
): ListScreen<WorkOutOrderInfo> =>
  new ListScreen<WorkOutOrderInfo>({
    query: html`${dateRangeRow({ isWhole: true })} ${customerRow()}`,
    row: packOrderRow(),
    ...options,
    url: '/washing/workOutOrderInfo/ajax/loadWorkOutOrderInfoList',
    params: { outState: 0 },
  })
