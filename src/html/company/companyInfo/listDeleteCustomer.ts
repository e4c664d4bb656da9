// Customers that a company works with no more: they come back from here, or go for good.
import type { LetterList } from '#blocks/letterList'
import type { CompanyInfo } from '#business/companies'
import { customerItem, customerList, stateButton } from '#business/companies/customers'
import { html } from '#kit'
import { inBrackets, initWindowReady, t } from '#runtime'

initWindowReady({
  plusReady() {
    const list: LetterList<CompanyInfo> = customerList({
      row: (customer) =>
        customerItem(customer, { mark: html`<small>${inBrackets(customer.comId)}</small>` }),
      // Both buttons differ only in the state that they set: 1 brings the customer back, 3 deletes
      // it. `refresh` is declared below, which is fine as long as no row is drawn before `load` is
      // called.
      actions: (customer) => html`
        ${stateButton(customer, {
          state: 1,
          text: t('listCustomer.btnRestore'),
          question: t('listCustomer.msgRestore'),
          refresh,
        })}${stateButton(customer, {
          state: 3,
          text: t('common.btnDelete'),
          question: t('listCustomer.msgDelete'),
          refresh,
        })}`,
    })
    // Asks for state 2, the one that the list of customers sets when it stops one. After either
    // button the customer has another state, so the refreshed list should no longer hold it.
    const load = (isRefresh = false) =>
      list.load(
        '/company/companyInfo/ajax/listCustomer',
        { page: 1, pageSize: -1, isMobile: 1, state: 2 },
        { isRefresh },
      )
    const refresh = () => load(true)
    load()
  },
})
