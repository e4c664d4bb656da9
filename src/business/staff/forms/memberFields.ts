// What the forms have in common: a member's departments and roles.
import { openChoices } from '#blocks/form'
import { chosen, type Field, type FieldOptions, ticks, unseen } from '#blocks/recordScreen'
import { type DeptInfo, isCreator, rolesFor, type StaffInfo, type Whose } from '#business/staff'
import { html } from '#kit'
import { requestQuietly, rowsOf, t, UrlParam } from '#runtime'

/** As a form holds it. Roles that the form doesn't offer stay among the others, and go back as they came. */
export interface MemberForm extends StaffInfo {
  roleNames: string
}

/** What is told and can't be changed here. */
export const told = <T>(
  label: string,
  read: NonNullable<Field<T>['read']>,
  when: FieldOptions<T>['when'],
): Field<T> => ({
  label,
  when,
  input: ({ values }) => html`<output>${read(values, {} as T)}</output>`,
})

/** Any of the company's departments. */
function deptField(whose: Whose): Field<MemberForm> {
  let depts: DeptInfo[] = []
  const among = (joined = '') => {
    const ids = joined.split(',')
    return depts.filter(({ deptId }) => ids.includes(String(deptId)))
  }
  const fieldsOf = (taken: DeptInfo[]) => ({
    deptId: taken.map(({ deptId }) => deptId).join(','),
    deptName: taken.map(({ deptName }) => deptName).join(','),
  })
  const field = chosen<MemberForm>('deptName', t('editStaffCus.lblDept'), {
    others: ['deptId'],
    open(form) {
      const marked = among(form.values.deptId)
      const close = openChoices({
        title: t('editStaffCus.dlgDeptTitle'),
        records: depts,
        id: ({ deptId }) => deptId,
        name: ({ deptName }) => deptName,
        isMultiple: true,
        isMarked: (dept) => marked.includes(dept),
        take(taken) {
          form.set(fieldsOf(taken))
          close()
        },
      })
    },
  })
  return {
    ...field,
    isList: true,
    async prepare(answer) {
      const { comId, deptId } = UrlParam.texts()
      const company = whose === 'customer' ? { comId } : {}
      const url = '/company/deptInfo/ajax/loadDeptInfoList'
      const [list, known] = await Promise.all([
        requestQuietly(url, { page: 1, pageSize: -1, ...company }),
        answer,
      ])
      if (typeof list === 'string') return list
      depts = rowsOf<DeptInfo>(list.data)
      // Whoever is added from a department's own list begins there.
      if (known?.data && !known.data.staffId) Object.assign(known.data, fieldsOf(among(deptId)))
      return undefined
    },
  }
}

export const memberFields = (whose: Whose): Field<MemberForm>[] => [
  unseen('staffId'),
  ...(whose === 'customer' ? [unseen<MemberForm>('comId')] : []),
  deptField(whose),
  ticks<MemberForm>('roleNames', t('editStaffCus.lblRoleName'), rolesFor(whose), {
    when: (values) => !isCreator(values),
  }),
  told(t('editStaffCus.lblRoleName'), () => t('editStaffCus.txtCreater'), isCreator),
]
