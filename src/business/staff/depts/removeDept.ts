// A department goes by being merged into another one, which takes over its people and its orders.
import { type ListScreen, updateState } from '#blocks/list'
import { deleteByMerging } from '#blocks/merge'
import type { DeptInfo } from '#business/staff'
import { confirm, showProgress } from '#kit'
import { load, rowsOf, t } from '#runtime'

const url = '/company/deptInfo/ajax/updateState'

interface Place {
  /** Empty for one's own departments. */
  comId: string
  /** Shows some of them; all that there are can take over. */
  list: Pick<ListScreen<DeptInfo>, 'refresh'>
}

/**
 * Loads the departments afresh, since their number decides the way: with another one left, the
 * user confirms and picks which takes over; with none, the state is changed directly. A failed
 * load ends it with nothing deleted.
 */
export async function removeDept(
  dept: DeptInfo,
  button: HTMLElement,
  { comId, list }: Place,
): Promise<void> {
  const { deptId, deptName } = dept
  const query = { page: 1, pageSize: -1, comId: comId || undefined }
  const loading = load('/company/deptInfo/ajax/loadDeptInfoList', query)
  const answer = await showProgress(loading, t('common.txtLoading'))
  if (!answer) return
  const records = rowsOf<DeptInfo>(answer.data)
  // True for an empty list, too. With department 7 alone, no id differs from 7, so it goes without
  // a successor and `id` is 0.
  if (!records.some((each) => each.deptId !== deptId)) {
    const afterRefusal = list.refresh
    const data = { deptId, id: 0 }
    if (await updateState({ url, data, about: deptName, button, afterRefusal })) list.refresh()
    return
  }
  const question = [t('common.msgConfirmDelete'), deptName]
  // Declining here ends it before any department is offered as successor.
  if (!(await confirm(question, { title: t('common.msgTitle') }))) return
  const isDeleted = await deleteByMerging({
    record: dept,
    records,
    id: (each) => each.deptId,
    name: (each) => each.deptName,
    url,
    // Merging 7 into 9 sends `deptId` 7 and `id` 9, to the same address as above.
    data: (_, into) => ({ deptId, id: into.deptId }),
    title: t('common.dlgSelectDept'),
    tip: [t('listDeptInfo.txtDeleteTip'), t('listDeptInfo.txtMergeTip')],
    nothingChosen: t('listDeptInfo.msgChooseDept'),
    question: t('listDeptInfo.msgConfirmAgain'),
    questionTitle: t('listDeptInfo.dlgWarning'),
  })
  if (isDeleted) list.refresh()
}
