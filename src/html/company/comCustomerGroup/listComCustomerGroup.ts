// The groups that a company sorts its customers into.
import { ListScreen } from '#blocks/list'
import { listRow } from '#blocks/recordScreen'
import type { ComCustomerGroup } from '#business/companies'
import { customerGroupFields } from '#business/companies/groups'
import { initWindowReady, openWindow, t } from '#runtime'

initWindowReady({ plusReady })

function plusReady() {
  // The three names given to `listRow` pick what a row shows out of the same fields that the forms
  // use.
  new ListScreen<ComCustomerGroup>({
    url: '/company/comCustomerGroup/ajax/loadComCustomerGroupList',
    row: listRow(customerGroupFields(), 'groupName', 'description', 'createTime'),
    actions: ({ id }) => [
      {
        text: t('common.btnEdit'),
        tap: () => openWindow(`/html/company/comCustomerGroup/editComCustomerGroup.html?id=${id}`),
      },
    ],
    deletion: {
      url: '/company/comCustomerGroup/ajax/updateState',
      // The call takes its ids as an array, so the group with id 7 is sent as `{ id: [7] }`.
      data: ({ id }) => ({ id: [id] }),
    },
  })
}
