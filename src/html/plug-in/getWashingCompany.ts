// The washing companies of the signed-in customer.
import { listPicker } from '#blocks/picker'
import type { CompanyWithBalance } from '#business/companies'
import { html } from '#kit'
import { initWindowReady } from '#runtime'

initWindowReady({
  plusReady() {
    const { list } = listPicker<CompanyWithBalance>({
      id: ({ comId }) => comId,
      content: ({ comName }) => html`<h2>${comName}</h2>`,
      answer: (company) => ({
        comId: company.comId,
        comName: company.comName,
        contractAmount: company.contractAmount,
        balanceAmount: company.payBalanceAmount,
      }),
      single: true,
    })
    list.load('/company/companyInfo/ajax/loadWashingCompanyInfo', { page: 1, pageSize: 10 })
  },
})
