// The kinds of customers that a company tells apart.
import { type Field, text, unseen } from '#blocks/recordScreen'
import type { ComCustomerGroup } from '#business/companies'
import { t } from '#runtime'

/**
 * Builds a new array at each call, so a caller can add rows without changing another's. The two
 * ids go with editing only, `createTime` with showing only.
 */
export const customerGroupFields = (): Field<ComCustomerGroup>[] => [
  unseen('id', { on: ['edit'] }),
  unseen('comId', { on: ['edit'] }),
  text('groupName', t('comCustomerGroup.lblGroupName')),
  text('sort', t('comCustomerGroup.lblSort')),
  text('description', t('comCustomerGroup.lblDescription')),
  text('createTime', t('comCustomerGroup.lblCreateTime'), { on: ['show'] }),
]
