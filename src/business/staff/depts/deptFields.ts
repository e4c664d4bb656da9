// A company's departments are its working units. A customer's are its floors, and get no new wage.
import { amount, date, type Field, lines, radio, text, unseen } from '#blocks/recordScreen'
import type { DeptInfo } from '#business/staff'
import { t } from '#runtime'

/**
 * Required only in the form for a new department; the change form passes false.
 */
const name = (isRequired: boolean): Field<DeptInfo> =>
  text('deptName', t('addDeptInfo.lblDeptName'), { max: 20, required: isRequired })

/**
 * Offers 0 and 1, though `deptType` also knows 2. It can be chosen only for a new department of
 * one's own; the change form shows it fixed, and only for a customer's department.
 */
const type = (isFixed: boolean): Field<DeptInfo> =>
  radio(
    'deptType',
    t('addDeptInfo.lblDeptType'),
    [
      { value: 0, text: t('addDeptInfo.txtGet') },
      { value: 1, text: t('addDeptInfo.txtSend') },
    ],
    { fixed: isFixed },
  )

const description = (): Field<DeptInfo> =>
  lines('description', t('addDeptInfo.lblDescription'), { max: 200 })

/**
 * A new department starts with a wage of 0, which the form doesn't show; for one's own, a wage can
 * be entered afterwards through `deptFields`.
 */
export const newDeptFields = (isOwn: boolean): Field<DeptInfo>[] => [
  unseen('comId'),
  unseen('checkPrice', { preset: 0 }),
  name(true),
  ...(isOwn ? [type(false)] : []),
  description(),
]

/**
 * The present wage is fixed for both kinds of department, so a save can change it only through the
 * two fields for the next wage.
 */
export const deptFields = (isOwn: boolean): Field<DeptInfo>[] => [
  ...(['deptId', 'comId', 'sort', 'opType'] as const).map((key) => unseen<DeptInfo>(key)),
  name(false),
  ...(isOwn ? [] : [type(true)]),
  amount('checkPrice', t('addDeptInfo.lblCheckPrice'), { fixed: true }),
  // A wage changes from a day on, never at once.
  ...(isOwn
    ? [
        amount<DeptInfo>('newCheckPrice', t('editDeptInfo.lblNewCheckPrice')),
        date<DeptInfo>(
          'newCheckPriceAviliableDate',
          t('editDeptInfo.lblNewCheckPriceAviliableDate'),
        ),
      ]
    : []),
  description(),
]
