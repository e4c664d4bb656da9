// What can be agreed with a customer.
import type { Choice } from '#blocks/recordScreen'
import { t } from '#runtime'

/** How a customer pays. */
export const payTypes = (): Choice[] => [
  { value: 1, text: t('addCustomer.txtMonthly') },
  { value: 2, text: t('addCustomer.txtPrestore') },
]

/** The work orders that its bills count. */
export const billedOrders = (): Choice[] => [
  { value: 1, text: t('addCustomer.txtSendOrder') },
  { value: 0, text: t('addCustomer.txtGetOrder') },
]
