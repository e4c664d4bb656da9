// The divisions of a washing company that serve its customers.
import { type Field, text, unseen } from '#blocks/recordScreen'
import type { ComBusinessUnit } from '#business/companies'
import { t } from '#runtime'

/**
 * `t` looks the labels up at each call, not when the module loads. `id` and `comId` are meant for
 * the edit form alone, `createTime` for showing.
 */
export const businessUnitFields = (): Field<ComBusinessUnit>[] => [
  unseen('id', { on: ['edit'] }),
  unseen('comId', { on: ['edit'] }),
  text('unitName', t('comBusinessUnit.lblUnitName')),
  text('sort', t('comBusinessUnit.lblSort')),
  text('description', t('comBusinessUnit.lblDescription')),
  text('createTime', t('comBusinessUnit.lblCreateTime'), { on: ['show'] }),
]
