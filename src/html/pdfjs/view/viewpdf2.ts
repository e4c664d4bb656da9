// The document viewer with small steps, which can show a page smaller than the screen too.
import { prepareDocument, showDocument } from '#blocks/document'
import { initWindowReady, t } from '#runtime'

prepareDocument()
initWindowReady({
  plusReady: () =>
    showDocument({
      step: 0.1,
      least: 0.5,
      pinch: false,
      failed: t('viewpdf.msgFailedCode', '获取合同信息出错，错误码：'),
    }),
})
