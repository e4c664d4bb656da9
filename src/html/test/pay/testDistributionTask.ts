/*
 * Opens the payment trial that is registered under the name `distribution`.
 */
import { openTrial } from '#business/payments/trials'

openTrial('distribution')
