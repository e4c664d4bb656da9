// A department goes by being merged into another one, which takes over its people and its orders.
import { updateState } from '#blocks/list'
import { deleteByMerging } from '#blocks/merge'
import type { DeptInfo } from '#business/staff'
import { confirm } from '#kit'
import { load, rowsOf, t } from '#runtime'

const url = '/company/deptInfo/ajax/updateState'

/** Answers whether it is deleted. `comId` is empty for one's own departments. */
export async function removeDept(
  dept: DeptInfo,
  comId: string,
  button: HTMLElement,
): Promise<boolean> {
  /** As they are now: what was deleted a moment ago must not take over anything. */
  const departments = async (): Promise<DeptInfo[] | undefined> => {
    const query = { page: 1, pageSize: -1, comId: comId || undefined }
    const answer = await load('/company/deptInfo/ajax/loadDeptInfoList', query)
    return answer && rowsOf<DeptInfo>(answer.data)
  }
  const { deptId } = dept
  const records = await departments()
  if (!records) return false
  if (!records.some((each) => each.deptId !== deptId)) {
    return updateState({ url, data: { deptId, id: 0 }, button })
  }
  const question = [t('common.msgConfirmDelete'), dept.deptName]
  if (!(await confirm(question, { title: t('common.msgTitle') }))) return false
  return deleteByMerging({
    record: dept,
    records,
    id: (each) => each.deptId,
    name: (each) => each.deptName,
    url,
    data: (_, into) => ({ deptId, id: into.deptId }),
    title: t('common.dlgSelectDept'),
    tip: [t('listDeptInfo.txtDeleteTip'), t('listDeptInfo.txtMergeTip')],
    nothingChosen: t('listDeptInfo.msgChooseDept'),
    question: t('listDeptInfo.msgConfirmAgain'),
    questionTitle: t('listDeptInfo.dlgWarning'),
    isGone: async () => {
      const now = await departments()
      return now !== undefined && !now.some((each) => each.deptId === deptId)
    },
  })
}
