// A customer pays a washing company in advance. The server makes the order for it while it prepares the payment.
import { askWhetherPaid, billed, handOver, isUnderWay } from '#business/payments'
import { confirm } from '#kit'
import {
  type Answer,
  addAmounts,
  disableButton,
  enableButton,
  type IsAsSeen,
  isButtonEnabled,
  t,
} from '#runtime'
import { startPay } from '#runtime/services'

interface TopUp {
  rechargeAmount: string
  washingComId: string
  /** As it is shown. */
  balance: string
}

/** The key of the order that the server has made, if it names it. */
const orderIn = ({ data, extra }: Answer): number | undefined => data?.orderId ?? extra?.orderId

/** Answers what was paid; nothing when the payment didn't come about, or nobody knows. */
export async function topUp(
  wanted: TopUp,
  button: HTMLElement,
  isAsSeen: IsAsSeen,
): Promise<{ orderId?: number } | undefined> {
  if (!isButtonEnabled(button)) return undefined
  disableButton(button)
  try {
    const paidFor = { topUp: [wanted.washingComId] }
    // Each top-up is an order of its own, so that a second one would be paid as well.
    await askWhetherPaid(paidFor)
    if (isUnderWay(paidFor) && !(await confirm(t('pay.mayBePaid')))) return undefined
    // It may be there already: an earlier top-up that seemed to fail, or a colleague's.
    if (!(await isAsSeen())) return undefined
    const url = '/order/orderInfo/ajax/saveCusBalanceOrderInfo'
    const answer = await startPay(url, wanted, undefined, undefined, {
      covers: true,
      handOver(prepared) {
        const orderId = orderIn(prepared)
        const raisesTo = addAmounts([wanted.balance, wanted.rechargeAmount])
        if (!orderId) return handOver(paidFor, raisesTo)
        billed(orderId, paidFor)
        return handOver({ bill: [orderId] }, raisesTo)
      },
    })
    return answer && { orderId: orderIn(answer) }
  } finally {
    enableButton(button)
  }
}
