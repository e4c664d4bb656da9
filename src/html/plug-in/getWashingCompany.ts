// The washing companies of the signed-in customer.
import { pagedPicker } from '#blocks/picker'
import type { CompanyWithBalance } from '#business/companies'
import { initWindowReady } from '#runtime'

const pageSize = 10

initWindowReady({
  plusReady() {
    const list = pagedPicker<CompanyWithBalance>({
      url: '/company/companyInfo/ajax/loadWashingCompanyInfo',
      pageSize,
      // The call answers bare lists: behind a full one there may be more, unless it is the one that stands there.
      onAnswer(answer, page) {
        const entities: CompanyWithBalance[] = answer.data ?? []
        const isKnown = page > 1 && list.rows.some(({ comId }) => comId === entities[0]?.comId)
        const isLast = isKnown || entities.length < pageSize
        answer.data = { entities, pageCount: isLast ? page : page + 1 }
      },
      id: ({ comId }) => comId,
      content: ({ comName }) => comName,
      answer: (company) => ({
        comId: company.comId,
        comName: company.comName,
        contractAmount: company.contractAmount ?? 0,
        balanceAmount: company.payBalanceAmount ?? 0,
      }),
    })
  },
})
