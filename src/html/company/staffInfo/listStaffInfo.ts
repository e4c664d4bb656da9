// Who works for the company.
import { showStaff } from '#business/staff/lists'
import { initWindowReady, t } from '#runtime'

initWindowReady({
  plusReady() {
    // Stopping sets state 2, the one that `listDeleteStaff.ts` asks for, so whoever is stopped
    // here can be found there.
    showStaff({
      whose: 'own',
      changes: [
        { text: t('listStaffInfo.btnStop'), state: 2, question: t('listStaffInfo.msgConfirmStop') },
      ],
    })
  },
})
