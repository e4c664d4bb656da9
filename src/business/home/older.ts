// Older menus of washing companies, which nothing links to any more: the live one with fewer entries, in one group.

import type { Entry, EntryGroup } from '#blocks/menu'
import { icon } from '#kit'
import { isApp, isWeiXin, type LoginInfo, managers, type Role, t } from '#runtime'
import { bindWechat, type HomeOptions, isWeixinOnAndroid } from './home'
import { type WashingInfo, washingGroups, washingHome } from './washing'

/** Roles that these menus don't know. */
const younger: Role[] = ['ROLE_OFFICE', 'ROLE_ORDERPICKER']

/**
 * Flattening the live groups drops their titles, roles and conditions, so what the live menu
 * limits by group has to be repeated here: the report entries carry no roles of their own and get
 * `managers`. The salary entry is looked up by its text, since its address depends on the roles in
 * the record.
 */
function olderEntries(record: LoginInfo, info: Partial<WashingInfo>, isOldest: boolean): Entry[] {
  const entries = washingGroups(record, info).flatMap((group) => group.entries)
  /** The live menu's entries for these screens, with what differs. */
  const live = (screens: string, more: Partial<Entry> = {}) =>
    screens.split(' ').map((screen): Entry => {
      // The slash and `.html` make a name match as a whole: a bare `listWorkOrderInfo` would hit
      // `listWorkOrderInfoForView.html`, which stands earlier in the live menu. A screen that the
      // live menu lacks gives undefined, and reading its `roles` throws, so whoever renames a live
      // address must follow it here.
      const entry = entries.find(({ url }) => url?.includes(`/${screen}.html`))!
      return { ...entry, roles: entry.roles?.filter((role) => !younger.includes(role)), ...more }
    })
  // The explicit `roles: undefined` is spread after the copied entry and so wipes its roles; what
  // remains as a condition is that the record names a company.
  const inCompany = { roles: undefined, when: Boolean(record.comName) }
  // For the oldest menu this is an empty object, which leaves the live address alone: there the
  // collecting entry opens `addWorkOrderInfoByBle.html`, in the other older menu
  // `addWorkOrderInfo.html`.
  const newerOnly = (more: Partial<Entry>) => (isOldest ? {} : more)

  return [
    ...live('addCompanyInfo'),
    {
      text: t('ucenter.btnCreateManage'),
      icon: icon('building-complex'),
      url: '/html/company/companyCenter.html',
      roles: managers,
    },
    ...live('listCheckWorkOrderInfo'),
    {
      text: t('ucenter.btnCheckDeptWorkOrder'),
      icon: icon('stamp'),
      url: '/html/washing/workOrderInfo/listCheckWorkOrderInfo.html?deptFlag=1',
      roles: ['ROLE_DEPT_MANAGER'],
      badge: info.uncheckDeptWorkOrderCount,
    },
    ...live('listManagedDeptInfo'),
    ...live(
      'addWorkOrderInfoByBle',
      newerOnly({ url: '/html/washing/workOrderInfo/addWorkOrderInfo.html' }),
    ),
    ...live('addWorkSendOrderInfo confirmSendWorkOrder'),
    ...live(
      'addWorkCheckOrderByBleNew listWorkCheckOrder addWorkOutOrderInfo listWorkOutOrderInfo',
    ),
    ...live('listWorkOrderInfo', inCompany),
    {
      ...entries.find(({ text }) => text === t('ucenter.btnMyBenifit'))!,
      ...newerOnly({ url: '/html/report/reportSalaryInfo/listStaffSalary.html' }),
    },
    ...live('showMyOwe', inCompany),
    ...live('listComComplaintInfo', { roles: managers }),
    ...live(
      'workOrderReport showWorkOrderInOut showProductWashingCountReport showCustomerWashingCountReport showOweCountReport',
      { roles: managers },
    ),
    ...(isOldest ? oldestEntries(inCompany) : []),
    ...live('bindLoginName'),
    {
      text: t('ucenter.btnAddPayShareUser'),
      icon: icon('hand-coins'),
      url: '/html/payment/payShareUser/addPayShareUser.html',
      when: !isOldest || !info.isDistributor,
    },
    {
      text: t('ucenter.btnMyCustomer'),
      icon: icon('hotel'),
      url: '/html/company/companyInfo/listStaffCustomer.html',
    },
    {
      text: t('ucenter.btnBindWechat'),
      icon: icon('message-circle'),
      // The arrow delays the binding until the tap; a direct call would run while the menu is
      // being built.
      tap: () => bindWechat('123', '/html/member/ucenter.html'),
      when: !record.openId && !record.unionid,
    },
    ...live('invite', newerOnly({ url: '/html/company/staffInfo/invite.html' })),
    ...live('listCustomerForInvite inviteCompany setting listArticleInfo'),
    ...live('downloadApp', { when: isOldest ? isWeixinOnAndroid() : isWeiXin() && isApp() }),
  ]
}

/**
 * `inCompany` is handed in so that the condition is the same as in the rest of the menu.
 */
const oldestEntries = (inCompany: Partial<Entry>): Entry[] => [
  {
    text: t('ucenter.btnOutOrder'),
    icon: icon('package'),
    url: '/html/company/contractOrderInfo/listMyContractOrderInfo.html',
    roles: [...managers, 'ROLE_WAREHOUSING', 'ROLE_RECEIVING'],
  },
  {
    text: t('companyCenter.btnStorage'),
    icon: icon('warehouse'),
    url: '/html/storage/index.html',
    roles: [...managers, 'ROLE_WAREHOUSING'],
  },
  {
    text: t('ucenter.btnDistributionBenifit'),
    icon: icon('badge-percent'),
    url: '/html/fin/finDistributionShareInfo/listMyFinDistributionShareInfo.html',
    ...inCompany,
  },
  {
    text: t('ucenter.btnMyShare'),
    icon: icon('hand-coins'),
    url: '/html/fin/finDistributionShareInfo/index.html',
  },
]

/**
 * Loading, reading the answer and starting come from `washingHome`; the overrides must stand after
 * the spread to take effect.
 */
export const olderHome = (
  layout: EntryGroup['layout'],
  isOldest = false,
): HomeOptions<WashingInfo> => ({
  ...washingHome,
  isFor: ({ comType }) => !comType || comType === '01',
  // Keeps the person's own income, which `figures` puts first, and drops that of the company.
  figures: (record, info) => washingHome.figures!(record, info).slice(0, 1),
  // The one group has no roles or condition, so each entry must bring its own limits.
  groups: (record, info) => [{ layout, entries: olderEntries(record, info, isOldest) }],
  asksForCompany: false,
})
