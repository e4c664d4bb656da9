// A prospect. Who looks after it is said here.
import { RecordView } from '#blocks/recordScreen'
import {
  assign,
  type ComBookCustomer,
  lacksStaff,
  prospectFields,
} from '#business/companies/prospects'
import { initWindowReady, t } from '#runtime'

initWindowReady({
  plusReady() {
    // The type is spelled out because the action below uses `view` within its own initializer.
    const view: RecordView<ComBookCustomer> = new RecordView<ComBookCustomer>({
      fields: prospectFields(),
      load: '/company/comBookCustomer/loadComBookCustomer',
      actions: [
        {
          text: t('comBookCustomer.btnAssignStaff'),
          isMain: true,
          when: (_, prospect) => lacksStaff(prospect),
          // `view.load` is looked up at the tap, when `view` exists, and lets `assign` load the
          // prospect anew.
          tap: (_, button, prospect) => assign('staff', prospect, button, view.load),
        },
      ],
    })
  },
})
