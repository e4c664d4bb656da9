// A customer pays a washing company in advance. The server makes the order for it while it prepares the payment.
import { notePaid } from '#business/payments'
import { type Answer, addAmounts, disableButton, enableButton, isButtonEnabled } from '#runtime'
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
): Promise<{ orderId?: number } | undefined> {
  if (!isButtonEnabled(button)) return undefined
  disableButton(button)
  try {
    const url = '/order/orderInfo/ajax/saveCusBalanceOrderInfo'
    const answer = await startPay(url, wanted, undefined, undefined, { covers: true })
    if (!answer) return undefined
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
