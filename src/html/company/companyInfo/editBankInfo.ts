/*
 * Lets the bank details of the user's own company be changed. The id to load by comes from
 * `getComId()`, not from a parameter in the address.
 */
import { RecordForm } from '#blocks/recordScreen'
import type { CompanyInfo } from '#business/companies'
import { bankFields } from '#business/companies/profile'
import { getComId, initWindowReady, t } from '#runtime'

initWindowReady({
  plusReady() {
    new RecordForm<CompanyInfo>({
      fields: bankFields(),
      load: '/company/companyInfo/ajax/loadCompanyInfo',
      params: { comId: getComId() },
      save: '/company/companyInfo/ajax/updateBankInfo',
      savedText: t('editCompanyInfo.msgSaved'),
    })
  },
})
