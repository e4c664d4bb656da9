import type { DeptInfo } from '#business/staff'
import { html, type TemplateResult } from '#kit'
import { json2parameter } from '#runtime'

/** A department with the way to its people; `comId` is empty for one's own. */
export const deptRow = (
  { deptId, deptName }: DeptInfo,
  { comId, text }: { comId: string; text: string },
): TemplateResult => {
  const query = json2parameter({ deptId, comId })
  return html`<h2>${deptName}</h2>
    <div class="side">
      <button type="button" class="btn btn-small" url="/html/company/staffInfo/listStaffInfo_dept.html?${query}">
        ${text}
      </button>
    </div>`
}
