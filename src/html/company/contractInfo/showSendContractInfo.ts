// The receipt for a delivery note, as a contract.
import { contractView, goodsField, revoke, sign, sync } from '#business/contracts/view'
import { initWindowReady, t } from '#runtime'

initWindowReady({
  plusReady() {
    contractView({
      readIn: [3],
      fields: [goodsField(({ delivered }) => delivered ?? [])],
      steps: [
        revoke(),
        sync({ by: 'cusComId' }),
        sign({ text: t('showContractInfo.btnSendSign'), id: 'btnSendSign', states: [0, 1] }),
        sign(),
      ],
    })
  },
})
