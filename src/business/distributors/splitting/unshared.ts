/** A payment that the server hasn't divided yet. */
export interface UnsharedPayment {
  orderId: number
  payNo: string
  /** Who was paid. */
  comName: string
  /** What the bill is called. */
  note: string
  payAmount: number
  payTime: string
  nickname: string
  payType: string
}

/** Who would receive which part of it. */
export interface SplitLine {
  shareName: string
  shareRatio: number
  amount: number
}
