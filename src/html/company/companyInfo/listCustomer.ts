// A company's customers, in the groups that it sorts them into.

import { choiceRow, chosenRow, pickerRow, put, textRow } from '#blocks/form'
import type { LetterList } from '#blocks/letterList'
import { HeldQuery } from '#blocks/list'
import type { CompanyInfo } from '#business/companies'
import {
  customerItem,
  customerList,
  GroupedCustomers,
  isOwnCustomer,
  loadBusinessUnits,
  pinCustomer,
  stateButton,
} from '#business/companies/customers'
import { actionSheet, addToTitleBar, alert, html, icon, nothing, pickFromList, render } from '#kit'
import {
  byId,
  inBrackets,
  initWindowReady,
  isWasher,
  openWindow,
  save,
  t,
  UrlParam,
} from '#runtime'

initWindowReady({ plusReady })

/**
 * Three parts work together here: `held` keeps what is asked for, `customers` loads with it, and
 * `list` draws the rows. They refer to each other before all of them are declared, which works
 * only because those references sit in functions that run later.
 */
function plusReady() {
  const isWashing = isWasher()
  const { businessUnitId = '' } = UrlParam.texts()
  // Makers have little to see of a customer that they can't change.
  const detail = isWashing
    ? '/html/company/companyInfo/showCustomer.html'
    : '/html/company/companyInfo/editCustomer.html'

  // The number stands behind every customer; the red note is added just for those that
  // `isOwnCustomer` turns down.
  const mark = (customer: CompanyInfo) =>
    html`<small>${inBrackets(customer.comId)}</small>${
      isOwnCustomer(customer)
        ? nothing
        : html`<small class="bad">${t('getCustomer.txtSubCustomer')}</small>`
    }`
  const list: LetterList<CompanyInfo> = customerList({
    row: (customer) =>
      customerItem(customer, {
        mark: mark(customer),
        url: `${detail}?comId=${customer.comId}`,
      }),
    // `customers` is declared further down, so this may run only once that constructor has
    // returned. Customers that aren't the company's own get the pin but no button to stop them.
    actions: (customer) => html`
      ${
        isOwnCustomer(customer)
          ? stateButton(customer, {
              state: 2,
              text: t('listCustomer.btnStop'),
              question: t('listCustomer.msgStop'),
              refresh: customers.refresh,
            })
          : nothing
      }${pinCustomer(customer, () => customers.refresh())}`,
  })

  async function chooseUnit() {
    const units = await loadBusinessUnits()
    // A string in place of the list is a message about why there are no units, so it is shown and
    // the query stays as it was.
    if (typeof units === 'string') return alert(units)
    const unit = await pickFromList(units, { title: t('listCustomer.lblBusinessUnit') })
    // Closing the picker without a choice leaves the unit chosen before in place.
    if (!unit) return
    // Key and name are put in together, or the row would show one unit while the query asks for
    // another.
    put('businessUnitId', String(unit.value))
    put('businessUnitName', unit.text)
  }

  const options = {
    queryTitle: t('listCustomer.dlgQuery'),
    query: html`${textRow({ name: 'comName', label: t('common.lblCusComName') })}
      ${choiceRow({
        name: 'corpState',
        label: t('listCustomer.lblCorpState'),
        all: t('listCustomer.optAll'),
        choices: [
          { value: 1, text: t('listCustomer.optSupplied') },
          { value: 2, text: t('listCustomer.optSigned') },
          { value: 3, text: t('listCustomer.optNotSigned') },
          { value: 4, text: t('listCustomer.optEnded') },
        ],
      })}
      ${chosenRow({
        label: t('listCustomer.lblBusinessUnit'),
        key: 'businessUnitId',
        name: 'businessUnitName',
        open: chooseUnit,
      })}
      ${pickerRow({
        kind: 'staff',
        label: t('listCustomer.lblStaff'),
        key: 'refStaffId',
        name: 'refStaffName',
      })}`,
    presets: { businessUnitId },
  }
  // The heading is redrawn before the query is sent, so that it tells what is being asked while
  // the answer is still on its way.
  const held = new HeldQuery(options, () => {
    tellAsked()
    return customers.query()
  })
  const btnAsked = byId('btnAsked')
  btnAsked.onclick = held.open
  // Draws the current query into the button that opens it; it has to be called again whenever the
  // query or the name of a unit changes.
  const tellAsked = () => render(held.heading(), btnAsked)

  /** The address names a unit by its key. */
  async function nameUnit() {
    const units = await loadBusinessUnits()
    if (typeof units === 'string') return alert(units)
    // Compared as text, because the address gives '12' where a unit's value may be the number 12.
    // An unknown key leaves the name undefined.
    const businessUnitName = units.find(({ value }) => String(value) === businessUnitId)?.text
    if (held.learn([{ businessUnitId, businessUnitName }])) tellAsked()
  }

  const customers = new GroupedCustomers({
    list,
    bar: byId('tabs'),
    // Read afresh for each load, so a changed query counts at once. The fixed values come after
    // the spread and win over held ones of the same name.
    params: () => ({ ...held.sent(), isMobile: 1, page: 1, pageSize: -1 }),
  })
  tellAsked()
  // Not awaited: the screen is usable while the units load, and the heading gets the name
  // afterwards.
  if (businessUnitId) nameUnit()
  // Customers are changed, and their groups, on screens that are opened from here.
  window.addEventListener('reloadList', customers.reload)

  // `currentTarget` is taken out of the event in the parameter list, because the browser clears it
  // once the event has been dispatched, and the menu is awaited before the button is needed.
  async function openMenu({ currentTarget }: Event) {
    const choice = await actionSheet(
      [
        { value: 'add', text: t('listCustomer.menuAdd') },
        ...(isWashing ? [] : [{ value: 'coop', text: t('listCustomer.menuAddInner') }]),
        { value: 'allow', text: t('listCustomer.menuAllow') },
        { value: 'groups', text: t('listCustomer.menuGroups') },
      ],
      { title: t('listCustomer.pageTitle') },
    )
    if (choice === 'add') openWindow('/html/company/companyInfo/addCustomer.html')
    if (choice === 'coop') openWindow('/html/company/companyInfo/addCoopCustomer.html')
    if (choice === 'groups') openWindow('/html/company/comCustomerGroup/listComCustomerGroup.html')
    // Three of the choices just open a screen. Only 'allow' goes on to save, and a menu closed
    // without a choice stops here too.
    if (choice !== 'allow') return
    const allowed = await save({
      url: '/company/companyInfo/saveAllShowInventory',
      type: 'get',
      button: currentTarget as HTMLElement,
      question: t('listCustomer.msgAllow'),
      data: { showInventory: 1 },
      tellRefusal: (message) => alert(t('common.msgSaveFailed') + message),
    })
    // Success is told only for a truthy result; a refusal has its own message above.
    if (allowed) await alert(t('common.msgSaveSuccess'))
  }
  addToTitleBar(
    html`<button type="button" id="btnMenu" aria-label=${t('listCustomer.btnMenu')} @click=${openMenu}>${icon('ellipsis')}</button>`,
  )
}
