/** The address of one of the server's calls about work orders. */
export const workOrderCall = (name: string): string => `/washing/workOrderInfo/ajax/${name}`

/** Of those that customers make about theirs. */
export const customerOrderCall = (name: string): string => `/washing/customerOrderInfo/ajax/${name}`

/** Where staff see the orders that are saved. */
export const workOrderList = '/html/washing/workOrderInfo/listWorkOrderInfo.html'
