// The distributors among the staff of all companies, and who has invited each.
import { FormSheet, pickerRow, textRow } from '#blocks/form'
import { ListScreen, updateState } from '#blocks/list'
import { listRow, text as textField } from '#blocks/recordScreen'
import type { PayShareUser, ShareStaff } from '#business/distributors'
import { alert, html, showProgress } from '#kit'
import {
  byId,
  initWindowReady,
  isCode,
  isMobile,
  type ListPage,
  load,
  rowsOf,
  save,
  t,
  turnTo,
} from '#runtime'

/**
 * Lists the staff who are distributors, with a button on each row to change who invited them and
 * an action that deletes their registrations. A deletion first looks the registrations up, since a
 * row knows only the person, and then sends their ids in one request. A change of inviter happens
 * in a sheet of its own. Both functions are handed the list and refresh it after success.
 */
const text = (key: string) => t(`payShareUser.${key}`)

initWindowReady({
  plusReady() {
    const lines = listRow<ShareStaff>(
      [
        textField('nickname', text('lblName')),
        textField('loginName', text('lblStaffMobile')),
        textField('superUserName', text('lblSuper')),
      ],
      'nickname',
    )
    const list: ListScreen<ShareStaff> = new ListScreen<ShareStaff>({
      url: '/company/staffInfo/ajax/listShareStaff',
      // The staffId tells the rows apart and is also what opening, deleting and changing the
      // inviter go by.
      key: ({ staffId }) => staffId,
      queryTitle: text('dlgQuery'),
      query: html`${pickerRow({
        kind: 'company',
        label: text('lblCompany'),
        key: 'comId',
        name: 'comName',
        sendsName: true,
      })}
      ${textRow({ name: 'mobileNo', label: text('lblMobileNo') })}
      ${textRow({ name: 'name', label: text('lblName') })}`,
      row: (staff) =>
        html`${lines(staff)}
          <div class="side">
            <button type="button" class="btn btn-small" @click=${() => changeSuperior(staff, list)}>
              ${text('btnSuper')}
            </button>
          </div>`,
      open: ({ staffId }) => `/html/company/staffInfo/showStaffInfo.html?staffId=${staffId}`,
      actions: (staff) => [
        {
          text: t('common.btnDelete'),
          danger: true,
          tap: (button) => remove(staff, button, list),
        },
      ],
    })
    byId('btnToList').onclick = () => turnTo('/html/sys/payShareUser/listPayShareUser.html')
  },
})

/**
 * The list knows people, and what is deleted are their registrations: a person can have several, and with another mobile
 * number than their own, so that only their key finds them all.
 */
async function remove(
  { staffId, nickname }: ShareStaff,
  button: HTMLElement,
  list: ListScreen<ShareStaff>,
): Promise<void> {
  // The filter below runs on this side, so the answer has to hold everybody's registrations. An
  // ordinary page could leave out some of this person's, and they would survive the deletion.
  const all = { page: 1, pageSize: -1 }
  const answer = await showProgress(
    load<ListPage<PayShareUser>>('/payment/payShareUser/loadPayShareUserList', all),
  )
  // Without an answer nothing is known, so it stops before the message that there is no
  // registration.
  if (!answer) return
  const own = rowsOf(answer.data).filter((each) => isCode(each.staffId, staffId))
  // An empty list of ids is never sent; the user is told that there is nothing to delete.
  if (!own.length) return alert(text('msgNoRegistration'))
  // One question and one request cover them all: registrations 4 and 9 go out as { id: [4, 9] }.
  const isDeleted = await updateState({
    url: '/payment/payShareUser/updateState',
    data: { id: own.map(({ id }) => id) },
    question: text('msgConfirmDelete'),
    title: t('common.dlgWarning'),
    about: nickname,
    button,
    afterRefusal: list.refresh,
  })
  if (isDeleted) list.refresh()
}

/**
 * Builds a new sheet on each call. The present inviter stands in an element made by hand, so that
 * it can be filled again without building the sheet anew.
 */
function changeSuperior(staff: ShareStaff, list: ListScreen<ShareStaff>): void {
  const { staffId, nickname } = staff
  const superior = document.createElement('output')
  // Reads the name from staff at each call instead of from a copy taken at the start.
  const showSuperior = () => {
    superior.textContent = staff.superUserName
  }
  const sheet: FormSheet = new FormSheet({
    about: [staffId],
    title: text('dlgSuper'),
    fields: html`<div class="row"><span>${text('lblStaff')}</span><output>${nickname}</output></div>
      <div class="row"><span>${text('lblNowSuper')}</span>${superior}</div>
      <div class="row">
        <label for="superStaffLoginName">${text('lblNewSuper')}</label>
        <input
          id="superStaffLoginName"
          name="superStaffLoginName"
          type="tel"
          maxlength="11"
          placeholder=${text('phSuper')}
          autocomplete="off"
        />
      </div>`,
    buttons: [{ text: t('common.btnOK'), tap: change }],
  })
  // The element is empty until now, so it is filled before the sheet is shown.
  showSuperior()
  sheet.open()

  // A declared function, so the sheet above can name it before this point. It reads the sheet's
  // values only when tapped.
  async function change(button: HTMLElement): Promise<void> {
    const saved = await save({
      url: '/company/staffInfo/updateInviterUser',
      type: 'get',
      button,
      // Gives undefined for a valid mobile number and the message otherwise. The value goes by the
      // input's name, so the two must be changed together.
      check: () => (isMobile(sheet.values.superStaffLoginName) ? undefined : text('msgSuper')),
      data: () => ({ staffId, ...sheet.values }),
    })
    // After a failure the sheet stays open for another try.
    if (!saved) return showSuperior()
    // The sheet closes and the list is refreshed only once the message is done with.
    await alert(text('msgChanged'))
    sheet.close()
    list.refresh()
  }
}
