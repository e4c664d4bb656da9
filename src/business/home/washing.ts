// The home menu of washing companies: who may do what, entry by entry.

import type { EntryGroup } from '#blocks/menu'
import { appRuntime } from '#host'
import { icon } from '#kit'
import {
  homeScreen,
  isCode,
  isWeiXin,
  type LoginInfo,
  managers,
  platformRights,
  type Role,
  t,
} from '#runtime'
import { findPosition } from '#runtime/services'
import {
  bindWechat,
  checkVersion,
  companyIn,
  type Figures,
  figure,
  type HomeOptions,
  type Income,
  isWeixinOnAndroid,
} from './home'

/**
 * The role lists build on each other: a role added here also reaches collectors, storekeepers and
 * packers, as well as the company's income figures and the groups that are limited to the office.
 */
const office: Role[] = [...managers, 'ROLE_OFFICE']
const collectors: Role[] = [...office, 'ROLE_RECEIVING']
const storekeepers: Role[] = [...office, 'ROLE_WAREHOUSING']
/**
 * Contains the storekeepers but not `ROLE_RECEIVING`, which is why the group of daily work names
 * that role separately. A group's roles have to cover those of its entries, or an entry would be
 * granted to someone who can't see its group.
 */
const packers: Role[] = [...storekeepers, 'ROLE_ORDERPICKER']
/**
 * Built on `managers` and not on `office`, so `ROLE_OFFICE` alone doesn't open the finance group.
 */
const accountants: Role[] = [...managers, 'ROLE_FINANCE']

/**
 * Filled by `info` of `washingHome` from the server's answer. The menu and the figures take it as
 * a `Partial`, so whatever reads a field must cope with undefined, including the fields that are
 * required here.
 */
export interface WashingInfo {
  /** Has an account at the payment channel, and so receives commission. */
  isDistributor: boolean
  /** The company can sign contracts, and does so silently. */
  isCertified: boolean
  /**
   * Decides about two entries, one in the person's own group and one under finance. Only code 1 of
   * the company's `otaFlag` sets it.
   */
  isOnOta: boolean
  /**
   * The counts become badges of entries. They are passed on as the server sends them, so a count
   * that is missing from the answer stays undefined instead of turning into 0.
   */
  uncheckWorkOrderCount?: number
  myUncheckWorkOrderCount?: number
  /**
   * Read by the older menus, which have an entry for work orders of a department; the live menu
   * has no badge for it.
   */
  uncheckDeptWorkOrderCount?: number
  complaintCount?: number
  needOutCusQty?: number
  contractCount?: number
  /**
   * Taken from `data.statistics`, whereas `company` comes from the `statistics` beside `data`. The
   * two share a name in the answer and must not be swapped.
   */
  own?: Income
  company?: Income
}

/** Business staff earn by their customers, everybody else has salary slips. */
const earnings = ({ roles }: LoginInfo): string =>
  String(roles).includes('ROLE_BUSINESS')
    ? '/html/report/reportSalaryInfo/showBusinessStaffSalary.html'
    : '/html/report/reportSalaryInfo/listStaffSalary.html'

/** What the company has earned, as the server has it. `shown` may have another way with losses. */
export const companyIncome = (
  company: Income | undefined,
  shown = (value: number | string) => (Number(value) < 0 ? 0 : value),
): Figures => ({
  title: t('ucenter.lblCompanyBenifit'),
  icon: icon('building-complex', 20),
  url: '/html/report/company/showCompanyDayAmount.html',
  roles: [...office, 'ROLE_FINANCE'],
  values: [
    [t('companyCenter.lblYestoday'), figure(company, 'todayIncome', shown)],
    [t('companyCenter.lblThisMonth'), figure(company, 'monthIncome', shown)],
    [t('companyCenter.lblAvgPrice'), figure(company, 'avgPrice', (price) => price)],
  ],
})

/**
 * The person's own income has to stay first, because `olderHome` cuts this list down to its first
 * element. The company's income brings its own roles, while the first block has none.
 */
