// All prospects, for the platform, which gives them to washing companies.
import { dateRangeRow } from '#blocks/form'
import { filedProspects } from '#business/companies/prospects'
import { initWindowReady } from '#runtime'

initWindowReady({
  plusReady() {
    filedProspects('loadComBookCustomerList', { isPlatform: true, query: dateRangeRow() })
  },
})
