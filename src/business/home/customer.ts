// The home menus of customers and makers of linen, and of people who belong to no company.

import type { Entry, EntryGroup } from '#blocks/menu'
import { icon } from '#kit'
import {
  type Answer,
  hasRole,
  homeScreen,
  isApp,
  isCode,
  isMaker,
  isWeiXin,
  type LoginInfo,
  managers,
  t,
} from '#runtime'
import { bindWechat, checkVersion, companyIn, figure, type HomeOptions, type Income } from './home'

/**
 * The part of an answer that both menus here use, and all that `ownGroup` needs to know.
 */
interface ShareInfo {
  /** Has an account at the payment channel, and so receives commission. */
  isDistributor: boolean
}

/**
 * The flags are plain booleans made from the server's codes, while the counts are passed on as
 * they came and end up as badges.
 */
interface CustomerInfo extends ShareInfo {
  hasInventory: boolean
  isOnOta: boolean
  sellsRooms: boolean
  /**
   * Left undefined where the server tells nothing, which `figure` shows as a dash and not as 0.
   */
  income?: Income
  notPayCount?: number
  unMonthlyBillOrderCount?: number
  contractOrderCount?: number
  contractCount?: number
}

/**
 * Puts in only what the answer really names: `{ comInfo: { comId: 7 } }` becomes `{ comId: 7 }`,
 * without a key for roles or for the company's name. Empty values are left out too, so this can't
 * clear anything in the login record; that is done where the home menu handles a refusal.
 */
const newRecord = ({ roles, comInfo }: Answer): LoginInfo => ({
  ...(roles && { roles }),
  ...companyIn(comInfo),
})

/** Makers work with the app's readers, so theirs has to be up to date. */
const start = () => {
  // The promise isn't returned, so the first load, which waits for whatever `start` gives back,
  // doesn't wait for the check.
  if (isMaker()) checkVersion()
}

/**
 * Builds the whole list at every draw, including entries that this user won't see: `types`,
 * `roles` and `when` go along with each entry and are judged when the menu is drawn. Flags from
 * `info` are compared with `true`, since they are undefined before the first answer. The two
 * contract entries share text and icon, but lead companies of type 03 and 02 to different screens.
 * `ownGroup` and `footer` are constants declared further down, which works because nobody calls
 * this while the module loads.
 */