const figures = (record: LoginInfo, { own, company }: Partial<WashingInfo>): Figures[] => [
  {
    title: t('ucenter.lblMyBenifit'),
    icon: icon('wallet', 20),
    url: earnings(record),
    values: [
      [t('ucenter.lblYestoday'), figure(own, 'todayIncome')],
      [t('ucenter.lblThisMonth'), figure(own, 'monthIncome')],
    ],
  },
  companyIncome(company),
]

/** Where those who run the platform find their screens, which are no part of the app. */
export const platformGroup = (superStaff: unknown): EntryGroup => ({
  title: t('companyCenter.grpPlatform'),
  tint: 'slate',
  when: Boolean(Number(superStaff)) && !appRuntime(),
  entries: [
    {
      text: t('companyCenter.btnSysManage'),
      icon: icon('server-cog'),
      url: '/html/sys/sysManage.html',
    },
  ],
})

/**
 * Builds the whole menu anew from the record and the info, without changing either. An entry
 * without roles relies on those of its group, so moving it to another group changes who gets it.
 * The older menus look entries up by address, and the salary entry by its text; changing one of
 * these here breaks the lookup there.
 */
export function washingGroups(record: LoginInfo, info: Partial<WashingInfo>): EntryGroup[] {
  // Without info the flag counts as false, so the two hotel entries stay away until the answer has
  // confirmed them. `isCertified` works the other way round: its entry compares with `=== false`,
  // so that nobody is asked to open a contract account while the state is still unknown.
  const { isOnOta = false } = info
  // The name stands for having a company at all: it switches between the entry that creates one
  // and those that need one, such as the salary slips and the invitations of staff and customers.
  const hasCompany = Boolean(record.comName)
  // `allowInvoice` gets into the record through `record` below, and there only if the answer has a
  // `companyInfo`. Any code but 1 hides the invoices from the finance group, even for accountants.
  const mayInvoice = isCode(record.allowInvoice, 1)
  return [
    {
      entries: [
        {
          text: t('ucenter.btnCreateCompany'),
          icon: icon('plus'),
          url: '/html/company/companyInfo/addCompanyInfo.html',
          when: !hasCompany,
          daily: true,
        },
      ],
    },
    {
      title: t('ucenter.grpWork'),
      tint: 'water',
      roles: [...packers, 'ROLE_RECEIVING', 'ROLE_DEPT_MANAGER'],
      entries: [
        {
          text: t('ucenter.btnApplySend'),
          icon: icon('truck'),
          url: '/html/washing/workOrderInfo/addWorkSendOrderInfo.html',
          roles: collectors,
          daily: true,
        },
        {
          text: t('ucenter.btnSendConfirm'),
          icon: icon('package-check'),
          url: '/html/washing/workOrderInfo/confirmSendWorkOrder.html',
          roles: collectors,
          daily: true,
        },
        {
          // Opens the form that was used last, this one or the one for counting by hand: see `collectScreen` in `windows.ts`.
          text: t('ucenter.btnBackWash'),
          icon: icon('washing-machine'),
          url: '/html/washing/workOrderInfo/addWorkOrderInfoByBle.html',
          roles: collectors,
          daily: true,
        },
        {
          text: t('ucenter.btnWorkCheck'),
          icon: icon('shirt'),
          url: '/html/washing/workCheckOrder/addWorkCheckOrderByBleNew.html',
          roles: storekeepers,
          daily: true,
        },
        {
          text: t('ucenter.btnWorkCheckList'),
          icon: icon('clipboard-check'),
          url: '/html/washing/workCheckOrder/listWorkCheckOrder.html',
          roles: storekeepers,
        },
        {
          text: t('ucenter.btnViewWorkOrder'),
          icon: icon('file-search'),
          url: '/html/washing/workOrderInfo/listWorkOrderInfoForView.html',
          roles: storekeepers,
        },
        {
          text: t('ucenter.btnAddSendOrder'),
          icon: icon('package-plus'),
          url: '/html/washing/workCheckOrder/addWorkOutOrderInfo.html',
          roles: packers,
          badge: info.needOutCusQty,
          daily: true,
        },
        {
          text: t('ucenter.btnSendOrderList'),
          icon: icon('clipboard-list'),
          url: '/html/washing/workCheckOrder/listWorkOutOrderInfo.html',
          roles: packers,
        },
        {
          text: t('ucenter.btnMyContractOrder'),
          icon: icon('package'),
          url: '/html/company/contractOrderInfo/listMyContractOrderInfo.html',
          roles: packers,
        },
        {
          text: t('companyCenter.btnStorage'),
          icon: icon('warehouse'),
          url: '/html/storage/index.html',
          roles: storekeepers,
        },
        {
          text: t('ucenter.btnCheckWorkOrder'),
          icon: icon('stamp'),
          url: '/html/washing/workOrderInfo/listCheckWorkOrderInfo.html',
          roles: office,
          badge: info.uncheckWorkOrderCount,
          daily: true,
        },
      ],
    },
    {
      title: t('ucenter.grpMine'),
      tint: 'water',
      when: Boolean(record.staffId),
      entries: [
        {
          text: t('ucenter.btnMyDept'),
          icon: icon('users-round'),
          url: '/html/company/deptInfo/listManagedDeptInfo.html',
          roles: [...office, 'ROLE_DEPT_MANAGER'],
        },
        {
          text: t('ucenter.btnMyWorkList'),
          icon: icon('scroll-text'),
          url: '/html/washing/workOrderInfo/listWorkOrderInfo.html',
          roles: collectors,
          badge: info.myUncheckWorkOrderCount,
        },
        {
          text: t('ucenter.btnMyOwe'),
          icon: icon('package-minus'),
          url: '/html/report/report/showMyOwe.html',
          roles: collectors,
        },
        {
          text: t('ucenter.btnMyBenifit'),
          icon: icon('wallet'),
          url: earnings(record),
          when: hasCompany,
        },
        info.isDistributor
          ? {
              text: t('ucenter.btnShareHub'),
              icon: icon('hand-coins'),
              url: '/html/fin/finDistributionShareInfo/index.html',
            }
          : {
              text: t('ucenter.btnAddPayShareUser'),
              icon: icon('hand-coins'),
              url: '/html/payment/payShareUser/addPayShareUser.html',
            },
        {
          text: t('ucenter.btnOtaHotel'),
          icon: icon('bed-double'),
          url: '/html/ota/otaHotelInfo/listOtaHotelInfo.html',
          when: isOnOta,
        },
      ],
    },
    {
      title: t('ucenter.grpCompany'),
      tint: 'clay',
      roles: office,
      entries: [
        {
          text: t('companyCenter.btnEditComInfo'),
          icon: icon('building-complex'),
          url: '/html/company/companyInfo/editCompanyInfo.html',
          roles: managers,
        },
        {
          text: t('ucenter.btnContractAccount'),
          icon: icon('shield-check'),
          url: '/html/company/contractInfo/createAccount.html',
          when: info.isCertified === false,
        },
        {
          text: t('companyCenter.btnApplyPay'),
          icon: icon('credit-card'),
          url: '/html/payment/applyment.html',
        },
        {
          text: t('companyCenter.btnDept'),
          icon: icon('network'),
          url: '/html/company/deptInfo/listDeptInfo.html',
          roles: managers,
        },
        {
          text: t('companyCenter.btnStaff'),
          icon: icon('users'),
          url: '/html/company/staffInfo/listStaffInfo.html',
          roles: managers,
        },
        {
          text: t('companyCenter.btnSubCompany'),
          icon: icon('git-fork'),
          url: '/html/company/subcompany/listSubcompanyInfo.html',
          roles: managers,
        },
        {
          text: t('ucenter.btnBusinessUnit'),
          icon: icon('boxes'),
          url: '/html/company/comBusinessUnit/listComBusinessUnit.html',
          roles: managers,
        },
        {
          text: t('companyCenter.btnBookCustomer'),
          icon: icon('user-plus'),
          url: '/html/company/comBookCustomer/listWashingComBookCustomer.html',
        },
        {
          text: t('companyCenter.btnCustomer'),
          icon: icon('hotel'),
          url: '/html/company/companyInfo/listCustomer.html',
        },
        {
          text: t('companyCenter.btnProduct'),
          icon: icon('layers'),
          url: '/html/washing/companyProductInfo/listProductInfo.html',
        },
        {
          text: t('ucenter.btnComplaint'),
          icon: icon('message-square-exclamation-point'),
          url: '/html/company/comComplaintInfo/listComComplaintInfo.html',
          badge: info.complaintCount,
        },
        {
          text: t('ucenter.btnSysLog'),
          icon: icon('clock-arrow-left'),
          url: '/html/sys/sysLogInfo/listSysLogInfo.html',
        },
      ],
    },
    {
      title: t('ucenter.grpReport'),
      tint: 'leaf',
      roles: office,
      entries: [
        {
          text: t('ucenter.btnAllWork'),
          icon: icon('layout-list'),
          url: '/html/report/report/workOrderReport.html',
        },
        {
          text: t('ucenter.btnGetSend'),
          icon: icon('arrow-down-up'),
          url: '/html/report/report/showWorkOrderInOut.html',
        },
        {
          text: t('ucenter.btnWashingCount'),
          icon: icon('chart-column'),
          url: '/html/report/report/showProductWashingCountReport.html',
        },
        {
          text: t('ucenter.btnProduceReport'),
          icon: icon('factory'),
          url: '/html/report/report/showCustomerWashingCountReport.html',
        },
        {
          text: t('ucenter.btnOweMgr'),
          icon: icon('package-x'),
          url: '/html/report/report/showOweCountReport.html',
        },
        {
          text: t('companyCenter.btnStaffOwe'),
          icon: icon('user-x'),
          url: '/html/report/report/showStaffOwe.html',
        },
        {
          text: t('ucenter.btnStaffWorkQty'),
          icon: icon('gauge'),
          url: '/html/report/company/showStaffWorkQtyReport.html',
        },
        {
          text: t('companyCenter.btnWashingSwapRate'),
          icon: icon('refresh-cw'),
          url: '/html/report/charts/showWashingProductExchangeRate.html',
        },
        {
          text: t('ucenter.btnInOutRatio'),
          icon: icon('percent'),
          url: '/html/report/report/showInOutRatio.html',
        },
      ],
    },
    {
      title: t('ucenter.grpFinance'),
      tint: 'amber',
      roles: accountants,
      entries: [
        {
          text: t('companyCenter.btnBillReport'),
          icon: icon('file-spreadsheet'),
          url: '/html/report/report/showMakeAllCustomerReport.html',
          daily: true,
        },
        {
          text: t('companyCenter.btnSalaryReport'),
          icon: icon('banknote'),
          url: '/html/report/reportSalaryInfo/listRptSalaryInfo.html',
        },
        {
          text: t('companyCenter.btnMonthlyOrder'),
          icon: icon('calendar-days'),
          url: '/html/report/fin/showCustomerMonthlyOrder.html',
          daily: true,
        },
        {
          text: t('companyCenter.btnNotPayWork'),
          icon: icon('clock-exclamation-point'),
          url: '/html/washing/workOrderInfo/listUnpaidWorkOrderInfo.html',
          daily: true,
        },
        {
          text: t('companyCenter.btnBillOrder'),
          icon: icon('receipt-text'),
          url: '/html/order/orderInfo/listOrderInfo.html?orderType=4',
          daily: true,
        },
        {
          text: t('companyCenter.btnTrade'),
          icon: icon('arrow-left-right'),
          url: '/html/fin/transactionLog/listTranactionLog.html',
        },
        {
          text: t('companyCenter.btnBillShare'),
          icon: icon('split'),
          url: '/html/fin/finDistributionShareInfo/listFinDistributionShareInfo.html',
        },
        {
          text: t('ucenter.btnSharedInfo'),
          icon: icon('scale'),
          url: '/html/fin/finDistributionShareInfo/listSharedInfo.html',
        },
        {
          text: t('ucenter.btnInvoice'),
          icon: icon('file-text'),
          url: '/html/invoice/index.html',
          when: mayInvoice,
        },
        {
          text: t('ucenter.btnBank'),
          icon: icon('landmark'),
          url: '/html/company/companyInfo/editBankInfo.html',
        },
        {
          text: t('ucenter.btnOta'),
          icon: icon('bed-double'),
          url: '/html/ota/index.html',
          when: isOnOta,
        },
      ],
    },
    {
      title: t('ucenter.grpContract'),
      tint: 'plum',
      roles: [...office, 'ROLE_BUSINESS'],
      entries: [
        {
          text: t('companyCenter.btnPurchase'),
          icon: icon('shopping-cart'),
          url: '/html/fac/order/listOrderInfo.html',
          roles: office,
        },
        {
          text: t('companyCenter.btnRent'),
          icon: icon('repeat'),
          url: '/html/fac/order/listRentOrderInfo.html',
          daily: true,
        },
        {
          text: t('companyCenter.btnContract'),
          icon: icon('signature'),
          url: '/html/company/contractInfo/listContractInfo.html',
          badge: info.contractCount,
          daily: true,
        },
      ],
    },
    {
      title: t('ucenter.grpSetting'),
      tint: 'slate',
      entries: [
        {
          text: t('ucenter.btnBindMobile'),
          icon: icon('smartphone'),
          url: '/html/company/staffInfo/bindLoginName.html?fromHome=1',
          when: !record.loginName,
        },
        {
          text: t('ucenter.btnBindWechat'),
          icon: icon('message-circle'),
          // `bindWechat` can take arguments, as the older menus show. The arrow calls it with
          // none, whatever the tap itself may hand over, and only at the time of the tap. The
          // entry needs both ids to be missing: a person with just one of `openId` and `unionid`
          // counts as bound.
          tap: () => bindWechat(),
          when: isWeiXin() && !record.openId && !record.unionid,
        },
        {
          text: t('ucenter.btnInviteStaff'),
          icon: icon('user-round-plus'),
          url: `/html/company/staffInfo/invite.html?comId=${record.comId ?? ''}`,
          when: hasCompany,
        },
        {
          text: t('ucenter.btnInviteCustomer'),
          icon: icon('qr-code'),
          url: '/html/company/companyInfo/listCustomerForInvite.html',
          when: hasCompany,
        },
        {
          text: t('ucenter.btnInviteShare'),
          icon: icon('share-2'),
          url: `/html/company/companyInfo/inviteCompany.html?stfid=${record.staffId ?? ''}`,
        },
        {
          text: t('ucenter.btnSetting'),
          icon: icon('settings'),
          url: '/html/member/setting.html',
        },
      ],
    },
    platformGroup(record.superStaff),
    {
      layout: 'list',
      tint: 'slate',
      entries: [
        {
          text: t('ucenter.lblHelp'),
          icon: icon('circle-question-mark'),
          url: '/html/cms/articleInfo/listArticleInfo.html',
        },
        {
          text: t('ucenterCus.lblPrivacy'),
          icon: icon('shield'),
          url: '/html/policy.html',
        },
        {
          text: t('ucenter.btnDownload'),
          icon: icon('download'),
          url: '/html/sys/appVer/downloadApp.html',
          when: isWeixinOnAndroid(),
        },
      ],
    },
  ]
}

