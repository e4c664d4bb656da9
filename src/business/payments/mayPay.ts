// Whether a payable order can be paid now, and by whom: every button that pays one asks here.
import { isOwnCompany, isWasher } from '#runtime'
import { isPayable, type OrderInfo } from './orderInfo'
import { isUnderWay } from './underWay'

type Order = Partial<OrderInfo>

/** It has just been paid, and the server hasn't heard of it. */
export const awaitsConfirmation = (order: Order): boolean =>
  isPayable(order) && isUnderWay({ bill: [order.orderId] })

/** Not every answer says who gets the money; bills and depreciation charges are sent by washing companies. */
const isPaidToUs = ({ comId, receiveComId, orderType }: Order): boolean =>
  !isOwnCompany(comId) &&
  (isOwnCompany(receiveComId) || (isWasher() && [4, 5].includes(Number(orderType))))

/** Whether the user's company can pay it now, in one way or another. */
export const canBePaidHere = (order: Order): boolean =>
  isPayable(order) && !awaitsConfirmation(order) && !isPaidToUs(order)
