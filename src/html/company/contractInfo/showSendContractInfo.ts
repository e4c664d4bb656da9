// The receipt for a delivery note, as a contract.
import {
  contractView,
  goodsField,
  revoke,
  type ShownContract,
  sign,
  sync,
} from '#business/contracts/view'
import { sentOf } from '#business/deliveryNotes'
import { initWindowReady, t } from '#runtime'

/** The hotel signs for what was sent, whatever of it a reader has found. */
const sent = ({ delivered = [] }: ShownContract) =>
  delivered.map((line) => ({ ...line, qty: sentOf(line) }))

initWindowReady({
  plusReady() {
    contractView({
      readIn: [3],
      fields: [goodsField(sent)],
      steps: [
        revoke(),
        sync({ by: 'cusComId' }),
        sign({ text: t('showContractInfo.btnSendSign'), id: 'btnSendSign', states: [0, 1] }),
        sign(),
      ],
    })
  },
})
