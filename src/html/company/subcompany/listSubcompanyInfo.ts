// Companies that share this one's products and chips.
import { ListScreen } from '#blocks/list'
import type { SubCompany } from '#business/companies'
import { html } from '#kit'
import { initWindowReady } from '#runtime'

// ListScreen reads the rows from one address and deletes through another. A row shows just the
// name, while a deletion sends just the `id`.
initWindowReady({
  plusReady() {
    new ListScreen<SubCompany>({
      url: '/company/companyInfo/loadSubCompanyList',
      isWhole: true,
      row: ({ subComName }) => html`<h2>${subComName}</h2>`,
      deletion: {
        url: '/company/companyInfo/removeSubCompany',
        data: ({ id }) => ({ id }),
      },
    })
  },
})
