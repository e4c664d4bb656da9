// The contract for linen that a washing company buys from its maker, with the instalments.
import { contractView, payPlan, revoke, sendForSigning, sign } from '#business/contracts/view'
import { initWindowReady, isMaker } from '#runtime'

/** Whoever buys, and the platform, which helps out. */
const isNoMaker = () => !isMaker()

initWindowReady({
  plusReady() {
    contractView({
      below: (contract, reload) => payPlan(contract, true, reload),
      steps: [revoke(isNoMaker), sendForSigning(), sign({ by: undefined, when: isNoMaker })],
    })
  },
})
