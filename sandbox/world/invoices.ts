// Electronic invoices, with the buyers, goods and logins that are kept for them.

import type { CompanyInfo } from '#business/companies'
import type { FpOrderDetail, FpOrderInfo } from '#business/invoices'
import type { OrderInfo } from '#business/payments'
import { now } from './calendar'
import type { Invoicing } from './invoicing'
import { cents } from './money'
import type { World } from './world'

/**
 * Keyed by fpStatus. A number without an entry, such as 2, would leave fpStatusName undefined.
 */
const statusNames: Record<string, string> = {
  0: '待审批',
  1: '未开票',
  3: '已驳回',
  5: '已开票',
  6: '开票失败',
}

/**
 * The row as the table gives it back, so id, comId and createTime are there while the other
 * columns may be missing.
 */
type Invoice = ReturnType<Invoicing['invoices']['put']>

/** The payable order that an invoice is for, if it is for one. */
export const billOf = (world: World, { refOrderId }: { refOrderId?: string }) =>
  world.payables.get(refOrderId)

/**
 * Writes code and name together so that they can't drift apart: 5 becomes '5' with '已开票'. The row
 * is changed in place and returned.
 */
export const setStatus = (invoice: Invoice, fpStatus: number) =>
  Object.assign(invoice, { fpStatus: String(fpStatus), fpStatusName: statusNames[fpStatus] })

/**
 * Does nothing without an order, as an invoice needn't have a bill. Leaving out invoiceId
 * overwrites the old one with undefined, which is how freeBillOf also drops the link.
 */
const setInvoiceOf = (
  order: OrderInfo | undefined,
  state: OrderInfo['invoiceState'],
  invoiceId?: number,
) =>
  order &&
  Object.assign(order, {
    invoiceState: state,
    invoiceStateName: { 0: '未开票', 1: '申请中', 5: '已开票', 7: '已冲红' }[state],
    invoiceId,
  })

/** What was asked for comes to nothing, and its bill can be invoiced anew. */
export const freeBillOf = (world: World, invoice: Invoice) =>
  setInvoiceOf(billOf(world, invoice), 0)

/** Somebody asks for an invoice. */
export function applyForInvoice(
  world: World,
  comId: number,
  given: Partial<FpOrderInfo>,
  createTime = now(),
): Invoice {
  const order = billOf(world, given)
  // What was given is spread first, so company, time, title and amount can't be set by the caller.
  // The amount is text with two decimals, 1234.5 becoming '1234.50', and stays empty without a
  // bill.
  const invoice = world.invoices.add({
    ...given,
    comId,
    createTime,
    refOrderTitle: order?.title ?? '',
    jshj: order ? cents(order.realPayAmount).toFixed(2) : '',
  })
  // Needs the id, so it can only be set once the row is added. A createTime of 2030-03-04 09:30:00
  // and id 790001 give FP20300304093000790001.
  invoice.fpqqlsh = `FP${createTime.replace(/\D/g, '')}${invoice.id}`
  setInvoiceOf(order, 1)
  return setStatus(invoice, 0)
}

/**
 * Reads number, buyer and amount from the invoice at the time of the call, so fphm must be set
 * before. URLSearchParams escapes the Chinese text and the separators.
 */
const printed = (title: string, invoice: Invoice) =>
  `/sandbox/pictures/paper?${new URLSearchParams({ title, lines: `${invoice.fphm}|${invoice.gfmc}|${invoice.jshj}` })}`

/** The tax platform gives it a number, and prints it. */
export function issue(
  world: World,
  invoice: Invoice,
  { spbm, spmc, sl = '0.01' }: Partial<FpOrderDetail>,
  issueTime = now(),
): void {
  // The amount is kept as text; an empty one counts as 0 here, and the line then comes to zero.
  const whole = Number(invoice.jshj) || 0
  // The total includes tax, so the net amount is divided out of it. 50.00 at 0.01 gives 49.50 net,
  // and the tax is the remainder, 0.50; taking the difference makes both add up to the total even
  // after rounding.
  const net = cents(whole / (1 + Number(sl)))
  world.invoiceLines.add({
    orderId: String(invoice.id),
    xh: '1',
    dw: '项',
    ggxh: '',
    spsl: '1',
    state: '1',
    // Without tax it needn't come to whole cents.
    dj: (whole / (1 + Number(sl))).toFixed(10),
    je: String(net),
    se: String(cents(whole - net)),
    sl,
    spbm,
    spmc,
    comId: invoice.comId,
    createTime: issueTime,
  })
  // Twenty digits: the prefix and the id padded to sixteen, so id 790001 gives
  // 25330000000000790001. It has to be on the invoice before printed is called.
  const fphm = `2533${String(invoice.id).padStart(16, '0')}`
  Object.assign(invoice, { issueTime, fphm, fpzt: '正常', fpztName: '正常' })
  invoice.pdfUrl = printed('电子发票', invoice)
  setStatus(invoice, 5)
  setInvoiceOf(billOf(world, invoice), 5, invoice.id)
}

/** The tax platform takes an invoice back; its bill can have another one then. */
export function reverse(world: World, invoice: Invoice, chyydm: string, createTime = now()): void {
  // The red invoice is a row of its own that points back by refFpId and repeats the number and
  // type of the first. The first keeps its fpStatus of 5; that it was taken back shows in fpzt and
  // chzt.
  const red = world.redInvoices.add({
    comId: invoice.comId,
    createTime,
    refFpId: String(invoice.id),
    chyydm,
    fpStatus: '5',
    fplxdm: invoice.fplxdm,
    fpzldm: '01',
    yfphm: invoice.fphm,
    yfplxdm: invoice.fplxdm,
    yzzfpdm: '',
    yzzfphm: '',
    ncpsgnsrsbh: '',
    tdyslxdm: '',
  })
  red.hzfpxxqrdid = `HZ${red.id}`
  red.pdfUrl = printed('红字发票', invoice)
  Object.assign(invoice, { fpzt: '已冲红', fpztName: '已冲红', chzt: '1' })
  // State 7 differs from 5, so a search for bills that aren't invoiced finds this one again.
  setInvoiceOf(billOf(world, invoice), 7, invoice.id)
}

