// A company applies for an account into which its payments are collected.
import type { RecordForm } from '#blocks/recordScreen'
import type { PayMerchantApplyment } from '#business/merchants'
import { applymentFields, openApplymentForm } from '#business/merchants/applyments'
import { initWindowReady, isCode, t } from '#runtime'

initWindowReady({
  plusReady() {
    const form: RecordForm<PayMerchantApplyment> = openApplymentForm<PayMerchantApplyment>({
      fields: applymentFields(),
      // Whoever hands them in again begins a new review.
      question(): string {
        const { applyState } = form.values
        return isCode(applyState, 1) || isCode(applyState, 2) ? t('applyment.askAgain') : ''
      },
      defaults: { comType: 'SUBJECT_TYPE_ENTERPRISE' },
      // Others can't be entered here.
      more: () => ({ legalPersonIdType: 'IDENTIFICATION_TYPE_IDCARD' }),
      save: '/payment/payMerchantApplyment/savePayMerchantApplyment',
      hasLetter: true,
    })
  },
})
