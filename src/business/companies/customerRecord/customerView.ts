// A customer with what has been agreed with it, and the ways to everything that is kept of it.
import { drawMenu } from '#blocks/menu'
import {
  amount,
  choice,
  type Field,
  lines,
  RecordView,
  text,
  type Values,
} from '#blocks/recordScreen'
import type { BesideCompany, LoadedCompany } from '#business/companies'
import { t } from '#runtime'
import { billedOrders, payTypes } from './choices'
import { officeEntries, salesEntries } from './customerMenu'

type Customer = LoadedCompany & Pick<BesideCompany, 'staffCusRef'>

/** What the customer has used up is told, too, though the server leaves out what is 0. */
const told = (terms?: object) =>
  terms && { contractAmount: 0, balanceAmount: 0, minBillAmount: 0, monthAmount: 0, ...terms }

/** Where nothing has been agreed on, there is nothing to tell. */
const agreed = { always: true, when: (values: Values<Customer>) => !!values['cusRef.refId'] }

const fields = (): Field<Customer>[] => [
  text('comName', t('company.lblComName')),
  text('linkName', t('company.lblLinkName')),
  text('tel', t('company.lblTel'), { check: 'mobile' }),
  lines('address', t('addCustomer.lblAddress')),
  choice('cusRef.customerType', t('showCustomer.lblCustomerType'), payTypes(), agreed),
  amount('cusRef.contractAmount', t('showCustomer.lblAgreedAmount')),
  amount('cusRef.balanceAmount', t('showCustomer.lblBalanceAmount')),
  amount('cusRef.minBillAmount', t('showCustomer.lblMinBillAmount')),
  choice(
    'cusRef.billWorkOrderType',
    t('showCustomer.lblBillWorkOrderType'),
    billedOrders(),
    agreed,
  ),
  amount('cusRef.monthAmount', t('showCustomer.lblMonthAmount')),
]

/** How the company sorts its customers, and who looks after them. */
const internalFields = (): Field<Customer>[] => [
  text('cusRef.businessUnitName', t('addCustomer.lblBusinessUnit')),
  text('cusRef.groupName', t('showCustomer.lblGroup')),
  ...fields(),
  text('staffCusRef.staffName', t('showCustomer.lblStaffName')),
]

/** The whole screen: for the company's office, or for the salesperson who looks after the customer. */
export function showCustomer(whom: 'office' | 'sales'): void {
  const isSales = whom === 'sales'
  const menu = document.createElement('div')
  new RecordView<Customer>({
    fields: isSales ? fields() : internalFields(),
    load: '/company/companyInfo/ajax/loadCompanyInfo',
    take: ({ data, staffCusRef }) => ({ ...data, cusRef: told(data.cusRef), staffCusRef }),
    below(customer) {
      const entries = isSales ? salesEntries(customer) : officeEntries(customer)
      drawMenu(menu, [{ layout: isSales ? 'thirds' : 'tiles', entries }])
      return menu
    },
  })
}
