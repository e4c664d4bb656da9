// The washing companies of the signed-in customer.
import { pagedPicker } from '#blocks/picker'
import type { CompanyWithBalance } from '#business/companies'
import { initWindowReady } from '#runtime'

const pageSize = 10

initWindowReady({
  plusReady() {
    pagedPicker<CompanyWithBalance>({
      url: '/company/companyInfo/ajax/loadWashingCompanyInfo',
      pageSize,
      // The call answers bare lists: behind a full one there may be more.
      onAnswer(answer, page) {
        const entities: CompanyWithBalance[] = answer.data ?? []
        answer.data = { entities, pageCount: entities.length < pageSize ? page : page + 1 }
      },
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
