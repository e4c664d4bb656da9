// A customer pays a washing company in advance. The server makes the order for it while it prepares the payment.
import { HandedOver } from '#business/payments'
import { confirm } from '#kit'
import { disableButton, enableButton, fireReloadList, isButtonEnabled, t } from '#runtime'
import { startPay } from '#runtime/services'
import { handedOver } from './payOnline'

export interface TopUp {
  rechargeAmount: string
  washingComId: string
  /** As it is shown. */
  balance: string
}

/** Payments of which nobody knows whether they were made, by washing company. */
const unknown = new HandedOver('handedOverTopUps')

/** Answers the key of the order that was paid, if the server names it; nothing when the payment didn't come about. */
export async function topUp(
  wanted: TopUp,
  button: HTMLElement,
): Promise<{ orderId?: number } | undefined> {
  if (!isButtonEnabled(button)) return undefined
  disableButton(button)
  try {
    const { washingComId } = wanted
    // Each top-up is an order of its own, so that a second one would be paid as well.
    const isSure = !unknown.has(washingComId) || (await confirm(t('pay.mayBePaid')))
    if (!isSure) return undefined
    const url = '/order/orderInfo/ajax/saveCusBalanceOrderInfo'
    const answer = await startPay(url, wanted, undefined, undefined, {
      handOver() {
        const tell = unknown.add([washingComId])
        return (outcome) => tell(outcome === 'ok' ? 'cancel' : outcome)
      },
    })
    if (!answer) return undefined
    const orderId = answer.data?.orderId ?? answer.extra?.orderId
    // The server may hear of it later than the payer: until then it isn't to be paid once more.
    if (orderId) handedOver.add([orderId])('ok')
    fireReloadList()
    return { orderId }
  } finally {
    enableButton(button)
  }
}
