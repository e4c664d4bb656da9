// Who signs for the goods on a delivery note, which is then signed for electronically.
import { receiptForm } from '#business/contracts/signerForm'
import type { ContractOrderInfo } from '#business/deliveryNotes'
import { alert } from '#kit'
import {
  type Answer,
  getComId,
  initWindowReady,
  isCode,
  requestQuietly,
  t,
  UrlParam,
} from '#runtime'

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
      isOwn: ({ data }: Answer<ContractOrderInfo>) => isCode(data.cusComId, Number(getComId())),
      document: `${noteCalls}/viewPdf/${id}`,
      asksAgent: true,
      async findAddress() {
        const url = `${noteCalls}/ajax/loadContractOrderInfoForCustomer`
        const answer = await requestQuietly(url, { id })
        return typeof answer === 'object' && answer.extra?.contractInfo?.signerList?.[1]?.signUrl
      },
    })
  },
})
