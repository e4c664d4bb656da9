// A company that is in the system already becomes a customer, once it has told its code.
import { RecordForm, text, warning } from '#blocks/recordScreen'
import type { CompanyInfo } from '#business/companies'
import { initWindowReady, t } from '#runtime'

initWindowReady({
  plusReady() {
    new RecordForm<CompanyInfo>({
      fields: [
        warning(t('addCustomer.txtCoopTip')),
        text('comName', t('addCustomer.lblComName'), {
          required: true,
          hint: t('addCustomer.phComName'),
        }),
        text('validateCode', t('addCustomer.lblValidateCode'), {
          required: true,
          hint: t('addCustomer.phValidateCode'),
        }),
      ],
      save: '/company/companyInfo/ajax/saveCoopCustomer',
      // Whoever is a customer already doesn't become one a second time.
      stores: 'change',
      saveText: t('common.btnOK'),
      savedText: t('addCustomer.msgAdded'),
    })
  },
})
