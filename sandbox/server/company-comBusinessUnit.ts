// /company/comBusinessUnit/…: the divisions of a company that serve its customers.
import type { ComBusinessUnit } from '#business/companies'
import { recordCalls } from './records'

export const comBusinessUnit = recordCalls<ComBusinessUnit>(
  '/company/comBusinessUnit/ajax/',
  'ComBusinessUnit',
  {
    table: (world) => world.businessUnits,
    isJson: true,
    read: (params) => ({ sort: params.number('sort') }),
    search: ['unitName'],
  },
)
