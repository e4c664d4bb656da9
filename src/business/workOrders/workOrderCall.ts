/** The address of one of the server's calls about work orders. */
export const workOrderCall = (name: string): string => `/washing/workOrderInfo/ajax/${name}`
