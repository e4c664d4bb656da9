// The customer whose staff are invited.
import { customerList, customerRow } from '#business/companies/customers'
import { actionSheet, addToTitleBar, html, icon } from '#kit'
import { getLoginInfo, initWindowReady, openWindow, queryText, t } from '#runtime'

async function openMenu() {
  const address = await actionSheet(
    [
      { value: '/html/company/companyInfo/addCustomer.html', text: t('listCustomer.menuAdd') },
      {
        value: '/html/company/companyInfo/addCoopCustomer.html',
        text: t('listCustomer.menuAddInner'),
      },
    ],
    { title: t('listCustomer.inviteTitle') },
  )
  if (address) openWindow(address)
}

initWindowReady({
  plusReady() {
    const { comId, staffId: stfid } = getLoginInfo()
    const list = customerList({
      row: (customer) =>
        customerRow(customer, {
          url: `/html/company/companyInfo/inviteCustomer.html?${queryText({ cusId: customer.comId, comId, stfid })}`,
        }),
    })
    const load = (isRefresh = false) =>
      list.load('/company/companyInfo/ajax/listCustomer', { page: 1, pageSize: -1 }, { isRefresh })
    window.addEventListener('reloadList', () => load(true))
    addToTitleBar(
      html`<button type="button" aria-label=${t('listCustomer.btnMenu')} @click=${openMenu}>${icon('ellipsis')}</button>`,
    )
    load()
  },
})
