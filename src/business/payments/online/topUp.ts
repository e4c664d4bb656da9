// A customer pays a washing company in advance. The server makes the order for it while it prepares the payment.
import { notePaid } from '#business/payments'
import { type Answer, addAmounts, whileLocked } from '#runtime'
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
export const topUp = (
  wanted: TopUp,
  button: HTMLElement,
): Promise<{ orderId?: number } | undefined> =>
  whileLocked(button, async () => {
    const url = '/order/orderInfo/ajax/saveCusBalanceOrderInfo'
    const { paid } = await startPay(url, wanted, { covers: true })
    if (!paid) return undefined
    const orderId = orderIn(paid)
    notePaid(
      { topUp: [wanted.washingComId], ...(orderId && { bill: [orderId] }) },
      addAmounts([wanted.balance, wanted.rechargeAmount]),
    )
    return { orderId }
  })
