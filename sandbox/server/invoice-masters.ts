// /invoice/fpGov…, /invoice/fpIssueStaff/…, /invoice/fpMerchantInfo/…: what is kept for invoices.
import { now } from '../world/calendar'
import { type Calls, ok, page } from './call'
import { byPlatform } from './invoice-platform'
import { textRecords } from './invoice-records'

/**
 * Keeps the master data that invoices are filled in from: buyers, goods, the staff who issue and
 * the logins for the tax platform. Plain record keeping comes from textRecords, and the calls
 * written out here add what it takes to search and to copy from the platform. The platform's own
 * knowledge is the fixed list below, which is read for a search by name and copied into the
 * world's tables by a sync. Calls that touch that knowledge go through byPlatform, the others work
 * without it.
 */
const buyers = '/invoice/fpGovCustomer/ajax/'
const goods = '/invoice/fpGovProduct/ajax/'

/** Companies as the platform knows them; it finds them by part of their names. */
const registered = [
  ['杭州西溪云舍酒店管理有限公司', '91330106MA2KXYR46E'],
  ['杭州西溪湿地旅游发展有限公司', '91330106MA2KXRD80P'],
  ['上海云栖商务服务有限公司', '91310115MA1KYQSW3E'],
].map(([qymc, nsrsbh]) => ({
  qymc,
  nsrsbh,
  qydz: '文二西路一号',
  qydh: '0571-88000000',
  khh: '杭州澜汀银行西湖支行',
  yhzh: '3301040160007654321',
}))

/**
 * The spreads stand first, so that the list of buyers written out below wins over a general one
 * with the same address.
 */
export const buyersAndGoods: Calls = {
  ...textRecords(buyers, 'FpGovCustomer', { table: ({ invoiceBuyers }) => invoiceBuyers }),
  ...textRecords(goods, 'FpGovProduct', {
    table: ({ invoiceGoods }) => invoiceGoods,
    search: ['spmc', 'spbm', 'spbmjc'],
  }),
  ...textRecords('/invoice/fpIssueStaff/ajax/', 'FpIssueStaff', {
    table: ({ invoiceIssuers }) => invoiceIssuers,
    search: ['areaCode', 'businessName', 'cname', 'mobile', 'userName', 'userType'],
  }),
  ...textRecords('/invoice/fpMerchantInfo/ajax/', 'FpMerchantInfo', {
    table: ({ taxLogins }) => taxLogins,
    search: ['comName', 'nsrsbh', 'dlzh', 'xm', 'grantState', 'state'],
  }),

  /** A hotel sees the titles under which it has been invoiced. */
  [`${buyers}loadFpGovCustomerList`]: ({ params, world, staff }) => {
    // A row has two sides: comId is the company that keeps the buyer, cusComId the company that
    // the buyer is. Either side finds it, and the three search fields must then all match by part
    // of their text.
    const found = world.invoiceBuyers
      .where(({ comId, cusComId }) => comId === staff.comId || cusComId === staff.comId)
      .filter((each) =>
        (['khfl', 'jm', 'nsrmc'] as const).every((name) =>
          (each[name] ?? '').includes(params.text(name)),
        ),
      )
    // Stays in the order of the table, while the lists of invoices are turned round.
    return ok(page(found, params))
  },

  [`${buyers}queryPlatformCustomerByName`]: byPlatform(({ params }) =>
    ok(registered.filter(({ qymc }) => qymc!.includes(params.text('comName')))),
  ),

  [`${buyers}syncGovCustomer`]: byPlatform(({ world, staff }) => {
    // The platform's qymc becomes nsrmc in the table; address, phone and bank details are not
    // copied.
    for (const { qymc: nsrmc, nsrsbh } of registered) {
      // The tax number decides whether a buyer is known, not the name. A second sync therefore
      // adds nothing.
      if (world.invoiceBuyers.find((each) => each.nsrsbh === nsrsbh)) continue
      world.invoiceBuyers.add({ nsrmc, nsrsbh, comId: staff.comId, createTime: now() })
    }
    return ok()
  }),

  [`${goods}syncGovProduct`]: byPlatform(({ world, staff }) => {
    const spbm = '3049900000000000000'
    // The code of the goods is the key here, so repeating the sync doesn't add them twice. The
    // rate is a text, like the other fields of these records.
    if (!world.invoiceGoods.find((each) => each.spbm === spbm)) {
      const known = { spmc: '布草配送费', spbmjc: '其他现代服务', spbm, sl: '0.06' }
      world.invoiceGoods.add({ ...known, comId: staff.comId, createTime: now() })
    }
    return ok()
  }),
}
