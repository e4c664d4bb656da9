// What the server counts of each kind of linen. The numbers can come as texts.

/** Pieces with chips that belong to a storage, by where they are. */
export interface StorageCount {
  product_name: string
  total: number
  /** New, never sent out. */
  notoutcnt: number
  /** Back at the laundry. */
  getcnt: number
  /** At customers. */
  cuscnt: number
}

/** What a customer has: what it was brought, less what it is owed. */
export interface CustomerCount {
  product_name: string
  total_qty: number
  owe_count: number
  invqty: number
}

/** A storage's goods as an older screen shows them, with or without chips. */
export interface GoodsCount {
  productName: string
  totalQty: number
  /** Came in without anybody knowing from where. */
  unknownInQty: number
  outedQty: number
  systemQty: number
  /** Washed again and again, and here at the moment. */
  workCheckQty: number
}
