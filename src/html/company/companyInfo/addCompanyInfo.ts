// Somebody founds a company here, and works for it from then on.
import { RecordForm } from '#blocks/recordScreen'
import type { CompanyInfo } from '#business/companies'
import { companyFields } from '#business/companies/profile'
import { enterCompany, getLoginInfo, initWindowReady, loadInPlace } from '#runtime'

const COMPANIES = '/html/company/companyInfo/listCompanyInfo.html'

initWindowReady({
  plusReady() {
    const { nickname = '', loginName = '' } = getLoginInfo()
    new RecordForm<CompanyInfo>({
      fields: companyFields(),
      defaults: { linkName: nickname, tel: loginName },
      save: '/company/companyInfo/ajax/saveCompanyInfo',
      savedText: '',
      // Where only the founder knows that it is saved, the list of companies leads into it.
      goOn: (answer) => (answer.companyInfo ? enterCompany(answer) : loadInPlace(COMPANIES, true)),
    })
  },
})
