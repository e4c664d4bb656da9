// A new department of the company, or of the customer that the address names.
import { RecordForm } from '#blocks/recordScreen'
import { newDeptFields } from '#business/staff/depts'
import { confirm } from '#kit'
import { initWindowReady, t, UrlParam } from '#runtime'

initWindowReady({
  plusReady() {
    const { comId = '' } = UrlParam.texts()
    new RecordForm({
      fields: newDeptFields(!comId),
      save: '/company/deptInfo/ajax/saveDeptInfo',
      more: () => ({ confirm: 0 }),
      questions: { 2: { confirm: 1 } },
      ask: ({ message = '' }) =>
        confirm(message, { title: t('addDeptInfo.msgTitle'), ok: t('addDeptInfo.btnConfirm') }),
    })
  },
})
