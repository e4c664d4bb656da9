// Where a message leads.
import { addQuery, isCode, json2parameter, ownScreen } from '#runtime'
import type { MessageInfo } from './platform'

/**
 * The screen of the record that a message is about. It passes on to the server which message led to it, and so the
 * message counts as read. Empty for a plain notice, and for what isn't one of the client's own screens.
 */
export function messageScreen(message: MessageInfo): string {
  const { businessUrl, businessId, refId, messageType, messageState } = message
  const screen = isCode(messageType, 0) ? '' : ownScreen(businessUrl ?? '')
  if (!screen) return ''
  const isWorkOrder = !screen.includes('?') && screen.includes('showWorkOrderInfo')
  const query = {
    ...(isWorkOrder && { orderId: businessId }),
    ...(isCode(messageState, 0) && { msgRefId: refId, messageType }),
  }
  return addQuery(screen, json2parameter(query))
}
