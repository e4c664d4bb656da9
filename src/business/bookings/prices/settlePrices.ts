import type { OtaRoomPrice } from '#business/bookings'
import { loadList, rowsOf } from '#runtime'

export interface Hotel {
  cusComId: number
  /** Of its washing company, where that isn't the user's own. */
  comId?: number
}

export interface SettlePrice {
  roomType: string
  /** Empty while there is none. */
  price: string
}

/** One for each type of room that the server knows of the hotel. `box` says meanwhile that they are on their way. */
export async function loadSettlePrices(
  box: HTMLElement,
  { comId, cusComId }: Hotel,
  again: () => unknown,
): Promise<SettlePrice[] | undefined> {
  const answer = await loadList<OtaRoomPrice>(
    box,
    '/ota/otaRoomPrice/ajax/loadOtaRoomPriceList',
    { ...(comId && { comId }), cusComId, page: 1, pageSize: -1 },
    again,
  )
  if (!answer) return undefined
  const types: string[] = answer.extra?.roomTypeList ?? []
  const prices = rowsOf(answer.data)
  return types.map((roomType) => ({
    roomType,
    price: String(prices.find((each) => each.roomType === roomType)?.price ?? ''),
  }))
}
