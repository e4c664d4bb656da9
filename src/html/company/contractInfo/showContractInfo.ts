// The contract for linen that a washing company buys from its maker, with the instalments.
import { contractView, payPlan, revoke, sendForSigning, sign } from '#business/contracts/view'
import { initWindowReady } from '#runtime'

initWindowReady({
  plusReady() {
    contractView({
      below: (contract, reload) => payPlan(contract, true, reload),
      steps: [revoke(), sendForSigning(), sign()],
    })
  },
})
