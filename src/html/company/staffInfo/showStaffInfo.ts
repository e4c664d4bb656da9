// Who somebody is in their company; nothing is changed here.
import { RecordView, text } from '#blocks/recordScreen'
import { rolesOf, roleText, type StaffInfo } from '#business/staff'
import { comma, initWindowReady, t } from '#runtime'

// On `plusReady` a RecordView takes one staff record from the `load` address and shows it row by
// row, in the order of `fields`.
initWindowReady({
  plusReady() {
    new RecordView<StaffInfo>({
      fields: [
        text('nickname', t('editStaffCus.lblNickname')),
        text('deptName', t('editStaffCus.lblDept')),
        {
          name: 'roleName',
          label: t('editStaffCus.lblRoleName'),
          // One value can stand for several roles: `rolesOf` makes a list of it, and `roleText`
          // words each entry.
          read: ({ roleName }) => rolesOf(roleName).map(roleText).join(comma()),
        },
      ],
      load: '/company/staffInfo/ajax/loadStaffInfo',
    })
  },
})
