// Changes a department.
import { RecordForm } from '#blocks/recordScreen'
import { deptFields } from '#business/staff/depts'
import { initWindowReady, UrlParam } from '#runtime'

initWindowReady({
  plusReady() {
    // Without a customer in the address `comId` is empty and `deptFields` gets true; with
    // `?comId=12` it gets false.
    const { comId = '' } = UrlParam.texts()
    new RecordForm({
      fields: deptFields(!comId),
      load: '/company/deptInfo/ajax/loadDeptInfo',
      save: '/company/deptInfo/ajax/updateDeptInfo',
    })
  },
})
