// /company/comCustomerGroup/…: the groups that a company sorts its customers into.
import type { ComCustomerGroup } from '#business/companies'
import { recordCalls } from './records'

export const comCustomerGroup = recordCalls<ComCustomerGroup>(
  '/company/comCustomerGroup/ajax/',
  'ComCustomerGroup',
  {
    table: (world) => world.customerGroups,
    isJson: true,
    read: (params) => ({ sort: params.number('sort') }),
  },
)
