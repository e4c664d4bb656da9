// Somebody founds a company here, and works for it from then on.
import { RecordForm } from '#blocks/recordScreen'
import type { CompanyInfo } from '#business/companies'
import { companyFields } from '#business/companies/profile'
import {
  type Answer,
  askForCompany,
  enterCompany,
  getLoginInfo,
  initWindowReady,
  loadInPlace,
  requestQuietly,
  rowsOf,
} from '#runtime'

const COMPANIES = '/html/company/companyInfo/listCompanyInfo.html'

initWindowReady({
  plusReady() {
    const { nickname = '', loginName = '' } = getLoginInfo()
    const form: RecordForm<CompanyInfo> = new RecordForm<CompanyInfo>({
      fields: companyFields(),
      defaults: { linkName: nickname, tel: loginName },
      save: '/company/companyInfo/ajax/saveCompanyInfo',
      savedText: '',
      repeats: { find: () => findFounded(form.values.comName!.trim()), lookIn: COMPANIES },
      // Where only the founder knows that it is saved, the list of companies leads into it.
      goOn: (answer) => (answer.companyInfo ? enterCompany(answer) : loadInPlace(COMPANIES, true)),
    })
  },
})

/** The company of an earlier try, whose answer got lost. Where it can't be told, the save says why. */
async function findFounded(comName: string): Promise<Answer | undefined> {
  const url = '/company/companyInfo/ajax/loadMyCompanyInfoList'
  const answer = await requestQuietly<CompanyInfo[]>(url, {})
  const companies = typeof answer === 'string' ? [] : rowsOf(answer.data)
  const founded = companies.find((company) => company.comName === comName)
  return founded && askForCompany('chooseCompany', founded.comId)
}
