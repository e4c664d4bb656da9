// A company applies for an account into which its payments are collected.
import type { PayMerchantApplyment } from '#business/merchants'
import { applymentFields, openApplymentForm } from '#business/merchants/applyments'
import { initWindowReady } from '#runtime'

initWindowReady({
  plusReady() {
    openApplymentForm<PayMerchantApplyment>({
      fields: applymentFields(),
      defaults: { comType: 'SUBJECT_TYPE_ENTERPRISE' },
      // Others can't be entered here.
      more: () => ({ legalPersonIdType: 'IDENTIFICATION_TYPE_IDCARD' }),
      save: '/payment/payMerchantApplyment/savePayMerchantApplyment',
    })
  },
})
