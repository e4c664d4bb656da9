// The contract for linen that a hotel rents and has washed.
import { lines } from '#blocks/recordScreen'
import { goodsField } from '#business/contracts/goods'
import { approve, contractView, payPlan, revoke, sign, sync } from '#business/contracts/view'
import { nothing } from '#kit'
import { initWindowReady, isCode, openUrl, t } from '#runtime'

/** Renewals go on with what was ordered, and paid, before. */
const isFirst = ({ sourceType }: { sourceType?: unknown }) => isCode(sourceType, 7)

initWindowReady({
  plusReady() {
    contractView({
      readIn: [3, 4],
      fields: [
        { ...goodsField({ withWashing: true }), when: isFirst },
        lines('facOrder.note', t('showContractInfo.lblNote')),
      ],
      // Just a contract with sourceType 7 gets the payment plan, under the same condition as its
      // goods field. For any other, nothing is drawn below.
      below: (contract, reload) => (isFirst(contract) ? payPlan(contract, false, reload) : nothing),
      steps: [
        revoke(),
        sync(),
        sign({
          text: t('showContractInfo.btnSendSign'),
          id: 'btnSendSign',
          states: [1],
          // In state 1 signing goes by way of another page, which gets the contract's id. The
          // plain sign() after it keeps its own states and its own tap, so both steps are needed.
          tap: ({ id }) =>
            openUrl(`/html/company/contractInfo/addRentElecContractInfo2.html?contractId=${id}`),
        }),
        sign(),
        approve(),
      ],
    })
  },
})
