// A further merchant that receives a part of what a washing company is paid.
import { RecordForm } from '#blocks/recordScreen'
import { type FinDistributionCompanyRef, receiverFields } from '#business/distributors/splitting'
import { initWindowReady, t } from '#runtime'

initWindowReady({
  plusReady() {
    new RecordForm<FinDistributionCompanyRef>({
      fields: receiverFields(),
      save: '/fin/finDistributionCompanyRef/ajax/saveFinDistributionCompanyRef',
      failure: t('common.msgSystemError'),
      list: '/html/sys/finDistributionCompanyRef/listFinDistributionCompanyRef.html',
    })
  },
})
