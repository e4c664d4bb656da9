// Who signs for the goods on a delivery note, which is then signed for electronically.
import { receiptForm } from '#business/contracts/signerForm'
import { type ContractOrderInfo, mergedInto } from '#business/deliveryNotes'
import { noteGoods } from '#business/deliveryNotes/view'
import { alert } from '#kit'
import { type Answer, fact, initWindowReady, isCode, isOwnCompany, t, UrlParam } from '#runtime'

const noteCalls = '/company/contractOrderInfo'

initWindowReady({
  plusReady() {
    const id = UrlParam.texts().sourceRefId ?? ''
    receiptForm({
      sourceType: 4,
      load: `${noteCalls}/ajax/loadContractOrderInfoForSign`,
      params: { id },
      allowsPerson({ extra }) {
        if (!extra?.cusRef) alert(t('addSendElectContractInfo.msgNoTerms'))
        return isCode(extra?.cusRef?.contractPersonSignFlag, 1)
      },
      agreedTo: ({ data: note }: Answer<ContractOrderInfo>) => [
        [t('showContractOrderInfo.lblTotalQty'), note.totalQty],
        ...noteGoods(note),
      ],
      over({ data: note }: Answer<ContractOrderInfo>) {
        const whole = mergedInto(note)
        return whole ? fact(t('deliveryNotes.lblMergedInto'), whole) : undefined
      },
      ownCompanySigns: ({ data }: Answer<ContractOrderInfo>) => isOwnCompany(data.cusComId),
      document: `${noteCalls}/viewPdf/${id}`,
      asksWhoSigns: true,
    })
  },
})
