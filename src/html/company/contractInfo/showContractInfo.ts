// The contract for linen that a washing company buys from its maker, with the instalments.
import { contractView, payPlan, revoke, sendForSigning, sign } from '#business/contracts/view'
import { initWindowReady, isMaker } from '#runtime'

initWindowReady({
  plusReady() {
    contractView({
      below: (contract, reload) => payPlan(contract, true, reload),
      // Whoever buys is the second party.
      steps: [revoke(), sendForSigning(), sign({ by: undefined, when: () => !isMaker() })],
    })
  },
})