/**
 * Fills the buyers, goods, issuers and logins first, because the invoices at the end look up their
 * buyer and their goods there.
 */
export function makeSampleInvoices(world: World): void {
  const { calendar, cast, invoiceBuyers, invoiceGoods, invoiceIssuers, taxLogins } = world
  const { laundry, payer, large, prepaid } = cast
  const kept = { comId: laundry.comId, createTime: calendar.time(90, '10:00:00') }
  const told = { state: '1', dataSrc: '税局同步', updateTime: '' }

  // Only these two hotels get a buyer row. The third, prepaid, has none, so its invoice below
  // falls back on refGovCusId '0' and the tax number written there.
  for (const [customer, nsrsbh, jm] of [
    [payer, '91330106MA2KXYR46E', 'XXYS'],
    [large, '91330102MA2KQJ1762', 'QJJD'],
  ] as const) {
    invoiceBuyers.add({
      ...kept,
      ...told,
      cusComId: customer.comId,
      nsrmc: customer.comName,
      nsrsbh,
      jm,
      yh: '杭州澜汀银行西湖支行',
      zh: '3301040160007654321',
      dz: customer.address,
      dh: customer.tel,
      gfyx: 'fapiao@example.com',
      khfl: '酒店',
      wzfl: '客户/酒店',
    })
  }
  for (const [spmc, spbmjc, spbm, sl] of [
    ['布草洗涤费', '居民日常服务', '3070503000000000000', '0.01'],
    ['布草租赁费', '经营租赁', '3040502020000000000', '0.13'],
  ] as const) {
    invoiceGoods.add({
      ...kept,
      ...told,
      spmc,
      spbmjc,
      spbm,
      sl,
      dw: '项',
      hsbz: '1',
      hsdj: '',
      dj: '',
      jm: spbmjc.slice(0, 2),
      splbsm: '',
      tdywlx: '',
      ggxh: '',
      lslbs: '',
      yhzcbs: '0',
      zzstsgl: '',
      kysl: sl,
      mrz: '0',
    })
  }
  invoiceIssuers.add({
    ...kept,
    staffName: '何静',
    cname: '何静',
    idNo: '33011019850202002X',
    mobile: '13800001004',
    areaCode: 'zhejiang',
    businessName: laundry.comName,
    businessNo: '91330110MA2JLN5X7G',
    userName: '13800001004',
    userPwd: '********',
    userType: '7',
    userTypeName: '开票员',
    note: '',
  })
  // From before regions and identities were asked for.
  invoiceIssuers.add({
    ...kept,
    cname: '陈国平',
    idNo: '330110197001010013',
    mobile: '13800001001',
    areaCode: '',
    businessName: laundry.comName,
    businessNo: '91330110MA2JLN5X7G',
    userName: '13800001001',
    userPwd: '********',
    userType: '',
    userTypeName: '',
    note: '',
  })
  taxLogins.add({
    ...kept,
    comName: laundry.comName,
    nsrsbh: '91330110MA2JLN5X7G',
    dlsf: '7',
    dlzh: '13800001004',
    dlmm: '********',
    dq: 'zhejiang',
    xm: '何静',
    sjhm: '13800001004',
    grantState: '0',
    state: '1',
  })

  /** The invoice for the last bill that a hotel has paid. */
  const applied = (customer: CompanyInfo, ago: number, isInvoiced = false) => {
    // Comparing the two booleans lets one search serve both cases: with isInvoiced only bills in
    // state 5 match, without it those in any other state. A hotel without such a bill would make
    // the next use of order throw.
    const order = world.payables.find(
      ({ comId, payState, invoiceState }) =>
        comId === customer.comId && payState === 1 && (invoiceState === 5) === isInvoiced,
    )!
    const buyer = invoiceBuyers.find(({ cusComId }) => cusComId === customer.comId)
    return applyForInvoice(
      world,
      laundry.comId,
      {
        refOrderId: String(order.orderId),
        refGovCusId: String(buyer?.id ?? 0),
        gfmc: customer.comName,
        gfsh: buyer?.nsrsbh ?? '91330105MA2KYF0056',
        gfdz: buyer?.dz ?? '',
        sjhm: '13800002001',
        yxdz: 'fapiao@example.com',
        fplxdm: '82',
        jbrxm: '何静',
        skr: '何静',
        fhr: '陈国平',
      },
      calendar.time(ago, '09:30:00'),
    )
  }
  // The first goods row is washing, at a rate of 0.01; issue takes its code, name and rate.
  const washing = invoiceGoods.rows[0]!
  // This bill is in state 5 already. Applying puts it to 1, and issuing brings it back to 5, now
  // with the id of an invoice that exists.
  issue(world, applied(payer, 140, true), washing, calendar.time(139, '15:10:00'))
  // Goes the whole way: the bill passes through states 1 and 5 and ends at 7.
  const wrong = applied(prepaid, 20)
  issue(world, wrong, washing, calendar.time(20, '11:00:00'))
  reverse(world, wrong, '01', calendar.time(19, '08:50:00'))
  // Stays at status 0, so one request is left waiting for approval.
  applied(large, 1)
}
