/*
 * Checks where `messageScreen` leads for messages that differ in address, type and state, and
 * which parameters it adds on the way.
 */
import { expect, test } from 'vitest'
import { messageScreen } from './messageScreen'
import type { MessageInfo } from './platform'

const order = '/html/washing/workOrderInfo/showWorkOrderInfo.html'
/**
 * Has a query already, so the parameters are joined with `&` and no `orderId` is added.
 */
const approval = '/html/washing/workOrderInfo/checkWorkOrderInfo.html?submitId=7'

test.each<[what: string, message: Partial<MessageInfo>, screen: string]>([
  [
    'an unread one about a work order',
    { businessUrl: order },
    `${order}?orderId=88&msgRefId=5&messageType=2`,
  ],
  ['an unread one with a query', { businessUrl: approval }, `${approval}&msgRefId=5&messageType=2`],
  ['a read one with a query', { businessUrl: approval, messageState: 1 }, approval],
  ['a notice', { businessUrl: order, messageType: 0 }, ''],
  [
    'another site',
    { businessUrl: 'https://example.com/a?b=1' },
    'https://example.com/a?b=1&msgRefId=5&messageType=2',
  ],
  ['a script', { businessUrl: 'javascript:alert(1)//.html' }, ''],
  ['nothing', { businessUrl: undefined }, ''],
])('%s', (_, message, screen) => {
  // Each row overrides just what it is about; `businessId` 88 shows up as `orderId=88` in the
  // first.
  const unread = { refId: 5, messageType: 2, messageState: 0, businessId: 88 }
  expect(messageScreen({ ...unread, ...message } as MessageInfo)).toBe(screen)
})
