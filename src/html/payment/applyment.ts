// A company applies for an account into which its payments are collected.
import { applymentFields, openApplymentForm, outcome } from '#business/merchants/applyments'
import { initWindowReady } from '#runtime'

initWindowReady({
  plusReady() {
    openApplymentForm({
      fields: applymentFields(),
      // Whoever hands them in again begins a new review.
      alsoSeen: outcome(),
      defaults: { comType: 'SUBJECT_TYPE_ENTERPRISE' },
      // Others can't be entered here.
      more: () => ({ legalPersonIdType: 'IDENTIFICATION_TYPE_IDCARD' }),
      save: '/payment/payMerchantApplyment/savePayMerchantApplyment',
      hasLetter: true,
    })
  },
})
