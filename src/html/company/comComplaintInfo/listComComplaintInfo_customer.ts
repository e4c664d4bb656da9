// A customer's own complaints.
import { ListScreen } from '#blocks/list'
import { complaintCalls } from '#business/complaints'
import { complaintList } from '#business/complaints/list'
import { initWindowReady, openWindow, t } from '#runtime'

initWindowReady({
  plusReady() {
    // The shared settings are spread first, so that the actions and the deletion below replace any
    // that `complaintList` might bring.
    new ListScreen({
      ...complaintList('customer'),
      actions: ({ id }) => [
        {
          text: t('common.btnEdit'),
          tap: () =>
            openWindow(`/html/company/comComplaintInfo/editComComplaintInfo.html?id=${id}`),
        },
      ],
      deletion: {
        url: `${complaintCalls}updateState`,
        // The deletion sends a `comId` of -1 along with the id, which is wrapped in an array.
        data: ({ id }) => ({ id: [id], comId: -1 }),
        done: t('common.msgDeleteSuccess'),
      },
    })
  },
})