const customerGroups = (record: LoginInfo, info: Partial<CustomerInfo>): EntryGroup[] => [
  {
    entries: [
      {
        text: t('ucenterCus.btnRoomSale'),
        icon: icon('bed-double'),
        url: '/html/company/comCusRoomSaleRecord/addComCusRoomSaleRecord.html',
        types: ['02'],
        // Also for staff without any role, who are users everywhere but in menus.
        when: info.sellsRooms === true && hasRole(record.roles, [...managers, 'ROLE_USER']),
        daily: true,
      },
      {
        text: t('ucenterCus.btnWorkOrder'),
        icon: icon('washing-machine'),
        url: '/html/washing/customerOrderInfo/listCustomerOrderInfo.html',
        types: ['02'],
        roles: [...managers, 'ROLE_WAREHOUSING', 'ROLE_USER'],
        badge: info.notPayCount,
        daily: true,
      },
      {
        text: t('ucenterCus.btnMonthlyBill'),
        icon: icon('calendar-days'),
        url: '/html/washing/customerOrderInfo/listCustomerMonthlyBill.html',
        types: ['02'],
        roles: managers,
        badge: info.unMonthlyBillOrderCount,
      },
      {
        text: t('ucenterCus.btnReport'),
        icon: icon('chart-column'),
        url: '/html/report/customerReport/companyReport.html',
        types: ['02'],
        roles: managers,
      },
      {
        text: t('ucenterCus.btnReportBills'),
        icon: icon('file-spreadsheet'),
        url: '/html/report/report/showReportCustomerList_customer.html',
        types: ['02'],
        roles: managers,
      },
      {
        text: t('ucenterCus.btnDept'),
        icon: icon('network'),
        url: '/html/company/deptInfo/listDeptInfo.html',
        types: ['02'],
        roles: [...managers, 'ROLE_DEPT_MANAGER'],
      },
      {
        text: t('ucenterCus.btnStaff'),
        icon: icon('users'),
        url: '/html/company/staffInfo/listStaffInfo_customer.html',
        types: ['02', '03'],
        roles: managers,
      },
      {
        text: t('ucenterCus.btnCustomer'),
        icon: icon('hotel'),
        url: '/html/company/companyInfo/listCustomer.html',
        types: ['03'],
        roles: managers,
      },
      {
        text: t('ucenterCus.btnContractOrder'),
        icon: icon('package-check'),
        url: '/html/company/contractOrderInfo/listContractOrderInfo_customer.html',
        types: ['02'],
        roles: [...managers, 'ROLE_RECEIVING'],
        badge: info.contractOrderCount,
        daily: true,
      },
      {
        text: t('ucenterCus.btnProduct'),
        icon: icon('layers'),
        url: '/html/washing/companyProductInfo/listProductInfo_customer.html',
        types: ['03'],
        roles: managers,
      },
      {
        text: t('ucenterCus.btnStorage'),
        icon: icon('warehouse'),
        url: record.comType === '03' ? '/html/storage/index_fac.html' : '/html/storage/index.html',
        types: ['02', '03'],
        roles: [...managers, 'ROLE_WAREHOUSING'],
        daily: true,
      },
      {
        text: t('ucenterCus.btnInventory'),
        icon: icon('boxes'),
        url: '/html/storage/storageProductInventory_customer.html',
        roles: managers,
        when: info.hasInventory === true,
      },
      {
        text: t('ucenterCus.btnTimeoutChip'),
        icon: icon('clock-exclamation-point'),
        url: '/html/report/report/chips/showTimeoutChip_customer.html',
        types: ['02'],
        roles: ['ROLE_MANAGER'],
      },
      {
        text: t('ucenterCus.btnFacOrder'),
        icon: icon('shopping-cart'),
        url: '/html/fac/order/listOrderInfo.html',
        types: ['03'],
        roles: managers,
        daily: true,
      },
      {
        text: t('ucenterCus.btnRentOrder'),
        icon: icon('repeat'),
        url: '/html/fac/order/listRentOrderInfo_fac.html',
        types: ['03'],
        roles: managers,
        daily: true,
      },
      {
        text: t('ucenterCus.btnContract'),
        icon: icon('signature'),
        url: '/html/company/contractInfo/listFacContractInfo.html',
        types: ['03'],
        roles: managers,
      },
      {
        text: t('ucenterCus.btnContract'),
        icon: icon('signature'),
        url: '/html/company/contractInfo/listCustomerContractInfo.html',
        types: ['02'],
        roles: managers,
        badge: info.contractCount,
      },
      {
        text: t('ucenterCus.btnBalance'),
        icon: icon('wallet'),
        url: '/html/pay/cusBalance.html',
        types: ['02'],
        roles: managers,
      },
      {
        text: t('ucenterCus.btnOtaOrder'),
        icon: icon('calendar-check'),
        url: '/html/ota/otaBookOrderInfo/listOtaBookOrderInfo_customer.html',
        types: ['02'],
        roles: managers,
        when: info.isOnOta === true,
      },
    ],
  },
  ownGroup(record, info, {
    text: t('ucenterCus.btnComplaint'),
    icon: icon('message-square-exclamation-point'),
    url: '/html/company/comComplaintInfo/listComComplaintInfo_customer.html',
    when: Boolean(record.comName),
  }),
  footer(record.comType === '03'),
]

/** What people have whether they belong to a company or not. */
const ownGroup = (
  record: LoginInfo,
  { isDistributor = false }: Partial<ShareInfo>,
  ...more: Entry[]
): EntryGroup => ({
  tint: 'plum',
  entries: [
    {
      text: t('ucenter.btnAddPayShareUser'),
      icon: icon('badge-percent'),
      url: '/html/payment/payShareUser/addPayShareUser.html',
      when: !isDistributor,
    },
    {
      text: t('ucenterCus.btnMyCustomer'),
      icon: icon('hotel'),
      url: '/html/company/companyInfo/listStaffCustomer.html',
      daily: true,
    },
    {
      text: t('ucenter.btnDistributionBenifit'),
      icon: icon('hand-coins'),
      url: '/html/fin/finDistributionShareInfo/listMyFinDistributionShareInfo.html',
      daily: true,
    },
    ...more,
    {
      text: t('ucenterCus.btnBindMobile'),
      icon: icon('smartphone'),
      url: '/html/company/staffInfo/bindLoginName.html?fromHome=1',
      when: !record.loginName,
    },
    {
      text: t('ucenterCus.btnBindWechat'),
      icon: icon('message-circle'),
      // Wrapped in a function of its own so that nothing the menu may pass to `tap` lands in the
      // parameters of `bindWechat`, whose defaults bring the user back to this very menu.
      tap: () => bindWechat(),
      // Who has no company is brought in by WeChat: there it is offered everywhere.
      when: !record.openId && (isWeiXin() || !record.comId),
    },
    {
      text: t('ucenterCus.btnInviteStaff'),
      icon: icon('user-round-plus'),
      url: '/html/company/staffInfo/invite.html',
      types: ['02', '03'],
      roles: ['ROLE_USER'],
    },
    {
      text: t('ucenterCus.btnInviteShare'),
      icon: icon('share-2'),
      url: `/html/company/companyInfo/inviteCompany.html?comId=${record.comId ?? ''}&stfid=${record.staffId ?? ''}`,
      daily: true,
    },
    {
      text: t('ucenterCus.btnSetting'),
      icon: icon('settings'),
      url: '/html/member/setting.html',
      when: !isWeiXin(),
    },
  ],
})

