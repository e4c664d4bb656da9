// The divisions of a washing company. A tap shows the customers that a unit serves.
import { textRow } from '#blocks/form'
import { ListScreen } from '#blocks/list'
import { listRow } from '#blocks/recordScreen'
import type { ComBusinessUnit } from '#business/companies'
import { businessUnitFields } from '#business/companies/groups'
import { initWindowReady, openWindow, t } from '#runtime'

initWindowReady({ plusReady })

function plusReady() {
  // The list takes the fields of the form but shows just two of them, picked by name.
  new ListScreen<ComBusinessUnit>({
    url: '/company/comBusinessUnit/ajax/loadComBusinessUnitList',
    query: textRow({ name: 'unitName', label: t('comBusinessUnit.lblUnitName') }),
    queryTitle: t('comBusinessUnit.dlgQuery'),
    row: listRow(businessUnitFields(), 'unitName', 'createTime'),
    // The unit's id travels under another name: a tap on unit 7 opens the customers with
    // `businessUnitId=7`.
    open: ({ id }) => `/html/company/companyInfo/listCustomer.html?businessUnitId=${id}`,
    actions: ({ id }) => [
      {
        text: t('common.btnEdit'),
        // The form finds its record by the `id` in the address.
        tap: () => openWindow(`/html/company/comBusinessUnit/editComBusinessUnit.html?id=${id}`),
      },
    ],
    deletion: {
      url: '/company/comBusinessUnit/ajax/updateState',
      // The call takes a list of ids, so the single one is wrapped: 7 becomes `{ id: [7] }`.
      data: ({ id }) => ({ id: [id] }),
    },
  })
}
