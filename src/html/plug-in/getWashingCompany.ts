// The washing companies of the signed-in customer.
import { pagedPicker } from '#blocks'
import type { CompanyWithBalance } from '#records'
import { initWindowReady } from '#runtime'

initWindowReady({
  plusReady() {
    pagedPicker<CompanyWithBalance>({
      url: '/company/companyInfo/ajax/loadWashingCompanyInfo',
      id: ({ comId }) => comId,
      content: ({ comName }) => comName,
      answer: (company) => ({
        comId: company.comId,
        comName: company.comName,
        contractAmount: company.contractAmount,
        balanceAmount: company.payBalanceAmount,
      }),
    })
  },
})
