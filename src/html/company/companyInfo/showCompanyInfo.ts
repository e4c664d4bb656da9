/*
 * Shows the profile of a company, with a way to edit it and one to send a sample. Editing goes
 * through `chooseCompany` first, because the edit form loads the company that `getComId()` names,
 * not one from the address.
 */
import { RecordView } from '#blocks/recordScreen'
import type { CompanyInfo } from '#business/companies'
import { companyFields, sampleAction } from '#business/companies/profile'
import { chooseCompany, initWindowReady, t } from '#runtime'

initWindowReady({
  plusReady() {
    new RecordView<CompanyInfo>({
      fields: companyFields(),
      load: '/company/companyInfo/ajax/loadCompanyInfo',
      actions: [
        {
          text: t('common.btnEdit'),
          // The profile is always that of the company that the user works for.
          tap: ({ comId }) =>
            chooseCompany(comId!, '/html/company/companyInfo/editCompanyInfo.html'),
        },
        sampleAction(t('showCompanyInfo.btnSendSample')),
      ],
    })
  },
})
