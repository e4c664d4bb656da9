// The departments that the user heads.
import { ListScreen } from '#blocks/list'
import type { DeptInfo } from '#business/staff'
import { deptRow } from '#business/staff/depts'
import { initWindowReady, t, UrlParam } from '#runtime'

initWindowReady({
  plusReady() {
    const { comId = '' } = UrlParam.texts()
    const text = t('listManagedDeptInfo.lblDeptStaff')
    new ListScreen<DeptInfo>({
      url: '/company/deptInfo/ajax/loadManagedDeptInfoList',
      key: ({ deptId }) => deptId,
      // They come all at once, without pages.
      pageSize: -1,
      params: comId ? { comId } : {},
      row: (dept) => deptRow(dept, { comId, text }),
    })
  },
})
