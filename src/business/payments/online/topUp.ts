// A customer pays a washing company in advance. The server makes the order for it while it prepares the payment.
import { notePaid } from '#business/payments'
import {
  type Answer,
  addAmounts,
  disableButton,
  enableButton,
  type IsAsSeen,
  isButtonEnabled,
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

/** Answers what was paid; nothing when the payment didn't come about. */
export async function topUp(
  wanted: TopUp,
  button: HTMLElement,
  isAsSeen: IsAsSeen,
): Promise<{ orderId?: number } | undefined> {
  if (!isButtonEnabled(button)) return undefined
  disableButton(button)
  try {
    // It may be there already: an earlier top-up that seemed to fail, or a colleague's.
    if (!(await isAsSeen())) return undefined
    const url = '/order/orderInfo/ajax/saveCusBalanceOrderInfo'
    const answer = await startPay(url, wanted, undefined, undefined, { covers: true })
    if (!answer) {
      // The money may have gone all the same, and the next top-up would be a second one.
      await isAsSeen()
      return undefined
    }
    const orderId = orderIn(answer)
    notePaid(
      { topUp: [wanted.washingComId], ...(orderId && { bill: [orderId] }) },
      addAmounts([wanted.balance, wanted.rechargeAmount]),
    )
    return { orderId }
  } finally {
    enableButton(button)
  }
}
