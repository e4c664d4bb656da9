// A parent company names a subsidiary, and proves with its code that it belongs together.
import { advice, RecordForm, text, warning } from '#blocks/recordScreen'
import type { CompanyInfo } from '#business/companies'
import { initWindowReady, t } from '#runtime'

// When the page is ready, RecordForm puts two notices above two required inputs, and the name must
// also pass the `plainName` check. The entries go to `save`; `list` names the screen that shows
// the subsidiaries.
initWindowReady({
  plusReady() {
    new RecordForm<CompanyInfo>({
      fields: [
        advice(t('addSubcompany.lblTip')),
        warning(t('addSubcompany.lblRedTip')),
        text('comName', t('addSubcompany.lblComName'), { required: true, check: 'plainName' }),
        text('validateCode', t('addSubcompany.lblValidateCode'), {
          required: true,
          hint: t('addSubcompany.txtValidateCode'),
        }),
      ],
      save: '/company/companyInfo/ajax/saveSubCompany',
      saveText: t('common.btnOK'),
      list: '/html/company/subcompany/listSubcompanyInfo.html',
    })
  },
})
