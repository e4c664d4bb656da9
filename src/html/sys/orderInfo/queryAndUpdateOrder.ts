// Has the server ask the payment channel what has become of a payment.
import { advice, RecordForm, text } from '#blocks/recordScreen'
import { initWindowReady, t } from '#runtime'

initWindowReady({
  plusReady() {
    new RecordForm<{ payNo: string }>({
      fields: [advice(t('paidOrder.txtUpdate')), text('payNo', t('paidOrder.lblSerial'))],
      save: '/pay/payQuery/queryAndUpdatePayState',
      saveText: t('common.btnQuery'),
      savedText: t('paidOrder.msgQueried'),
      failure: t('common.msgSystemError'),
      // Each time the payment channel may say something else.
      stores: 'nothing',
      next: () => 'same',
    })
  },
})
