// Linen: the kinds a company has, and what each customer pays for them.
import type { RecordState } from '#runtime'
import type { ComProductId, ProductId, SysProductId } from './ids'

/** How departments' piece prices are given: 0 an amount, 1 a percentage of the washing price. */
export type PriceType = 0 | 1

/** What a department earns for one piece. */
export interface DeptPrice {
  refId: number
  deptId: number
  deptName?: string
  /** Of a customer's product an amount or a percentage, as its price type says; of a company's always an amount. */
  price: number
  /** Of a company product: the share of the washing price, in percent. */
  percent?: number
}

interface LinenKind {
  productName: string
  spec: string
  color: string
  unit: string
  /** 0 shared linen, 1 manual work orders. */
  workType: 0 | 1
  /** The platform's template that it was made from; 0 for a company's own. */
  refSysProductId: SysProductId
  washingPrice: number
  price: number
  /** Pieces collected and not yet delivered back. */
  oweCount: number
  /** Other than 0: can't be deleted. */
  defaultFlag: 0 | 1
  sort: number
  state: RecordState
  priceList: DeptPrice[]
}

/** One kind of linen of a company. */
export interface CompanyProductInfo extends LinenKind {
  comProductId: ComProductId
  comId: number
  costPrice: number
  salePrice: number
}

/** A company product as priced for one customer, or for one department of it. */
export interface ProductInfo extends LinenKind {
  productId: ProductId
  refProductId: ComProductId
  comId: number
  cusComId: number
  /** 0 for the customer as a whole. */
  cusDeptId: number
  cusDeptName?: string
  /** Pieces that the next delivery leaves out. */
  deductQty: number
  /** The first day of the month from which the prices saved last are valid. */
  aviliableDate?: string
}

/** A customer's product as those see it who pack for the customer. */
export interface ProductToPack extends ProductInfo {
  /** What the customer has of it by contract. */
  contractQty: number
  /** Packed for it, and still here. */
  outedQty: number
  /** What the server recommends to pack. */
  commendQty: number
  qty: number
}

/** A kind of linen that the platform offers every company for its catalogue. */
export interface ProductTemplate {
  sysProductId: SysProductId
  productName: string
  spec: string
  color: string
  unit: string
  /** What one piece costs to buy. */
  price: number
  salePrice: number
}
