import { type Field, type OpenForm, picked } from '#blocks/recordScreen'
import { getLoginInfo, loadDepts } from '#runtime'
import type { ReceiptForm } from './receiving'

/**
 * Whom linen comes from. Washing companies also name the department, where the customer has any; it goes when another
 * customer is chosen.
 */
export function customerFields(
  text: (key: string) => string,
  form: () => OpenForm<ReceiptForm>,
): Field<ReceiptForm>[] {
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
  return [
    picked('cusComId', text('lblCusComName'), {
      from: 'customer',
      shows: 'cusComName',
      changed(cusComId) {
        if (cusComId !== asked) form().set({ cusDeptId: '', cusDeptName: '' })
        ask(cusComId)
      },
    }),
    picked('cusDeptId', text('lblCusDeptName'), {
      from: 'dept',
      shows: 'cusDeptName',
      params: ({ cusComId }) => ({ cusComId }),
      when({ cusComId = '' }) {
        // A page that was loaded again knows the customer, and nobody chooses it.
        if (cusComId !== asked) ask(cusComId)
        return hasDepts && getLoginInfo().comType === '01'
      },
    }),
  ]
}
