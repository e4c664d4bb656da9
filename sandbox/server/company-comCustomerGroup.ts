// /company/comCustomerGroup/…: the groups that a company sorts its customers into.
import { type Calls, ok, page } from './call'

export const comCustomerGroup: Calls = {
  '/company/comCustomerGroup/ajax/loadComCustomerGroupList': ({ params, staff, world }) => {
    const groups = world.customerGroups.where((group) => group.comId === staff.comId)
    return ok(page(groups, params))
  },
}
