// The customer says of what kind its complaint is after all; the rest stays as it is.
import { choice, RecordForm, unseen } from '#blocks/recordScreen'
import { type ComComplaintInfo, complaintCalls } from '#business/complaints'
import { initWindowReady, t } from '#runtime'

initWindowReady({
  plusReady() {
    new RecordForm<ComComplaintInfo>({
      fields: [
        unseen('id'),
        unseen('cusComId'),
        choice('complaintType', t('addComComplaintInfo.lblComplaintType'), 'complaint_type', {
          always: true,
        }),
        unseen('parentId'),
        unseen('replayRefId'),
        // Without it a settled complaint could be open again.
        { ...unseen('complaintState'), untold: () => '0' },
      ],
      load: `${complaintCalls}loadComComplaintInfo`,
      save: `${complaintCalls}updateComComplaintInfo`,
    })
  },
})