/**
 * Shared by `takePosition`, which writes it, and `params`, which reads it. It is empty until a
 * position has been found and then keeps its value for later loads, for as long as the page lives.
 */
let gps = ''

/** The first load takes the device's position along, unless that takes longer than a moment. */
function takePosition(): Promise<void> {
  // Two things race to resolve the promise, the position and the timer. The first one wins and the
  // second call has no effect, so neither has to be cancelled. Without the timer, a device that
  // never answers would hold up whoever waits for the promise.
  return new Promise((resolve) => {
    findPosition((found) => {
      // Stored before resolving, so that whoever waits finds the position in place. This also runs
      // when the timer has won: a position found after 800 ms misses a wait of 500 ms, but `gps`
      // still gets it and the next load sends it.
      gps = found
      resolve()
    })
    // WeChat and the app get half a second. Elsewhere the wait is 0, which ends it at the next
    // turn of the timers, so a position that takes any time at all goes along with a later load at
    // the earliest.
    setTimeout(resolve, isWeiXin() || appRuntime() ? 500 : 0)
  })
}

/**
 * `record` and `info` read the same kind of answer: the one gives what belongs to the login, the
 * other what just this menu needs, and `figures` and `groups` are then built from both.
 * `olderHome` spreads this object, so a change to loading or starting here applies to the older
 * menus too.
 */
