// Where a message leads.
import { addQuery, isHttp, isZero, json2parameter, ownScreen } from '#runtime'
import type { MessageInfo } from './platform'

/**
 * The screen of the record that a message is about, or a page elsewhere on the web. It passes on to the server which
 * message led to it, and so the message counts as read. Empty for a plain notice, and for what can't be opened.
 */
export function messageScreen(message: MessageInfo): string {
  const { businessId, refId, messageType, messageState } = message
  const businessUrl = message.businessUrl ?? ''
  const screen = ownScreen(businessUrl) || (isHttp(businessUrl) ? businessUrl : '')
  if (!screen || isZero(messageType)) return ''
  const isWorkOrder = !screen.includes('?') && screen.includes('showWorkOrderInfo')
  const query = {
    ...(isWorkOrder && { orderId: businessId }),
    ...(isZero(messageState) && { msgRefId: refId, messageType }),
  }
  return addQuery(screen, json2parameter(query))
}
