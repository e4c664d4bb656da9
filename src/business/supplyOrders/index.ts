// Orders between companies: linen that is bought from its maker.
export type { FacOrderDetail, FacOrderInfo } from './supplyOrder'
