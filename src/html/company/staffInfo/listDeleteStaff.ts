// Who was stopped: they come back from here, or go for good.
import { showStaff } from '#business/staff/lists'
import { initWindowReady, t } from '#runtime'

initWindowReady({
  plusReady() {
    showStaff({
      whose: 'own',
      params: { state: 2 },
      changes: [
        {
          text: t('editStaffCus.btnRecover'),
          state: 1,
          question: t('listStaffInfo.msgConfirmRecover'),
        },
        { text: t('common.btnDelete'), state: 3, question: t('common.msgConfirmDelete') },
      ],
    })
  },
})
