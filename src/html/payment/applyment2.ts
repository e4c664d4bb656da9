// The older application, in the layout of the payment channel; nothing links here any more.
import { nestedFields, openApplymentForm } from '#business/merchants/applyments'
import { initWindowReady } from '#runtime'

initWindowReady({
  plusReady() {
    openApplymentForm({
      fields: nestedFields(),
      load: undefined,
      save: '/payment/saveApplyment',
      savedText: '',
    })
  },
})
