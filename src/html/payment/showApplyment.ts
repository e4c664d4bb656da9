// A merchant application with its papers.
import { RecordView } from '#blocks/recordScreen'
import { applymentFields } from '#business/merchants/applyments'
import { initWindowReady, openWindow, t } from '#runtime'
import { downloadFile } from '#runtime/files'

const calls = '/payment/payMerchantApplyment/'

initWindowReady({
  forAdministrators: true,
  plusReady() {
    new RecordView({
      fields: applymentFields(),
      load: `${calls}loadPayMerchantApplyment`,
      actions: [
        {
          text: t('applyment.btnPapers'),
          tap: (_, _button, { id }) => downloadFile(`${calls}downloadApplymentInfo?id=${id}`),
        },
        {
          text: t('applyment.btnResult'),
          isMain: true,
          tap: (_, _button, { id }) => openWindow(`/html/payment/updateApplyState.html?id=${id}`),
        },
      ],
    })
  },
})
