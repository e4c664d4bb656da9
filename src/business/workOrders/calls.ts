import { alert, confirm } from '#kit'
import { type Answer, networkError, t } from '#runtime'

/** The address of one of the server's calls about work orders. */
export const workOrderCall = (name: string): string => `/washing/workOrderInfo/ajax/${name}`

/** Of those that customers make about theirs. */
export const customerOrderCall = (name: string): string => `/washing/customerOrderInfo/ajax/${name}`

/** For a save that doesn't go out again by itself: the user is told why it failed, and decides. */
export function tellFailure({ status, statusText }: XMLHttpRequest, failure = ''): void {
  const said = failure && status >= 400 ? failure + statusText : networkError(statusText)
  alert([said, t('save.msgTryAgain')])
}

/** For the `ask` of a save: the customer has an order of today, and what was read would go into another one. */
export const mayAddAnother = ({ message }: Answer): Promise<boolean> =>
  confirm(`${message}\n${t('addWorkOrderInfoByBle.msgAddNew')}`, {
    ok: t('addWorkOrderInfoByBle.btnSaveToo'),
    cancel: t('addWorkOrderInfoByBle.btnBack'),
  })

/** Where staff see the orders that are saved. */
export const workOrderList = '/html/washing/workOrderInfo/listWorkOrderInfo.html'
