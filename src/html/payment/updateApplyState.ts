// Writes down what has become of a merchant application.
import { RecordForm } from '#blocks/recordScreen'
import { accountFacts, resultFields } from '#business/merchants/applyments'
import { initWindowReady } from '#runtime'

initWindowReady({
  plusReady() {
    new RecordForm({
      fields: resultFields(),
      agreedTo: accountFacts,
      load: '/payment/payMerchantApplyment/loadPayMerchantApplyment',
      // Whoever comes here has handed the application in.
      take: ({ data }) => ({ ...data, applyState: Number(data.applyState) || 1 }),
      save: '/payment/payMerchantApplyment/updateApplyState',
      type: 'get',
      savedText: '',
    })
  },
})
