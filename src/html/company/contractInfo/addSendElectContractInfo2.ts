// An older way to sign for a delivery: the address names the receipt's contract, not the delivery note.
import { contractReceiptForm } from '#business/contracts/signerForm'
import { initWindowReady, isCode } from '#runtime'

initWindowReady({
  plusReady: () =>
    void contractReceiptForm({
      sourceType: 4,
      allowsPerson: ({ extra }) => isCode(extra?.cusRef?.contractPersonSignFlag, 1),
      save: '/company/contractInfo/ajax/saveSendElecContractInfo2',
    }),
})
