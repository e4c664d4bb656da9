// What the server knows of linen that was read for an order.
import { alert } from '#kit'
import { load, t } from '#runtime'

export interface ChipLinen {
  kinds: { productName: string; qty: number }[]
  /** Pieces that were never booked into the storage. */
  notStorageQty: number
}

/** Nothing when it doesn't tell, as the user knows then. */
export async function findLinen(codes: string[]): Promise<ChipLinen | undefined> {
  const answer = await load<ChipLinen['kinds']>(
    '/washing/companyProductInfo/ajax/loadProductByChipCodes',
    { chipCodes: codes.join() },
    {
      type: 'post',
      tell: (message = '') => alert(t('addWorkOrderInfo.msgQueryTagError') + message),
    },
  )
  return answer && { kinds: answer.data ?? [], notStorageQty: Number(answer.notStorageQty) || 0 }
}
