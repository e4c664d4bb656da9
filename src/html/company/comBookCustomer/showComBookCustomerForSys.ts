// A prospect, as the platform sees it, which gives it to a washing company.
import { RecordView } from '#blocks/recordScreen'
import { assign, type ComBookCustomer, prospectFields } from '#business/companies/prospects'
import { initWindowReady, isZero, t } from '#runtime'

initWindowReady({
  plusReady() {
    const view: RecordView<ComBookCustomer> = new RecordView<ComBookCustomer>({
      fields: prospectFields({ isPlatform: true }),
      load: '/company/comBookCustomer/loadComBookCustomer',
      actions: [
        {
          text: t('comBookCustomer.btnAssignCompany'),
          isMain: true,
          // Only a prospect whose `comId` is zero gets the button, so one that already has a
          // company can't be given away again from here.
          when: (_, { comId }) => isZero(comId),
          // `assign` receives `view.load` to bring the screen up to date; it is read at the tap,
          // after `view` has been assigned.
          tap: (_, button, prospect) => assign('company', prospect, button, view.load),
        },
      ],
    })
  },
})