export const washingHome: HomeOptions<WashingInfo> = {
  url: '/company/staffInfo/ajax/loadSelfStaffInfo',
  // A function, because `gps` is still empty when this module is loaded. A plain object would keep
  // that empty text for good, and the position would never be sent.
  params: () => ({ gps }),
  // Leaves the choice to `homeScreen`, so this menu answers for the records that are sent to this
  // very address. The older menus replace the test with one on `comType`.
  isFor: (record) => homeScreen(record) === '/html/member/ucenter.html',
  leadsOn: true,
  // Fields whose source is missing are left out altogether instead of being set to undefined, so
  // spreading the result over an earlier record keeps what that one knew. An answer with `roles`
  // but without `data`, for example, gives roles, rights and the two print flags, but no
  // `nickname` or `staffId` key. The print flags are the exception: they are set in any case.
  record(answer) {
    const { data, roles, workOrderPrintFlag, workOutOrderPrintFlag } = answer
    // The empty object stands in for missing `data`, which would otherwise make the destructuring
    // throw. `companyInfo` is then undefined as well, and its conditional part adds nothing.
    const { nickname, headimgurl, staffId, openId, unionid, loginName, companyInfo } = data ?? {}
    return {
      ...platformRights(answer),
      workOrderPrintFlag,
      workOutOrderPrintFlag,
      ...(roles && { roles }),
      ...(data && { nickname, headimgurl, staffId, openId, unionid, loginName }),
      ...companyIn(companyInfo),
      ...(companyInfo && { allowInvoice: companyInfo.allowInvoice }),
    }
  },
  // The rest pattern gathers everything else from the answer in `counts`, but the counts are then
  // picked by name, so other fields of the answer don't slip into the info. Being a distributor
  // takes a `wxMchId`; a `payShareUser` without one still gets the entry for signing up instead of
  // the share hub. Being certified takes both codes: `authStatus` 2 with another `silentSignAuth`
  // than 20 gives false, and the office is offered the contract account.
  info: ({ data, payShareUser, contractRegUser, statistics, ...counts }) => ({
    isDistributor: Boolean(payShareUser?.wxMchId),
    isCertified:
      isCode(contractRegUser?.authStatus, 2) && isCode(contractRegUser?.silentSignAuth, 20),
    isOnOta: isCode(data?.companyInfo?.otaFlag, 1),
    own: data?.statistics,
    company: statistics,
    uncheckWorkOrderCount: counts.uncheckWorkOrderCount,
    myUncheckWorkOrderCount: counts.myUncheckWorkOrderCount,
    uncheckDeptWorkOrderCount: counts.uncheckDeptWorkOrderCount,
    complaintCount: counts.complaintCount,
    needOutCusQty: counts.needOutCusQty,
    contractCount: counts.contractCount,
  }),
  figures,
  groups: washingGroups,
  // The promise covers the position alone and resolves after about half a second at the latest,
  // whether or not a position was found.
  start() {
    // Put off by 200 ms and not part of the returned promise, so the version check neither delays
    // the first load nor is waited for.
    setTimeout(checkVersion, 200)
    return takePosition()
  },
}
