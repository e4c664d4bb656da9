import type { Answer } from '#runtime'

export interface ProductCount {
  productId: number
  productName: string
  getCount: number
  /** Delivered, whatever it is called. */
  backCount: number
  oweCount: number
}

interface CustomerCounts {
  customerList?: {
    comId: number
    comName: string
    deptList?: { deptId: number; deptName: string }[]
  }[]
  /** By the customer, or by customer and department as "108_605". */
  washingCount?: Record<string, ProductCount[] | undefined>
}

/** A customer, or one of its departments. */
export interface Area {
  name: string
  counts: ProductCount[]
}

/** Customers that are counted by departments have a row for each, the others one. */
export function areasIn(answer: Answer): Area[] {
  const { customerList, washingCount = {} } = answer as CustomerCounts
  return (customerList ?? []).flatMap(({ comId, comName, deptList }) =>
    deptList?.length
      ? deptList.map(({ deptId, deptName }) => ({
          name: `${comName} ${deptName}`,
          counts: washingCount[`${comId}_${deptId}`] ?? [],
        }))
      : [{ name: comName, counts: washingCount[comId] ?? [] }],
  )
}
