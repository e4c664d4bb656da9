import type { WorkRepairOrderDetail } from './orders'

/** The lines of each product together, in the order in which the products first turn up. */
export function sumByProduct(lines: WorkRepairOrderDetail[]): WorkRepairOrderDetail[] {
  const sums = new Map<string, WorkRepairOrderDetail>()
  for (const { productId, productName, qty } of lines) {
    const known = sums.get(String(productId))
    sums.set(String(productId), {
      productId,
      productName,
      qty: (known?.qty ?? 0) + (Number(qty) || 0),
    })
  }
  return [...sums.values()]
}
