// Everything that those who run the platform look after.
import type { Entry, EntryGroup } from '#blocks/menu'
import { icon, type TemplateResult } from '#kit'
import { t } from '#runtime'

/**
 * The key is looked up under `sysManage`, so `btnCompany` gives the text `sysManage.btnCompany`.
 * The result is a plain object, which lets an entry be spread and given more, as `btnClear` is
 * with its `when`.
 */
const entry = (key: string, drawn: TemplateResult, url: string): Entry => ({
  text: t(`sysManage.${key}`),
  icon: drawn,
  url,
})

/**
 * Both are judged by truthiness alone: 0, an empty string and a missing value deny, while 1
 * grants, and so does the text '0'. The higher right doesn't include the lower one:
 * `superStaffMax` without `superStaff` still leaves the groups empty.
 */
export interface PlatformRights {
  /** Without it there are only the titles of the groups. */
  superStaff?: unknown
  /** Only those of the highest level may clear what a company has. */
  superStaffMax?: unknown
}

/**
 * Builds the groups anew on each call, so that texts are looked up when the menu is asked for and
 * not when the module loads. It works in two steps: first the full list, with `when` on the one
 * entry that needs the higher right, then a pass that empties the groups for those without
 * `superStaff`.
 */
export const platformGroups = ({ superStaff, superStaffMax }: PlatformRights): EntryGroup[] => {
  // The order here is the order of the result. A new group needs just its title, tint and entries;
  // the pass at the end adds what all groups have in common.
  const groups: EntryGroup[] = [
    {
      title: t('sysManage.grpCompany'),
      tint: 'water',
      entries: [
        entry('btnCompany', icon('building'), '/html/sys/companyInfo/listCompanyInfo.html'),
        entry(
          'btnReceivers',
          icon('split'),
          '/html/sys/finDistributionCompanyRef/listFinDistributionCompanyRef.html',
        ),
        entry(
          'btnMerchantNo',
          icon('credit-card'),
          '/html/sys/comMerchantInfo/listComMerchantInfo.html',
        ),
        entry(
          'btnBookCustomer',
          icon('clipboard-list'),
          '/html/company/comBookCustomer/listComBookCustomerForSys.html',
        ),
        entry('btnDistributor', icon('hand-coins'), '/html/sys/payShareUser/listPayShareUser.html'),
      ],
    },
    {
      title: t('sysManage.grpOrder'),
      tint: 'plum',
      entries: [
        entry('btnFacOrder', icon('shopping-cart'), '/html/fac/order/listOrderInfoForSys.html'),
        entry(
          'btnOutOrder',
          icon('package'),
          '/html/company/contractOrderInfo/listContractOrderInfoForSys.html',
        ),
        entry(
          'btnContract',
          icon('signature'),
          '/html/company/contractInfo/listContractInfoForSys.html',
        ),
        entry(
          'btnCallback',
          icon('refresh-cw'),
          '/html/company/contractInfo/reNotifyContract.html',
        ),
        entry('btnTransfer', icon('arrow-left-right'), '/html/sys/contract/transferContract.html'),
      ],
    },
    {
      title: t('sysManage.grpFinance'),
      tint: 'amber',
      entries: [
        entry('btnMerchant', icon('store'), '/html/payment/listApplyment.html'),
        entry('btnOverdue', icon('alarm-clock'), '/html/fac/order/listOverduePayPlanForSys.html'),
        entry('btnPayment', icon('wallet'), '/html/sys/orderInfo/listOrderInfo.html'),
        entry(
          'btnPaidBills',
          icon('receipt-text'),
          '/html/sys/orderInfo/listPayedMonthlyOrderInfo.html',
        ),
        entry('btnUnfreeze', icon('lock-open'), '/html/sys/weixinPay/weixinPayUnFreeze.html'),
        entry('btnQueryOrder', icon('file-search'), '/html/sys/orderInfo/queryAndUpdateOrder.html'),
        entry('btnNotShared', icon('hourglass'), '/html/sys/orderInfo/listNotShareOrder.html'),
      ],
    },
    {
      title: t('sysManage.grpOta'),
      tint: 'leaf',
      entries: [
        entry('btnOtaOrder', icon('bed-double'), '/html/sys/ota/listOtaBookOrderInfo.html'),
        entry('btnOtaCustomer', icon('stamp'), '/html/sys/ota/listOtaCustomerRef.html?comId=-1'),
        entry('btnOtaPrice', icon('tags'), '/html/sys/ota/listOtaRoomPrice.html'),
      ],
    },
    {
      title: t('sysManage.grpSystem'),
      tint: 'clay',
      entries: [
        {
          ...entry('btnClear', icon('trash'), '/html/sys/clearWashingData.html'),
          when: Boolean(superStaffMax),
        },
        entry('btnMessage', icon('message-square'), '/html/sys/messageInfo/sendMessage.html'),
        entry('btnProject', icon('folder-kanban'), '/html/pm/index.html'),
      ],
    },
    {
      title: t('sysManage.grpReport'),
      tint: 'slate',
      entries: [
        entry('btnReport', icon('chart-column'), '/html/sys/report/index.html'),
        entry('btnWorkOrder', icon('scroll-text'), '/html/sys/workOrder/listWorkOrderInfo.html'),
        entry(
          'btnStockCheck',
          icon('clipboard-check'),
          '/html/sys/stgCheckOrderInfo/listStgCheckOrderInfo.html',
        ),
        entry('btnRepair', icon('wrench'), '/html/sys/workOrder/repaireGetWorkOrder.html'),
      ],
    },
  ]
  // The group is spread first, so the values below win over its own. With `superStaff` 1 and
  // `superStaffMax` 0, all entries come back, `btnClear` among them with `when` false. With
  // `superStaff` 0, six groups come back, each with an empty list.
  return groups.map((group) => ({
    ...group,
    stays: true,
    layout: 'thirds',
    entries: superStaff ? group.entries : [],
  }))
}
