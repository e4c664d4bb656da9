/*
 * Opens the payment trial that is registered under the name `wechatTransfer`.
 */
import { openTrial } from '#business/payments/trials'

openTrial('wechatTransfer')
