import { type Field, picked } from '#blocks/recordScreen'
import { askDepts, type DeptEntry, isWasher } from '#runtime'

interface OfCustomer {
  cusComId: number
  cusComName: string
  cusDeptId: number
  cusDeptName: string
}

interface CustomerChoiceOptions {
  /** The screen's own words for `lblCusComName` and `lblCusDeptName`. */
  text: (key: string) => string
  /** A customer has to be chosen; a department never has to. */
  required?: boolean
}

/**
 * Washing companies also name the department, where the customer has any; it goes when another customer is chosen.
 */
export function customerChoice<T extends OfCustomer>({
  text,
  required,
}: CustomerChoiceOptions): Field<T>[] {
  let hasDepts = false
  const fields: Field<OfCustomer>[] = [
    picked('cusComId', text('lblCusComName'), { from: 'customer', shows: 'cusComName', required }),
    picked('cusDeptId', text('lblCusDeptName'), {
      from: 'dept',
      shows: 'cusDeptName',
      params: ({ cusComId }) => ({ cusComId }),
      when: () => hasDepts,
      follows: isWasher()
        ? {
            of: 'cusComId',
            ask: (cusComId) => askDepts({ cusComId }),
            take(depts?: DeptEntry[]) {
              hasDepts = !!depts?.length
            },
            others: ['cusDeptId', 'cusDeptName'],
          }
        : undefined,
    }),
  ]
  // They ask for nothing else that a record has.
  return fields as unknown as Field<T>[]
}
