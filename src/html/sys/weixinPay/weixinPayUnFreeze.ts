// Releases the parts of payments that WeChat Pay still holds back to be shared.
import { count, RecordForm, text } from '#blocks/recordScreen'
import { initWindowReady, reloadPage, t, withCommas } from '#runtime'

interface Release {
  subMchId: string
  /** Several, separated by commas. */
  outTradeNo: string
}

initWindowReady({
  forAdministrators: true,
  plusReady() {
    const form: RecordForm<Release> = new RecordForm<Release>({
      fields: [
        count('subMchId', t('paidOrder.lblSubMchId'), { hint: t('paidOrder.phSubMchId') }),
        text('outTradeNo', t('paidOrder.lblSerial'), { hint: t('paidOrder.phSerials') }),
      ],
      save: '/sys/weixinPay/unfreeze',
      more: () => ({ outTradeNo: withCommas(form.values.outTradeNo) }),
      saveText: t('common.btnOK'),
      savedText: t('paidOrder.msgReleased'),
      // What is released already can't be released again: nobody has to look whether it is.
      stores: 'nothing',
      // Emptied for the next ones.
      goOn: reloadPage,
    })
  },
})
