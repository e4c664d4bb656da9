// A customer with what has been agreed with it, and the ways to everything that is kept of it.
import { drawMenu, type Entry } from '#blocks/menu'
import { amount, choice, type Field, lines, RecordView, text } from '#blocks/recordScreen'
import type { BesideCompany, LoadedCompany } from '#business/companies'
import { icon } from '#kit'
import { fireReloadList, isCode, managers, t } from '#runtime'
import { billedOrders, payTypes } from './choices'

type Customer = LoadedCompany & Pick<BesideCompany, 'staffCusRef'>

const fields = (): Field<Customer>[] => [
  text('comName', t('company.lblComName')),
  text('linkName', t('company.lblLinkName')),
  text('tel', t('company.lblTel'), { check: 'mobile' }),
  lines('address', t('company.lblAddress')),
  choice('cusRef.customerType', t('showCustomer.lblCustomerType'), payTypes()),
  amount('cusRef.contractAmount', t('showCustomer.lblAgreedAmount')),
  amount('cusRef.balanceAmount', t('showCustomer.lblBalanceAmount')),
  amount('cusRef.minBillAmount', t('showCustomer.lblMinBillAmount')),
  choice('cusRef.billWorkOrderType', t('showCustomer.lblBillWorkOrderType'), billedOrders()),
  amount('cusRef.monthAmount', t('showCustomer.lblMonthAmount')),
]

/** How the company sorts its customers, and who looks after them. */
const internalFields = (): Field<Customer>[] => [
  text('cusRef.businessUnitName', t('addCustomer.lblBusinessUnit')),
  text('cusRef.groupName', t('showCustomer.lblGroup')),
  ...fields(),
  text('staffCusRef.staffName', t('showCustomer.lblStaffName')),
]

/** What whoever looks after a customer may see, too. */
const openEntries = ({ comId }: Customer) => ({
  orders: {
    text: t('showCustomer.btnWorkOrder'),
    icon: icon('washing-machine'),
    url: `/html/washing/workOrderInfo/listCustomerWorkOrderInfo.html?cusComId=${comId}`,
  },
  report: {
    text: t('showCustomer.btnCustomerReport'),
    icon: icon('chart-column'),
    url: `/html/report/report/customerReport.html?cusComId=${comId}`,
  },
  contracts: {
    text: t('showCustomer.btnListContract'),
    icon: icon('signature'),
    url: `/html/company/contractInfo/listContractInfo.html?comId=${comId}`,
  },
})

function allEntries(customer: Customer): Entry[] {
  const { comId, cusRef } = customer
  const { orders, report, contracts } = openEntries(customer)
  return [
    {
      text: t('showCustomer.btnEditCustomer'),
      icon: icon('building-complex'),
      url: `/html/company/companyInfo/editCustomer.html?comId=${comId}`,
      roles: managers,
    },
    {
      text: t('showCustomer.btnListProduct'),
      icon: icon('layers'),
      url: `/html/washing/productInfo/listProductInfo.html?cusComId=${comId}`,
      roles: [...managers, 'ROLE_ORDERPICKER'],
    },
    {
      text: t('showCustomer.btnListDeptInfo'),
      icon: icon('network'),
      url: `/html/company/deptInfo/listDeptInfo.html?comId=${comId}`,
      roles: managers,
    },
    orders,
    report,
    {
      text: t('showCustomer.btnProductPrice'),
      icon: icon('banknote'),
      url: `/html/report/report/productPriceReport.html?cusComId=${comId}`,
      roles: managers,
    },
    {
      text: t('showCustomer.btnListStaffInfo'),
      icon: icon('users'),
      url: `/html/company/staffInfo/listStaffInfo_customer.html?comId=${comId}`,
      roles: managers,
    },
    {
      text: t('showCustomer.btnDepreciation'),
      icon: icon('percent'),
      url: `/html/order/depreciationCharge/depreciationChargeList.html?comId=${comId}`,
      roles: managers,
    },
    {
      text: t('showCustomer.btnMonthlyBill'),
      icon: icon('calendar-days'),
      url: `/html/washing/customerOrderInfo/listCustomerMonthlyBill.html?comId=${comId}`,
      roles: managers,
    },
    { ...contracts, roles: managers },
    {
      text: t('showCustomer.btnRecharge'),
      icon: icon('wallet'),
      url: `/html/company/finCustomerRechargeRecord/listFinCustomerRechargeRecord.html?comId=${comId}`,
      roles: managers,
    },
    {
      text: t('showCustomer.btnOta'),
      icon: icon('calendar-check'),
      url: `/html/ota/otaBookOrderInfo/listOtaBookOrderInfo.html?cusComId=${comId}`,
      roles: managers,
      when: !isCode(cusRef?.otaFlag, 0),
    },
    {
      text: t('showCustomer.btnRooms'),
      icon: icon('bed-double'),
      url: `/html/company/comCusRoomInfo/listComCusRoomInfo.html?cusComId=${comId}`,
      roles: managers,
    },
    {
      text: t('showCustomer.btnRoomSale'),
      icon: icon('clipboard-check'),
      url: `/html/company/comCusRoomSaleRecord/listComCusRoomSaleRecord.html?cusComId=${comId}`,
      roles: managers,
    },
  ]
}

/** The whole screen: for the company's office, or for the salesperson who looks after the customer. */
export function showCustomer(whom: 'office' | 'sales'): void {
  const isSales = whom === 'sales'
  const menu = document.createElement('div')
  new RecordView<Customer>({
    fields: isSales ? fields() : internalFields(),
    load: '/company/companyInfo/ajax/loadCompanyInfo',
    take: ({ data, staffCusRef }) => ({ ...data, staffCusRef }),
    below(customer) {
      const entries = isSales ? Object.values(openEntries(customer)) : allEntries(customer)
      drawMenu(menu, [{ layout: isSales ? 'thirds' : 'tiles', entries }])
      return menu
    },
  })
  // A change made from here also concerns the list behind.
  window.addEventListener('reloadList', fireReloadList)
}
