import { customerRow, dateRangeRow } from '#blocks/form'
import { ListScreen, type ListScreenOptions } from '#blocks/list'
import type { WorkOutOrderInfo } from '#business/dispatch'
import { html, type TemplateResult } from '#kit'
import { packOrderRow } from './packOrder'

export const packOrderQuery = (): TemplateResult =>
  html`${dateRangeRow({ isWhole: true })} ${customerRow()}`

/** Dispatch orders, those that wait for a driver unless its tabs say otherwise. What can be done with them is its screen's. */
export const outOrderList = (
  options: Omit<Partial<ListScreenOptions<WorkOutOrderInfo>>, 'url' | 'params'>,
): ListScreen<WorkOutOrderInfo> =>
  new ListScreen<WorkOutOrderInfo>({
    query: packOrderQuery(),
    row: packOrderRow(),
    ...options,
    url: '/washing/workOutOrderInfo/ajax/loadWorkOutOrderInfoList',
    params: ({ startDate, endDate, cusComId = '' }, tab) => ({
      outState: 0,
      ...tab.params,
      ...(startDate && endDate ? { startDate, endDate } : {}),
      cusComId,
    }),
  })
