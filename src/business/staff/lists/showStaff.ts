// The lists of a company's staff: those who work there, and those who were stopped.
import { actionButtons, type RowAction, updateState } from '#blocks/list'
import { isCreator, type StaffInfo, staffForm, type Whose } from '#business/staff'
import { admit, isWaiting, stateCall, stateChange } from '#business/staff/membership'
import { html, nothing } from '#kit'
import { fact, inBrackets, t, UrlParam } from '#runtime'
import { nameWith, staffList } from './staffList'

/** What a swipe offers to do with a person. */
interface Change {
  text: string
  /** 1 active, 2 stopped, 3 deleted. */
  state: 1 | 2 | 3
  /**
   * Asked before the change is sent, together with the person's nickname.
   */
  question: string
}

interface StaffListOptions {
  whose: Whose
  /** Sent besides the company. */
  params?: Record<string, unknown>
  changes: Change[]
}

/**
 * Builds the list, then loads it. Swipe actions and the button that lets somebody in both end in
 * `reload`, after success as well as after a refusal, so that the rows show how things stand on
 * the server.
 */
export function showStaff({ whose, params, changes }: StaffListOptions): void {
  const { comId = '' } = UrlParam.texts()
  const isOwn = whose === 'own'
  // One's own staff are asked for without a company; a customer's need the `comId` of the address.
  const company = isOwn ? {} : { comId }

  const actionOf = (staff: StaffInfo, { text, state, question }: Change): RowAction => ({
    text,
    danger: state !== 1,
    async tap(button) {
      const { staffId, nickname } = staff
      const change = {
        url: stateCall,
        data: stateChange(staffId, state),
        question,
        about: nickname,
      }
      if (await updateState({ ...change, button, afterRefusal: reload })) reload()
    },
  })

  /** Whoever asked to join is let in at once. */
  const letIn = async (staff: StaffInfo, { currentTarget }: Event) => {
    const { staffId } = staff
    // `currentTarget` is taken from the event before the first await, because the browser clears
    // it once the event has been dispatched.
    const how = { button: currentTarget as HTMLElement, afterRefusal: reload }
    if (await admit(staffId, how, { businessId: staffId })) reload()
  }

  const list = staffList<StaffInfo>({
    row: (staff) =>
      html`<div class="list-item" url=${staffForm(whose, staff)}>
        <div class="grow">
          ${nameWith(staff.nickname, [staff.roleCname])}
          <p>${staff.loginName}${isOwn ? inBrackets(fact(t('listStaffInfo.txtStaffStatus'), staff.stateName)) : nothing}</p>
        </div>
        ${
          isWaiting(staff)
            ? html`<button type="button" class="btn btn-small btn-primary" @click=${(event: Event) => letIn(staff, event)}>
                ${t('listStaffInfo.btnAgree')}
              </button>`
            : nothing
        }
      </div>`,
    // A founder's row gets no actions, whatever `changes` holds.
    actions: (staff) =>
      isCreator(staff) ? nothing : actionButtons(changes.map((change) => actionOf(staff, change))),
  })

  const load = (isRefresh = false) =>
    list.load(
      '/company/staffInfo/ajax/loadStaffInfoListForManage',
      { page: 1, pageSize: -1, isMobile: 1, ...company, ...params },
      { isRefresh },
    )
  // Wrapped so that the listener's event isn't passed on as `isRefresh`. The handlers above may
  // name it before this line, since they run only after a tap.
  const reload = () => void load(true)
  window.addEventListener('reloadList', reload)
  load()
}
