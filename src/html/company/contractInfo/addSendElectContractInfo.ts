// Who signs for the goods on a delivery note, which is then signed for electronically.

import type { ContractInfo } from '#business/contracts'
import { receiptForm } from '#business/contracts/signerForm'
import { type ContractOrderInfo, mergedInto } from '#business/deliveryNotes'
import { noteGoods } from '#business/deliveryNotes/view'
import { alert } from '#kit'
import {
  type Answer,
  dayIn,
  fact,
  initWindowReady,
  isCode,
  isOwnCompany,
  type ListPage,
  requestQuietly,
  rowsOf,
  t,
  UrlParam,
} from '#runtime'

const noteCalls = '/company/contractOrderInfo'

/** Only the customer is told of the contract together with the note. */
async function findForCustomer(id: string): Promise<ContractInfo | undefined> {
  const answer = await requestQuietly(`${noteCalls}/ajax/loadContractOrderInfoForCustomer`, { id })
  return typeof answer === 'object' ? answer.extra?.contractInfo : undefined
}

/** The laundry has it among those that are being signed, the newest first. */
async function findForLaundry(id: string): Promise<ContractInfo | undefined> {
  const answer = await requestQuietly<ListPage<ContractInfo>>(
    '/company/contractInfo/ajax/loadContractInfoList',
    { contractState: 2, sourceType: 4 },
  )
  if (typeof answer !== 'object') return undefined
  return rowsOf(answer.data).find(({ sourceRefId }) => String(sourceRefId) === id)
}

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
      signedFor: ({ data: note }: Answer<ContractOrderInfo>) => ({
        content: [
          [t('showContractOrderInfo.lblOrderDate'), dayIn(note.orderDate)],
          [t('showContractOrderInfo.lblTotalQty'), note.totalQty],
          ...noteGoods(note),
        ],
      }),
      over({ data: note }: Answer<ContractOrderInfo>) {
        const whole = mergedInto(note)
        return whole ? fact(t('deliveryNotes.lblMergedInto'), whole) : undefined
      },
      ownCompanySigns: ({ data }: Answer<ContractOrderInfo>) => isOwnCompany(data.cusComId),
      document: `${noteCalls}/viewPdf/${id}`,
      asksWhoSigns: true,
      async findAddress() {
        const contract = (await findForCustomer(id)) ?? (await findForLaundry(id))
        return contract?.signerList?.[1]?.signUrl
      },
    })
  },
})
