import { type Field, type OpenForm, picked } from '#blocks/recordScreen'
import { isWasher, loadDepts } from '#runtime'

interface OfCustomer {
  cusComId: number
  cusComName: string
  cusDeptId: number
  cusDeptName: string
}

interface CustomerChoiceOptions {
  /** The screen's own words for `lblCusComName` and `lblCusDeptName`. */
  text: (key: string) => string
  form: () => OpenForm<OfCustomer>
  /** A customer has to be chosen; a department never has to. */
  required?: boolean
}

/**
 * Washing companies also name the department, where the customer has any; it goes when another customer is chosen.
 */
export function customerChoice<T extends OfCustomer>({
  text,
  form,
  required,
}: CustomerChoiceOptions): Field<T>[] {
  /** Whose departments are known, or on their way; nobody's until the form stands. */
  let asked: string | undefined
  let hasDepts = false
  const ask = async (cusComId: string) => {
    const isOther = asked !== undefined
    asked = cusComId
    hasDepts = false
    if (isOther) form().set({ cusDeptId: '', cusDeptName: '' })
    if (!cusComId) return
    const answer = await loadDepts({ cusComId })
    // Another customer may have been chosen meanwhile.
    if (asked !== cusComId) return
    hasDepts = !!answer?.data?.length
    form().set({})
  }
  const fields: Field<OfCustomer>[] = [
    picked('cusComId', text('lblCusComName'), {
      from: 'customer',
      shows: 'cusComName',
      required,
      follows: ({ cusComId = '' }) => cusComId === asked || ask(cusComId),
    }),
    picked('cusDeptId', text('lblCusDeptName'), {
      from: 'dept',
      shows: 'cusDeptName',
      params: ({ cusComId }) => ({ cusComId }),
      when: () => hasDepts && isWasher(),
    }),
  ]
  // They ask for nothing else that a record has.
  return fields as unknown as Field<T>[]
}