/**
 * `usesApp` bears on the download entry alone. The customers' menu sets it for type 03 only, the
 * menu without a company always.
 */
const footer = (usesApp: boolean): EntryGroup => ({
  layout: 'list',
  tint: 'slate',
  entries: [
    {
      text: t('ucenterCus.lblHelp'),
      icon: icon('circle-question-mark'),
      url: '/html/cms/articleInfo/listArticleInfo.html',
    },
    {
      text: t('ucenterCus.lblPrivacy'),
      icon: icon('shield'),
      url: '/html/policy.html',
    },
    {
      text: t('ucenterCus.btnDownload'),
      icon: icon('download'),
      url: '/html/sys/appVer/downloadApp.html',
      when: usesApp && isWeiXin() && isApp(),
    },
  ],
})

/**
 * `leadsOn` isn't set, so an answer that tells of a company of another kind doesn't lead away from
 * here. The menu keeps drawing with the company type it was opened with: opened for 02, it shows
 * the entries of 02 until it is opened anew.
 */
export const customerHome: HomeOptions<CustomerInfo> = {
  url: '/company/staffInfo/ajax/loadSelfStaffInfoForCustomer',
  // Whoever is turned away is sent to `homeScreen(record)`. Asking the same function here means
  // that this address can't be the one that they are sent to, which would load the menu over and
  // over. The path has to stay the address of this menu.
  isFor: (record) => homeScreen(record) === '/html/member/ucenter_customer.html',
  record: newRecord,
  // Objects that are missing from the answer make their flags false. `counts` gathers all the rest
  // of the answer, but only four of its values are picked by name, because what is returned here
  // gets stored on the device.
  info: ({ payShareUser, comInfo, comStat, cusRef, ...counts }) => ({
    isDistributor: Boolean(payShareUser?.mchTokenNo),
    hasInventory: isCode(comInfo?.showInventory, 1),
    isOnOta: isCode(cusRef?.otaFlag, 1),
    sellsRooms: isCode(cusRef?.allowRoomSale, 1),
    income: comStat,
    notPayCount: counts.notPayCount,
    unMonthlyBillOrderCount: counts.unMonthlyBillOrderCount,
    contractOrderCount: counts.contractOrderCount,
    contractCount: counts.contractCount,
  }),
  // Without `roles` the figures are for everybody, and without `url` they can't be tapped. Once
  // `income` is there, a value missing from it counts as 0, and a text such as '1,234.50' stands
  // as it came because it doesn't convert to a number.
  figures: (_, { income }) => [
    {
      title: t('ucenterCus.lblBill'),
      icon: icon('receipt-text', 20),
      values: [
        [t('ucenterCus.lblYestoday'), figure(income, 'todayIncome')],
        [t('ucenterCus.lblThisMonth'), figure(income, 'monthIncome')],
      ],
    },
  ],
  groups: customerGroups,
  start,
}

/**
 * Has no `figures`, so its header shows only the user and the choice of a company.
 * `asksForCompany` isn't set to false either: if the server answers that the user has no company,
 * they are told so and asked to choose one. An answer that does name a company goes into the login
 * record, but this menu stays until it is opened again.
 */
export const shareHome: HomeOptions<ShareInfo> = {
  url: '/company/staffInfo/ajax/loadSelfStaffInfoForShare',
  /** Whoever has found a company is led on to its menu when this one opens. */
  isFor: ({ comId }) => !comId,
  record: newRecord,
  // Only whether there is a `mchTokenNo` is kept on the device, not the value itself. Without a
  // `payShareUser` it is false, and the entry for adding one is offered.
  info: ({ payShareUser }) => ({ isDistributor: Boolean(payShareUser?.mchTokenNo) }),
  groups: (record, info) => [ownGroup(record, info), footer(true)],
  start,
}
