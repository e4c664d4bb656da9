// Who signs for the goods on a delivery note, which is then signed for electronically.
import { receiptForm } from '#business/contracts/signerForm'
import { alert } from '#kit'
import { initWindowReady, isCode, isHotel, isOk, refusal, t, UrlParam } from '#runtime'

const noteCalls = '/company/contractOrderInfo'

initWindowReady({
  plusReady() {
    const id = UrlParam.texts().sourceRefId ?? ''
    receiptForm({
      sourceType: 4,
      load: `${noteCalls}/ajax/loadContractOrderInfoForSign`,
      mayLack: true,
      params: { id },
      allowsPerson(answer) {
        const terms = answer.extra?.cusRef
        if (!isOk(answer)) alert(refusal(answer))
        else if (!terms) alert(t('addSendElectContractInfo.msgNoTerms'))
        return isCode(terms?.contractPersonSignFlag, 1)
      },
      // The laundry can open this, too.
      ownCompanySigns: isHotel,
      document: `${noteCalls}/viewPdf/${id}`,
      asksWhoSigns: true,
    })
  },
})
