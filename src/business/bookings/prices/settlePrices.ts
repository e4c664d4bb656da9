import type { OtaRoomPrice } from '#business/bookings'
import { type Answer, askAside, type ListPage, loadList, rowsOf } from '#runtime'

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

const url = '/ota/otaRoomPrice/ajax/loadOtaRoomPriceList'

const about = ({ comId, cusComId }: Hotel) => ({
  ...(comId && { comId }),
  cusComId,
  page: 1,
  pageSize: -1,
})

/** One for each type of room that the server knows of the hotel. */
function pricesIn({ data, extra }: Answer<ListPage<OtaRoomPrice> | OtaRoomPrice[] | null>) {
  const types: string[] = extra?.roomTypeList ?? []
  const prices = rowsOf(data)
  return types.map(
    (roomType): SettlePrice => ({
      roomType,
      price: String(prices.find((each) => each.roomType === roomType)?.price ?? ''),
    }),
  )
}

/** `box` says meanwhile that they are on their way. */
export async function loadSettlePrices(
  box: HTMLElement,
  hotel: Hotel,
  again: () => unknown,
): Promise<SettlePrice[] | undefined> {
  const answer = await loadList<OtaRoomPrice>(box, url, about(hotel), again)
  return answer && pricesIn(answer)
}

/** How they stand by now; nothing where the server doesn't tell. */
export async function askSettlePrices(hotel: Hotel): Promise<SettlePrice[] | undefined> {
  const answer = await askAside(url, about(hotel))
  return answer && pricesIn(answer)
}
