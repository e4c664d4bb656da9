// The receipt for a delivery note, as a contract.
import { goodsField } from '#business/contracts/goods'
import { contractView, revoke, sign, sync } from '#business/contracts/view'
import { initWindowReady, t } from '#runtime'

// Shows the contract with its goods and offers to revoke, sync and sign it. Signing has a separate
// button for states 0 and 1.
initWindowReady({
  plusReady() {
    contractView({
      readIn: [3],
      fields: [goodsField()],
      steps: [
        revoke(),
        sync({ by: 'cusComId' }),
        sign({ text: t('showContractInfo.btnSendSign'), id: 'btnSendSign', states: [0, 1] }),
        sign(),
      ],
    })
  },
})
