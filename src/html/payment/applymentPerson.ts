// A person applies for an account; nothing links here any more.
import { openApplymentForm, personFields } from '#business/merchants/applyments'
import { initWindowReady } from '#runtime'

initWindowReady({
  plusReady() {
    openApplymentForm({
      fields: personFields(),
      save: '/payment/payMerchantApplyment/savePersonApplyment',
    })
  },
})
