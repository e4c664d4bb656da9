// Goods receipts: what was booked into a storage, and where it came from.
import type { ComProductId, SysProductId } from '#business/products'
import type { RecordState } from '#runtime'

/** 0 bought, 1 moved from another storage, 2 taken back from a customer, 4 found when washed linen was checked in. */
export type ReceiptType = 0 | 1 | 2 | 4

export interface ProductInOrderDetail {
  productId: ComProductId
  /** 0 for a company's own product. */
  refSysProductId: SysProductId
  productName: string
  spec: string
  color: string
  unit: string
  /** Of one piece. */
  price: number
  qty: number
  sort: number
}

export interface ProductInOrder {
  inOrderId: number
  orderType: ReceiptType
  orderTypeName: string
  /** 0: entered by hand. */
  sourceType: number
  storageId: number
  /** Whom the goods come from; 0 when nobody is named. */
  cusComId: number
  cusComName: string
  /** 0 for the customer as a whole. */
  cusDeptId: number
  cusDeptName: string
  totalCount: number
  /** Of a linen maker's receipts: 0 until the goods have gone out. */
  orderState: 0 | 1
  /** 1: the linen was collected with a work order at the same time. */
  genWorkOrderFlag: 0 | 1
  note: string
  nickname: string
  createTime: string
  productNames: string
  /** Pieces that are missing of what should have come. */
  diffQty: number
  state: RecordState
  detailList: ProductInOrderDetail[]
}

/** One product of a receipt, as the list of what was bought shows it. */
export interface ReceivedProduct
  extends Pick<ProductInOrder, 'inOrderId' | 'createTime' | 'note'>,
    Pick<ProductInOrderDetail, 'productName' | 'spec' | 'color' | 'qty'> {}
