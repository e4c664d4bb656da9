// The people of a department: who heads it, who joins it, who leaves it. Sales departments pay commission, and their
// people look after customers.
import { actionButtons, type RowAction, type StateChange, updateState } from '#blocks/list'
import type { DeptStaff } from '#business/staff'
import { joinDept } from '#business/staff/depts'
import { nameWith, staffList } from '#business/staff/lists'
import { html, nothing, setTitle } from '#kit'
import { type Answer, byId, initWindowReady, isCode, t, UrlParam } from '#runtime'

initWindowReady({ plusReady })

function plusReady() {
  const { deptId = '', comId = '' } = UrlParam.texts()
  // Names the department in the calls that concern it: loading, changing the head, removing and
  // joining.
  const place = { deptId, comId }
  // Not known until the first answer; `read` sets it, and the rows and their buttons look at it
  // when they are drawn.
  let isSales = false
  const text = (key: string) => t(`listStaffInfo_dept.${key}`)

  /** Asks, then changes what somebody is in the department. Only who leaves it gets another state. */
  async function change(
    { staffId, nickname }: DeptStaff,
    button: HTMLElement,
    { question, data, ...call }: Pick<StateChange, 'url' | 'data'> & { question: string },
  ) {
    // `staffId` is put in last, so no caller can replace it. After a refusal the list is loaded
    // again as well, as what it shows may be out of date.
    const isDone = await updateState({
      ...call,
      question: text(question),
      about: nickname,
      data: { ...data, staffId },
      button,
      afterRefusal: reload,
    })
    // The new role or share is not written into the row; it comes with the reloaded list.
    if (isDone) reload()
  }

  // The button offers the opposite of what holds now: `roleType` 1 asks with `msgEndHead` and
  // sends 0, anything else asks with `msgMakeHead` and sends 1.
  const headButton = (staff: DeptStaff) => {
    const isHead = isCode(staff.roleType, 1)
    // `currentTarget` is the button even when something inside it was hit. It is read at once,
    // because the browser clears it when the event is over.
    const tap = ({ currentTarget }: Event) =>
      change(staff, currentTarget as HTMLElement, {
        url: '/company/deptInfo/ajax/updateStaffRole',
        question: isHead ? 'msgEndHead' : 'msgMakeHead',
        data: { ...place, roleType: isHead ? 0 : 1, state: undefined },
      })
    return html`<button type="button" class="btn btn-small" @click=${tap}>
      ${text(isHead ? 'btnEndHead' : 'btnMakeHead')}
    </button>`
  }

  // Sends `place`, so it is this department that the person leaves. Unlike the two switches, it
  // names no `state` in its data.
  const removal = (staff: DeptStaff): RowAction => ({
    text: text('btnRemove'),
    danger: true,
    tap: (button) =>
      change(staff, button, {
        url: '/company/staffInfo/ajax/removeDeptStaff',
        question: 'msgRemove',
        data: place,
      }),
  })

  // Leads to the customers somebody looks after; `row` puts it in for sales departments.
  const customersButton = ({ staffId }: DeptStaff) =>
    html`<button
      type="button"
      class="btn btn-small"
      url="/html/company/companyInfo/listStaffCustomer.html?staffId=${staffId}"
    >${text('btnCustomers')}</button>`

  // Works like `headButton`, with `distributionFlag` 1 turning to 0 and anything else to 1. It
  // sends the company without the department, so it does not say in which department the share was
  // switched.
  const shareSwitch = (staff: DeptStaff): RowAction => {
    const isPaid = isCode(staff.distributionFlag, 1)
    return {
      text: text(isPaid ? 'btnStopShare' : 'btnStartShare'),
      tap: (button) =>
        change(staff, button, {
          url: '/company/staffInfo/ajax/updateDistributionFlag',
          question: isPaid ? 'msgStopShare' : 'msgStartShare',
          data: { comId, distributionFlag: isPaid ? 0 : 1, state: undefined },
        }),
    }
  }

  // `row` and `actions` are functions that run for each person, so they see the `isSales` of the
  // latest answer.
  const list = staffList<DeptStaff>({
    row(staff) {
      const { nickname, stateName, loginName, distributionFlag } = staff
      // Worked out for everybody, but shown in sales departments alone.
      const share = text(isCode(distributionFlag, 1) ? 'txtShared' : 'txtNotShared')
      return html`<div class="list-item">
        <div class="grow">
          ${nameWith(nickname, [stateName, isSales ? share : ''])}
          <p>${loginName}</p>
        </div>
        ${isSales ? customersButton(staff) : nothing} ${headButton(staff)}
      </div>`
    },
    // The share switch stands before the removal, and outside sales the removal stands alone.
    actions: (staff) => actionButtons([...(isSales ? [shareSwitch(staff)] : []), removal(staff)]),
  })

  // Takes what the answer tells of the department and then hands on the people. `isSales` has to
  // be set before `data` is returned, or the rows would be drawn for the wrong kind of department.
  // Without a name the title stays as it is.
  function read({ data, deptInfo }: Answer<Record<string, DeptStaff[]>>) {
    isSales = isCode(deptInfo?.deptType, 2)
    if (deptInfo?.deptName) setTitle(deptInfo.deptName + text('txtStaff'))
    return data
  }
  // Used for the first load and for each later one. `pageSize` -1 asks for everybody at once,
  // without pages.
  const load = (isRefresh = false) =>
    list.load(
      '/company/staffInfo/ajax/loadStaffInfoListForManage',
      { page: 1, pageSize: -1, ...place, isMobile: 1 },
      { isRefresh, read },
    )
  // Takes no argument, so it can serve as an event listener and as a callback; `load` in its place
  // would get the event as `isRefresh`.
  const reload = () => void load(true)
  // Lets code outside this function have the list loaded again by sending `reloadList` to the
  // window.
  window.addEventListener('reloadList', reload)
  load()
  // `joinDept` gets the department and the means to load the list again.
  byId('btnAdd').onclick = () => joinDept(place, reload)
}
