/*
 * Lets the user pick staff members of one company from a list grouped by letter. The company, the
 * page size and whether the signed-in person is left out come from the address. An answer passes
 * through withoutSelf only if that person is to be excluded. A change of a pin loads the list
 * again.
 */
import { listPicker, pinButton } from '#blocks/picker'
import type { StaffInfo } from '#business/staff'
import { html, nothing } from '#kit'
import { type Answer, getLoginStaffId, initWindowReady, t, UrlParam } from '#runtime'

/** Also finds people by their number. */
const nameOf = ({ nickname, loginName }: StaffInfo) =>
  `${nickname ?? ''}${loginName ? `(${loginName})` : ''}`.trim()

const withoutSelf = ({ data }: Answer<Record<string, StaffInfo[]>>) => {
  // Both sides are compared as text, so that 12 and "12" count as the same person.
  const self = String(getLoginStaffId())
  const groups = Object.entries(data ?? {}).map(
    ([letter, staff]) => [letter, staff.filter(({ staffId }) => String(staffId) !== self)] as const,
  )
  // A letter whose only person was the signed-in one is dropped, so no empty group remains.
  return Object.fromEntries(groups.filter(([, staff]) => staff.length))
}

initWindowReady({
  plusReady() {
    const { comId = '', excludeSelf, pageSize = 300 } = UrlParam.texts()
    const { list } = listPicker<StaffInfo>({
      id: ({ staffId }) => staffId,
      content: ({ nickname, loginName }) =>
        html`<h2>${nickname}</h2>${loginName ? html`<p>${loginName}</p>` : nothing}`,
      actions: (staff) =>
        pinButton(staff, {
          url: '/company/staffInfo/ajax/updateTopState',
          data: { assistId: staff.staffId },
          // load is declared further down, which works because this runs only after a tap.
          onChange: () => load(true),
        }),
      text: nameOf,
      placeholder: t('getStaff.phSearchStaff'),
      // A nickname "Ann" with the login name "a1" is handed over as "Ann(a1)".
      answer: (staff) => ({ staffId: staff.staffId, cname: nameOf(staff) }),
    })
    const load = (isRefresh = false) =>
      list.load(
        '/company/staffInfo/ajax/listStaffInfo',
        { state: 1, pageSize, topState: 1, comId },
        { isRefresh, read: excludeSelf === '1' ? withoutSelf : undefined },
      )
    load()
  },
})
