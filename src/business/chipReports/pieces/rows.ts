// What the reports on single pieces answer.

interface Piece {
  product_name: string
  chip_code: string
}

/** Something that happened to a piece. */
export interface FlowRow extends Piece {
  /** What it was, in the server's words. */
  operType: string
  create_time: string
  COM_NAME?: string
  note?: string
}

/** How often a piece was used, or how often in a month. */
export interface UsageRow extends Piece {
  chips_count: number
  use_month?: string
}

export interface UseRow extends Piece {
  cus_com_name?: string
  create_time: string
}
