// The company centre: how a washing company does, and everything that its managers look after.
import type { Entry, EntryGroup } from '#blocks/menu'
import type { BesideCompany, LoadedCompany } from '#business/companies'
import { icon } from '#kit'
import { hasRole, isCode, load, managers, platformRights, t } from '#runtime'
import type { HomeOptions } from './home'
import { platformEntries } from './platform'
import { companyIncome, platformGroup, washingGroups } from './washing'

/**
 * The menu keeps this on the device as JSON, so it can hold plain data only. Until an answer or a
 * kept copy is there, the groups get it empty.
 */
interface CentreInfo extends Pick<BesideCompany, 'superStaff' | 'superStaffMax'> {
  income: LoadedCompany['statistics']
  /** Work orders that wait for an approval, and for a payment. */
  unchecked?: number
  /**
   * `centre` never fills this. It comes from the separate count that `olderCentre` asks for.
   */
  unpaid?: number
  lacksMerchant: boolean
  mayBuy: boolean
  mayRent: boolean
}

/** Everybody here may do everything: the entries need no roles. */
const forAll = { roles: undefined, when: true, daily: false }

/**
 * Takes most entries from the washing company's home menu by the name of their screen, so that
 * their text, icon and address are kept in one place, and adds the few that are written out here.
 * The three flags default to false: what depends on them stays hidden until an answer has told of
 * it. An older centre shows the customers' contracts, and only with `mayRent`; the other one shows
 * `listContractInfo` as it is.
 */
function centreGroups(info: Partial<CentreInfo>, isOlder = false): EntryGroup[] {
  const { lacksMerchant = false, mayBuy = false, mayRent = false } = info
  const entries = washingGroups({}, {}).flatMap((group) => group.entries)
  /** The home menu's entries for these screens. */
  const live = (screens: string, changes: Partial<Entry> = {}) =>
    screens.split(' ').map((screen): Entry => {
      // The slash in front makes the whole file name count, and a folder tells apart screens of
      // the same name, as in `orderInfo/listOrderInfo` and `fac/order/listOrderInfo`. The first
      // match wins. A name that matches nothing would give an entry without text or address, so a
      // screen renamed in the washing menu has to be renamed here too.
      const entry = entries.find(({ url }) => url?.includes(`/${screen}.html`))!
      return { ...entry, ...forAll, ...changes }
    })
  const ofOlder = { when: isOlder }
  return [
    {
      title: t('ucenter.grpCompany'),
      tint: 'clay',
      entries: [
        ...live('editCompanyInfo'),
        ...live('applyment', { when: lacksMerchant }),
        ...live('listDeptInfo staffInfo/listStaffInfo listSubcompanyInfo'),
        ...live('listWashingComBookCustomer listCustomer companyProductInfo/listProductInfo'),
        ...live('storage/index', ofOlder),
        {
          text: t('companyCenter.btnPromote'),
          icon: icon('megaphone'),
          url: '/html/adv/advInfo/addAdvInfo.html',
          ...ofOlder,
        },
      ],
    },
    {
      title: t('ucenter.grpWork'),
      tint: 'water',
      entries: [
        ...live('listCheckWorkOrderInfo', { badge: info.unchecked }),
        {
          text: t('companyCenter.btnContractOrder'),
          icon: icon('package-search'),
          url: '/html/company/contractOrderInfo/listContractOrderInfo.html',
        },
      ],
    },
    {
      title: t('ucenter.grpReport'),
      tint: 'leaf',
      entries: [
        ...live('workOrderReport showWorkOrderInOut showProductWashingCountReport'),
        ...live('showCustomerWashingCountReport showMakeAllCustomerReport showStaffWorkQtyReport'),
        ...live('showStaffOwe showWashingProductExchangeRate'),
      ],
    },
    {
      title: t('ucenter.grpFinance'),
      tint: 'amber',
      entries: [
        ...live('showCustomerMonthlyOrder'),
        ...live('listUnpaidWorkOrderInfo', { badge: info.unpaid }),
        ...live('orderInfo/listOrderInfo listTranactionLog listFinDistributionShareInfo'),
        ...live('listRptSalaryInfo'),
        {
          text: t('companyCenter.btnReturnFee'),
          icon: icon('undo-2'),
          url: '/html/fin/finFacOrderRebateInterestLog/listFinFacOrderRebateInterestLog.html',
        },
      ],
    },
    {
      title: t('ucenter.grpContract'),
      tint: 'plum',
      entries: [
        ...live('fac/order/listOrderInfo', { when: mayBuy }),
        ...live('listRentOrderInfo', { when: mayRent }),
        ...live('listContractInfo', { when: !isOlder }),
        ...live('listContractInfo', {
          url: '/html/company/contractInfo/listCustomerContractInfo.html',
          when: isOlder && mayRent,
        }),
      ],
    },
  ]
}

export const centre: HomeOptions<CentreInfo> = {
  url: '/company/companyInfo/ajax/loadCompanyInfo',
  // This check stands in for the roles of the single entries, which `forAll` takes away. Widening
  // it would show all of them to whoever is let in.
  isFor: ({ roles }) => hasRole(roles, managers),
  record: platformRights,
  // A `wxMchId` that is missing, 0 or 1 counts as lacking, a larger one doesn't. Without `data`
  // nothing is known of the company, and `lacksMerchant` stays false.
  info: ({ data, superStaff, superStaffMax, uncheckWorkOrderCount }) => ({
    income: data?.statistics,
    unchecked: uncheckWorkOrderCount,
    lacksMerchant: Boolean(data) && Number(data.wxMchId ?? 0) <= 1,
    mayBuy: isCode(data?.allowFacOrder, 1),
    mayRent: isCode(data?.allowRentOrder, 1),
    superStaff,
    superStaffMax,
  }),
  figures: (_, { income }) => [companyIncome(income)],
  groups: (_, info) => [...centreGroups(info), platformGroup(info.superStaff)],
}

/** An older centre, which nothing links to any more. */
export function olderCentre(): HomeOptions<CentreInfo> {
  // Kept outside `info`, because each answer replaces that as a whole and the counts would be lost
  // with it.
  let counts: Pick<Partial<CentreInfo>, 'unchecked' | 'unpaid'> = {}
  return {
    ...centre,
    // The first load waits for this, so the counts are there when its answer is drawn.
    async start() {
      const answer = await load('/washing/workOrderInfo/ajax/countMyUnCheckWorkOrder')
      // The counts may stand in the answer itself or in its `data`, which wins where both have
      // them. Spreading an absent answer gives an empty object, so both are then undefined.
      const { uncheckWorkOrderCount, unpaidWorkOrderCount } = { ...answer, ...answer?.data }
      counts = { unchecked: uncheckWorkOrderCount, unpaid: unpaidWorkOrderCount }
    },
    figures: (_, { income }) => [companyIncome(income, (value) => value)],
    // `counts` comes after `info` and so wins. While it is still empty, an `unchecked` that was
    // kept from the last visit shows through.
    groups: (_, info) => [
      ...centreGroups({ ...info, ...counts }, true),
      {
        title: t('companyCenter.grpPlatform'),
        tint: 'slate',
        when: Boolean(info.superStaff),
        entries: platformEntries(info),
      },
    ],
  }
}
