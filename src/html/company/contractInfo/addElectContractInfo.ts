// A company that buys linen enters who signs the contract for it, and goes on to sign.
import { SignerForm, toPlatform } from '#business/contracts/signerForm'
import { alert } from '#kit'
import { getLoginInfo, initWindowReady, loadInPlace, t, UrlParam } from '#runtime'

const text = (key: string) => t(`addElectContractInfo.${key}`)

initWindowReady({
  plusReady() {
    const started = text('msgSaveSuccess')
    new SignerForm({
      steps: ['txtCreate', 'txtSign', 'txtPay'].map((key) => t(`addFacOrder.${key}`)),
      step: 1,
      sourceType: 1,
      allowsPerson: () => true,
      // The maker can open this, too; it sells, and its papers are no buyer's.
      isOwn: () => getLoginInfo().comType !== '03',
      document: {
        path: `/fac/facOrderInfo/viewPdf/${UrlParam.texts().sourceRefId}`,
        showText: text('btnShowContract'),
        downloadText: text('btnDownloadContract'),
      },
      isLegalSigning: true,
      canDeleteSigners: true,
      save: '/company/contractInfo/ajax/saveElecContractInfo',
      saveText: text('btnSave'),
      goOn: (saved) =>
        toPlatform(saved, {
          started,
          async withoutAddress() {
            await alert(started)
            loadInPlace('/html/fac/order/listOrderInfo.html', true)
          },
        }),
    })
  },
})
