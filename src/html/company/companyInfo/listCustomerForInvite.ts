// The customer whose staff are invited.
import { offerScreens } from '#blocks/list'
import { customerItem, customerList } from '#business/companies/customers'
import { getLoginInfo, initWindowReady, json2parameter, t } from '#runtime'

initWindowReady({
  plusReady() {
    // `staffId` is renamed because the invitation screen reads it from the address as `stfid`.
    const { comId, staffId: stfid } = getLoginInfo()
    const list = customerList({
      row: (customer) =>
        customerItem(customer, {
          url: `/html/company/companyInfo/inviteCustomer.html?${json2parameter({ cusId: customer.comId, comId, stfid })}`,
        }),
    })
    // Called without an argument for the first load, and with true when the rows must be fetched
    // again.
    const load = (isRefresh = false) =>
      list.load('/company/companyInfo/ajax/listCustomer', { page: 1, pageSize: -1 }, { isRefresh })
    // The arrow function keeps the event away from `load`, which would otherwise take it for
    // `isRefresh`.
    window.addEventListener('reloadList', () => load(true))
    offerScreens(t('listCustomer.inviteTitle'), [
      { value: '/html/company/companyInfo/addCustomer.html', text: t('listCustomer.menuAdd') },
      {
        value: '/html/company/companyInfo/addCoopCustomer.html',
        text: t('listCustomer.menuAddInner'),
      },
    ])
    load()
  },
})
