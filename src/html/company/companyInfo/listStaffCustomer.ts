// The customers whom somebody looks after: the user, or with `staffId` in the address a colleague, who can be given
// further ones there.
import { keptTabs } from '#blocks/list'
import type { StaffCustomer } from '#business/companies'
import { customerItem, customerList } from '#business/companies/customers'
import { actionSheet, alert, html, setTitle, toast } from '#kit'
import {
  type Answer,
  byId,
  type ErpDialog,
  getNotBindCustomer,
  initWindowReady,
  isCode,
  openWindow,
  save,
  t,
  turnTo,
  UrlParam,
} from '#runtime'

const TEAM = '/html/member/listMyTeam.html'
const calls = '/company/companyInfo/ajax/'
/** The older address has a call of its own. */
const listCall = location.pathname.includes('listMyCustomer')
  ? 'loadMyCustomerList'
  : 'loadStaffCustomerList'

/** The place of a tab is the code of what its customers are looked after for. */
const sales = 1

initWindowReady({ plusReady })

/**
 * Each tab's answer is kept in `answers`, so going back to a tab needs no request. Whatever
 * changes the customers has to empty that map first, or the other tab would go on showing old
 * rows. With `staffId` in the address the screen also lets customers be added and removed.
 */
function plusReady() {
  const { staffId = '' } = UrlParam.texts()
  const bar = byId('tabs')
  // Keyed by the place of the tab, which is also the `staffCusRefType` that was asked for.
  const answers = new Map<number, Record<string, StaffCustomer[]>>()
  let tab = 0
  /** Until the server has told, nobody knows. */
  let isDistributor: boolean | undefined

  const typeOf = ({ staffCusRefType }: StaffCustomer) =>
    isCode(staffCusRefType, sales)
      ? t('listStaffCustomer.txtCusRefTypeBusiness')
      : t('listStaffCustomer.txtCusRefTypeWork')

  // Without `staffId` the rows get no actions at all, so users can't remove customers from their
  // own list here.
  const list = customerList<StaffCustomer>({
    row: (customer) =>
      customerItem(customer, {
        url: `/html/company/companyInfo/showCustomerForBusiness.html?comId=${customer.comId}`,
        note: t('listStaffCustomer.lblCusRefType') + typeOf(customer),
      }),
    actions: staffId
      ? (customer) =>
          html`<button type="button" class="danger" @click=${({ currentTarget }: Event) => remove(customer, currentTarget as HTMLElement)}>
            ${t('common.btnDelete')}
          </button>`
      : undefined,
  })

  function load(isRefresh = false) {
    // The tab is noted before the request: if the user changes tabs while it runs, the answer is
    // still kept under the tab that it belongs to.
    const staffCusRefType = tab
    const read = (answer: Answer<Record<string, StaffCustomer[]>>) => {
      answers.set(staffCusRefType, answer.data)
      tell(answer)
      return answer.data
    }
    const params = { page: 1, pageSize: -1, isMobile: 1, staffId, staffCusRefType }
    return list.load(calls + listCall, params, { isRefresh, read })
  }

  function tell({ staffInfo, payShareUser }: Answer) {
    if (staffInfo?.nickname) setTitle(staffInfo.nickname + t('listStaffCustomer.pageTitle'))
    // One truthy value is enough: `{ a: null, b: 3 }` gives true, while an empty or absent object
    // gives false. Either way the answer is no longer undefined.
    isDistributor = Object.values(payShareUser ?? {}).some(Boolean)
  }

  /** The other tab loads again when it is looked at. */
  function refresh() {
    // Emptied before loading, so that both tabs lose their rows and not just the one in view.
    answers.clear()
    return load(true)
  }

  async function remove({ comId }: StaffCustomer, button: HTMLElement) {
    const isRemoved = await save({
      url: `${calls}removeStaffCustomer`,
      type: 'get',
      data: { cusComId: comId, staffId },
      button,
      afterRefusal: refresh,
    })
    if (!isRemoved) return
    // Awaited first, so the message appears when the row has already gone from the list.
    await refresh()
    await alert(t('common.msgDeleteSuccess'))
  }

  // The dialog stays open after a refusal, with its choices loaded again, and is closed only once
  // the customers are saved.
  async function add(dialog: ErpDialog, chosen: { comId: string }[]) {
    const saved = await save({
      url: `${calls}saveStaffCustomer`,
      type: 'get',
      button: dialog.modal.querySelector<HTMLElement>('footer .btn')!,
      data: { staffId, cusIds: chosen.map(({ comId }) => comId) },
      // Colleagues may look after some of them by now.
      afterRefusal() {
        dialog.reload()
        refresh()
      },
    })
    if (!saved) return
    dialog.closeDlg()
    toast(t('common.msgSaveSuccess'), 'success')
    // Must come before the click below: the tab's handler would otherwise find the kept answer and
    // show it without the new customers.
    answers.clear()
    // Nobody sold to them before: that is where they stand now.
    bar.querySelectorAll<HTMLElement>('.tab')[sales]!.click()
  }

  // Shows the kept answer if there is one, and loads if there is none yet.
  keptTabs(bar, (_, place) => {
    tab = place
    const known = answers.get(tab)
    if (known) list.show(known)
    else load()
  })
  window.addEventListener('reloadList', refresh)
  byId('btnAdd').hidden = !staffId
  // The callback is a `function` and not an arrow, because `this` is the dialog that `add` reloads
  // or closes.
  byId('btnAdd').onclick = () =>
    getNotBindCustomer({ isMultiple: true }, function (chosen) {
      add(this, chosen)
    })
  byId('btnMenu').onclick = async () => {
    const choices = [{ value: TEAM, text: t('listStaffCustomer.menuTeam') }]
    // Three cases, not two: while `isDistributor` is still undefined, neither entry is offered,
    // and the menu has just the team.
    if (isDistributor) {
      choices.push({
        value: '/html/company/comBookCustomer/listComBookCustomer.html',
        text: t('listStaffCustomer.menuBookCustomer'),
      })
    } else if (isDistributor === false) {
      choices.push({
        value: '/html/payment/payShareUser/addPayShareUser.html',
        text: t('ucenter.btnAddPayShareUser'),
      })
    }
    const screen = await actionSheet(choices, { title: t('listStaffCustomer.btnMenu') })
    if (screen === TEAM) turnTo(TEAM)
    else if (screen) openWindow(screen)
  }
  // If the handler has already moved `tab` off 0, it has started a load itself; a second one here
  // would be a duplicate.
  if (!tab) load()
}
