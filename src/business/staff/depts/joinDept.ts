// Chooses people of the company who join a department.
import { openChoices } from '#blocks/form'
import type { StaffInfo } from '#business/staff'
import { alert, showProgress } from '#kit'
import { load, save, t } from '#runtime'

/** `comId` is empty for one's own department. `marked` have been chosen before. */
export async function joinDept(
  place: { deptId: string; comId: string },
  onJoined: () => unknown,
  marked: StaffInfo[] = [],
): Promise<void> {
  const url = '/company/staffInfo/ajax/loadStaffInfoListNotInDept'
  const loading = load<Record<string, StaffInfo[]>>(url, {
    page: 1,
    pageSize: -1,
    ...place,
    isMobile: 1,
  })
  const answer = await showProgress(loading, t('common.txtLoading'))
  if (!answer) return
  const close = openChoices<StaffInfo>({
    title: t('common.dlgSelectStaff'),
    records: Object.values(answer.data ?? {}).flat(),
    id: ({ staffId }) => staffId,
    name: ({ nickname }) => nickname,
    note: ({ loginName }) => loginName,
    isMultiple: true,
    isMarked: ({ staffId }) => marked.some((each) => each.staffId === staffId),
    async take(chosen, button) {
      if (!chosen.length) return alert(t('listStaffInfo_dept.msgNoStaff'))
      const isSaved = await save({
        url: '/company/staffInfo/ajax/saveStaffToDept',
        type: 'get',
        button,
        failure: t('listStaffInfo_dept.msgAddError'),
        data: { ...place, staffId: chosen.map(({ staffId }) => staffId).join(',') },
        // Somebody may have left the company meanwhile. The others needn't be looked for again.
        afterRefusal() {
          close()
          joinDept(place, onJoined, chosen)
        },
      })
      if (!isSaved) return
      close()
      onJoined()
      await alert(t('listStaffInfo_dept.msgAdded'))
    },
  })
}
