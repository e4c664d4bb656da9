import { makeAjaxUrl } from '#runtime'

/** The address of one of the server's calls about work orders. */
export const workOrderCall = (name: string): string =>
  makeAjaxUrl(`/washing/workOrderInfo/ajax/${name}`)
