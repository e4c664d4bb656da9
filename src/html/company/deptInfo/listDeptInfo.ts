// The departments of a company, or of the customer that the address names.
import { ListScreen } from '#blocks/list'
import type { DeptInfo } from '#business/staff'
import { deptRow, removeDept } from '#business/staff/depts'
import { addToTitleBar, html, icon } from '#kit'
import { initWindowReady, isCode, isWasher, json2parameter, t, UrlParam } from '#runtime'

// `plusReady` can be named before it stands, as function declarations are hoisted.
initWindowReady({ plusReady })

function plusReady() {
  const { comId = '' } = UrlParam.texts()
  const text = t('listDeptInfo.btnStaffMgmt')
  // The type is written out because the list is named inside its own options, where TypeScript
  // could not infer it.
  const list: ListScreen<DeptInfo> = new ListScreen<DeptInfo>({
    url: '/company/deptInfo/ajax/loadDeptInfoList',
    // Departments are told apart by `deptId`, not by an `id`.
    key: ({ deptId }) => deptId,
    params: comId ? { comId } : {},
    row: (dept) => deptRow(dept, { comId, text }),
    open: ({ deptId }) =>
      `/html/company/deptInfo/editDeptInfo.html?${json2parameter({ deptId, comId })}`,
    // The default department, with `defaultFlag` 1, gets no button for deleting.
    actions: (dept) =>
      isCode(dept.defaultFlag, 1)
        ? []
        : [
            {
              text: t('common.btnDelete'),
              danger: true,
              // `list` is read when the button is tapped, long after the constant has got its
              // value.
              tap: (button) => removeDept(dept, button, { comId, list }),
            },
          ],
  })

  // Washing companies keep their customers' departments, too.
  if (!isWasher()) return
  // `comId` goes along, so that a department added from a customer's list is created for that
  // customer.
  addToTitleBar(
    html`<button
      type="button"
      id="btnAdd"
      url="/html/company/deptInfo/addDeptInfo.html?${json2parameter({ comId })}"
      aria-label=${t('common.btnAdd')}
    >${icon('plus')}</button>`,
  )
}
