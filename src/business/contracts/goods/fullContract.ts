import type { Facts } from '#blocks/decision'
import type { ContractInfo } from '#business/contracts'
import { type ContractOrderInfo, sentOf } from '#business/deliveryNotes'
import type { FacOrderInfo } from '#business/supplyOrders'
import { type Answer, comma, fact, money, plainText, t } from '#runtime'

interface Line {
  productName: string
  spec?: string
  color?: string
  price?: number
  qty: number
  washingPrice?: number
}

/** The contract with what it is about. */
export interface FullContract extends ContractInfo {
  facOrder?: FacOrderInfo
  goods: Line[]
}

/** What the server answers beside the contract; some supply orders carry lines of what was delivered. */
interface About {
  contractOrder?: ContractOrderInfo
  facOrderInfo?: FacOrderInfo & { contractOrderDetailList?: Line[] }
}

/** A delivery is signed for as it was sent, whatever of it a reader has found. */
function goodsIn({ contractOrder, facOrderInfo: order }: About): Line[] {
  const sent = contractOrder?.contractOrderDetailList
  if (sent) {
    return sent.map((line) => ({
      ...line,
      productName: plainText(line.productName),
      qty: sentOf(line),
    }))
  }
  const delivered = order?.contractOrderDetailList
  return (delivered?.length ? delivered : order?.facOrderDetailList) ?? []
}

export const fullContract = ({ data, extra }: Answer<ContractInfo>): FullContract => ({
  ...data,
  facOrder: extra?.facOrderInfo,
  goods: goodsIn(extra ?? {}),
})

/** For whoever signs for it. */
export const goodsFacts = ({ goods }: FullContract): Facts =>
  goods.map(({ productName, qty, price, washingPrice }) => {
    const washing = fact(t('showContractInfo.thWashingPrice'), money(washingPrice))
    return [
      productName,
      [`${qty} × ${money(price)}`, ...(washingPrice ? [washing] : [])].join(comma()),
    ]
  })
