// The ways to everything that is kept of a customer.
import type { Entry } from '#blocks/menu'
import type { LoadedCompany } from '#business/companies'
import { icon } from '#kit'
import { isCode, json2parameter, managers, t } from '#runtime'

/** With its name, which a list without rows can't know. */
const asCustomer = ({ comId, comName }: Pick<LoadedCompany, 'comId' | 'comName'>) =>
  json2parameter({ cusComId: comId, cusComName: comName })

/**
 * The entries that both menus share. They carry no roles, so that each menu can decide on its own.
 * `salesEntries` takes all of them in the order written here, so an entry added here shows up
 * there at once, but in the office's menu only when it is placed in that list by name.
 */
const openEntries = ({ comId, comName }: LoadedCompany) => ({
  orders: {
    text: t('showCustomer.btnWorkOrder'),
    icon: icon('washing-machine'),
    url: `/html/washing/workOrderInfo/listCustomerWorkOrderInfo.html?${asCustomer({ comId, comName })}`,
  },
  report: {
    text: t('showCustomer.btnCustomerReport'),
    icon: icon('chart-column'),
    url: `/html/report/report/customerReport.html?cusComId=${comId}`,
  },
  contracts: {
    text: t('showCustomer.btnListContract'),
    icon: icon('signature'),
    url: `/html/company/contractInfo/listContractInfo.html?${json2parameter({ comId, comName })}`,
  },
})

/** What the company's office sees, each as far as their roles go. */
export function officeEntries(customer: LoadedCompany): Entry[] {
  // `cusRef` is missing where nothing has been agreed, so it is read with `?.` below.
  const { comId, cusRef } = customer
  // Taken apart, because the office has them at separate places among its own entries. `orders`
  // and `report` go in as they are, without roles, while `contracts` is copied with the managers'
  // roles added.
  const { orders, report, contracts } = openEntries(customer)
  // The pages differ in the name under which they take the customer: for id 12 the form gets
  // `comId=12`, but the products get `cusComId=12`. Keep the name that each address has when
  // copying an entry. The entry for hotel bookings also depends on the agreed terms: its `when` is
  // false if `otaFlag` in `cusRef` is 0, whatever the company's own field of that name says. It is
  // worked out once, as the list is made, so another customer needs a new list.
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
      url: `/html/ota/otaBookOrderInfo/listOtaBookOrderInfo.html?${asCustomer(customer)}`,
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

/** What whoever looks after the customer sees of it. */
export const salesEntries = (customer: LoadedCompany): Entry[] =>
  Object.values(openEntries(customer))
