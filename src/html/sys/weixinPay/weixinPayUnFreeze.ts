// Releases the parts of payments that WeChat Pay still holds back to be shared.
import { count, RecordForm, text } from '#blocks/recordScreen'
import { initWindowReady, reloadPage, t } from '#runtime'

initWindowReady({
  forAdministrators: true,
  plusReady() {
    new RecordForm<{ subMchId: string; outTradeNo: string }>({
      fields: [
        count('subMchId', t('paidOrder.lblSubMchId'), { hint: t('paidOrder.phSubMchId') }),
        text('outTradeNo', t('paidOrder.lblSerial'), { hint: t('paidOrder.phSerials') }),
      ],
      save: '/sys/weixinPay/unfreeze',
      saveText: t('common.btnOK'),
      savedText: t('paidOrder.msgReleased'),
      // What is released already can't be released again.
      repeats: 'harmless',
      // Emptied for the next ones.
      goOn: reloadPage,
    })
  },
})
