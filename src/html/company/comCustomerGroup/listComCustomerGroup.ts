// The groups that a company sorts its customers into.
import { ListScreen } from '#blocks/list'
import type { ComCustomerGroup } from '#business/companies'
import { html } from '#kit'
import { initWindowReady, openWindow, t } from '#runtime'

initWindowReady({ plusReady })

function plusReady() {
  new ListScreen<ComCustomerGroup>({
    url: '/company/comCustomerGroup/ajax/loadComCustomerGroupList',
    row: ({ groupName, description, createTime }) =>
      html`<div>
        <h3>${groupName}</h3>
        <p>${description}</p>
        <p>${t('comCustomerGroup.lblCreateTime')} ${createTime}</p>
      </div>`,
    actions: ({ id }) => [
      {
        text: t('common.btnEdit'),
        tap: () => openWindow(`/html/company/comCustomerGroup/editComCustomerGroup.html?id=${id}`),
      },
    ],
    deletion: {
      url: '/company/comCustomerGroup/ajax/updateState',
      data: ({ id }) => ({ id: [id] }),
    },
  })
}
