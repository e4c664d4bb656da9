// A merchant application with its papers.
import { RecordView } from '#blocks/recordScreen'
import type { PayMerchantApplyment } from '#business/merchants'
import { accountFacts, applymentFields } from '#business/merchants/applyments'
import { initWindowReady, openWindow, t } from '#runtime'
import { downloadFile } from '#runtime/files'

/**
 * Shows one application and leads on from it: its papers can be downloaded, and its result entered
 * on another page.
 */
const calls = '/payment/payMerchantApplyment/'

initWindowReady({
  plusReady() {
    // The type is written out because the second action refers to view within its own initializer,
    // where TypeScript can't infer it.
    const view: RecordView<PayMerchantApplyment> = new RecordView<PayMerchantApplyment>({
      fields: applymentFields(),
      agreedTo: accountFacts,
      load: `${calls}loadPayMerchantApplyment`,
      actions: [
        {
          text: t('applyment.btnPapers'),
          tap: (_, _button, { id }) => downloadFile(`${calls}downloadApplymentInfo?id=${id}`),
        },
        {
          text: t('applyment.btnResult'),
          isMain: true,
          // The form for the result looks at the papers again from then on.
          async tap({ id }) {
            // Goes on to the result only if isAsSeen resolves to something truthy.
            if (await view.isAsSeen()) openWindow(`/html/payment/updateApplyState.html?id=${id}`)
          },
        },
      ],
    })
  },
})
