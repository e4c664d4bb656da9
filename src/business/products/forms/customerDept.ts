/*
 * Makes the form field for a customer's department. `prepare` loads the departments, and `when`
 * and `input` then work on that list.
 */
import { type Field, picked } from '#blocks/recordScreen'
import type { ProductInfo } from '#business/products'
import { askDepts, type DeptEntry, isCode, networkError, t, UrlParam } from '#runtime'

/** The customer's department that a product is for; nothing is seen of it where the customer has none. */
export function customerDept(tellTime?: (time: number) => void): Field<ProductInfo> {
  // Filled by `prepare`; until then the field stays hidden.
  let depts: DeptEntry[] = []
  const field = picked<ProductInfo>('cusDeptId', t('addProductInfo.lblDeptName'), {
    from: 'dept',
    shows: 'cusDeptName',
    hint: t('addProductInfo.phDeptName'),
    params: ({ cusComId }) => ({ cusComId }),
  })
  return {
    ...field,
    when: () => depts.length > 0,
    async prepare(record) {
      const cusComId = (await record)?.data?.cusComId ?? UrlParam.texts().cusComId
      const answer = await askDepts({ cusComId })
      if (!answer) return networkError()
      depts = answer.data ?? []
      if (answer.time) tellTime?.(Number(answer.time))
      return undefined
    },
    input(control) {
      const { values } = control
      // With no department chosen, NaN stands in for the id, so that an empty value isn't taken
      // for 0.
      const dept = depts.find(({ value }) => isCode(value, Number(values.cusDeptId || Number.NaN)))
      // A `cusDeptName` already in `values` wins over the one looked up.
      return field.input!({ ...control, values: { cusDeptName: dept?.text, ...values } })
    },
  }
}
