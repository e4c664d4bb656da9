import { workOrderList } from '#business/workOrders'
import type { Repeats } from '#runtime'

/**
 * What a repeated save of an order by chips does. Whoever reads the same linen anew gets its chips in another order, perhaps
 * from another reader. Those that the server doesn't know yet could be ordered twice.
 */
export const chipOrderRepeats = {
  lookIn: workOrderList,
  entered(sent) {
    const order = new URLSearchParams(String(sent))
    const valuesOf = (...names: string[]) =>
      names.flatMap((name) => order.get(name)?.split(',') ?? []).filter(Boolean)
    const codes = valuesOf('tagList').sort()
    return [
      codes.length ? codes : order.get('note'),
      // Whoever gets the linen of nobody may have some of its own there, too.
      [...new Set(valuesOf('cusComIds', 'newChipCusComId', 'cusComId'))].sort(),
      valuesOf('cusDeptId'),
      valuesOf('orderType'),
    ]
  },
} satisfies Repeats
