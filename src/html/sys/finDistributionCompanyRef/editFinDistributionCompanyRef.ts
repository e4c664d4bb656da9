// Changes what a merchant receives, or where.
import { RecordForm } from '#blocks/recordScreen'
import { type FinDistributionCompanyRef, receiverFields } from '#business/distributors/splitting'
import { initWindowReady, t } from '#runtime'

initWindowReady({
  plusReady() {
    new RecordForm<FinDistributionCompanyRef>({
      fields: receiverFields(),
      load: '/fin/finDistributionCompanyRef/ajax/loadFinDistributionCompanyRef',
      save: '/fin/finDistributionCompanyRef/ajax/updateFinDistributionCompanyRef',
      isJson: true,
      failure: t('common.msgSystemError'),
    })
  },
})
