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
  /** Whose departments are known, or on their way. */
  let asked = ''
  let hasDepts = false
  const ask = async (cusComId: string) => {
    asked = cusComId
    hasDepts = false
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
      changed(cusComId) {
        const isOther = cusComId !== asked
        // First: the row below would ask as well.
        ask(cusComId)
        if (isOther) form().set({ cusDeptId: '', cusDeptName: '' })
      },
    }),
    picked('cusDeptId', text('lblCusDeptName'), {
      from: 'dept',
      shows: 'cusDeptName',
      params: ({ cusComId }) => ({ cusComId }),
      when({ cusComId = '' }) {
        // A page that was loaded again knows the customer, and nobody chooses it.
        if (cusComId !== asked) ask(cusComId)
        return hasDepts && isWasher()
      },
    }),
  ]
  // They ask for nothing else that a record has.
  return fields as unknown as Field<T>[]
}
