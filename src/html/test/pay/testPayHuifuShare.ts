/*
 * Opens the payment trial that is registered under the name `payAndShare`.
 */
import { openTrial } from '#business/payments/trials'

openTrial('payAndShare')
