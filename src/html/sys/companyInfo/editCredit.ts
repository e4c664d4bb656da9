// Only whether a company has distributors and electronic invoices. Its credit goes back as it is.
import { RecordForm, unseen } from '#blocks/recordScreen'
import { creditForm, features, told } from '#business/platform/credit'
import { initWindowReady } from '#runtime'

initWindowReady({
  forAdministrators: true,
  plusReady() {
    new RecordForm(
      creditForm('loadCompanyInfo', [
        ...told(),
        unseen('creditAmount'),
        unseen('creditBalance'),
        unseen('creditUseRate'),
        ...features('distributionFlag', 'allowInvoice'),
      ]),
    )
  },
})
