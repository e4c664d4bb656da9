// /invoice/fpOrderInfo/…, /invoice/fpOrderDetail/…: blue invoices from the application on.
import { applyForInvoice, billOf, freeBillOf, issue, setStatus } from '../world/invoices'
import { type Answer, ask, type Calls, ok, page, type Request, refuse, save } from './call'
import { byPlatform } from './invoice-platform'
import { textRecords } from './invoice-records'
import type { Params } from './params'

/**
 * Takes blue invoices from the application for a bill to the issuing on the tax platform. Reading
 * goes through find, which lets both sides of a bill in. Status changes and issuing go through
 * change, which narrows this to the company that owns the invoice and to invoices not yet issued.
 * Invoice and bill are tied together: an application is refused while its bill has an open
 * invoice, and giving up an unissued invoice frees the bill again. Only issuing asks the platform,
 * and it does so after the sent fields have been stored.
 */
const path = '/invoice/fpOrderInfo/ajax/'
const missing = () => refuse('发票不存在！')

/** The washing company has all of its own, a hotel those for its bills. */
function find({ world, staff }: Request, id: string) {
  const invoice = world.invoices.get(id)
  // The second company comes from the bill, so an invoice without a bill is seen by its own
  // company alone. An unknown id makes isSeen undefined and ends in the same answer as a foreign
  // invoice.
  const isSeen =
    invoice && [invoice.comId, billOf(world, invoice)?.comId].some((comId) => comId === staff.comId)
  return isSeen ? invoice : undefined
}

/**
 * Both states close an invoice to change, and deleting it in one of them leaves its bill taken.
 */
const isIssued = ({ fpStatus }: { fpStatus?: string }) => fpStatus === '5' || fpStatus === '8'

/** A list of what is open has new applications, too. */
const statesOf = (asked: string) => (asked === '1' ? ['0', '1'] : [asked])

/**
 * Each name is both a field of the invoice and a parameter of the search, so a new entry needs the
 * same spelling on both sides.
 */
const searched = ['gfmc', 'jbrxm', 'skr', 'fhr', 'sjhm', 'fpzt', 'fphm'] as const

/**
 * Guards the calls that alter an invoice. The fields are passed apart from the request because the
 * id comes from the parameters in one caller and from the JSON body in the other. What run returns
 * is the answer; undefined stands for a plain success.
 */
function change(request: Request, fields: Params, run: (id: string) => Answer | undefined): Answer {
  const invoice = find(request, fields.text('id'))
  // Stricter than find: a hotel may read an invoice for its bill, but here it hears that there is
  // none. A missing invoice falls out here too, so the lines below can count on one.
  if (invoice?.comId !== request.staff.comId) return missing()
  if (isIssued(invoice)) return refuse('发票已开具！')
  return run(String(invoice.id)) ?? ok()
}

/**
 * The general record calls are spread first, so that a call written out below replaces one with
 * the same address. Moving the spreads to the end would turn that round.
 */
export const invoices: Calls = {
  ...textRecords(path, 'FpOrderInfo', { table: ({ invoices }) => invoices }),
  ...textRecords('/invoice/fpOrderDetail/ajax/', 'FpOrderDetail', {
    table: ({ invoiceLines }) => invoiceLines,
    search: ['spmc', 'spbm', 'orderId'],
  }),

  [`${path}loadFpOrderInfoList`]: ({ params, world, staff }) => {
    // Asking for '1' gives the states '0' and '1', any other state gives just itself, and no state
    // gives all. An invoice without a state counts as '' and so drops out once a state is asked
    // for.
    const asked = params.text('fpStatus')
    const found = world.invoices
      .where(({ comId }) => comId === staff.comId)
      .filter(({ fpStatus = '' }) => !asked || statesOf(asked).includes(fpStatus))
      .filter((each) => searched.every((name) => (each[name] ?? '').includes(params.text(name))))
    // Turned round before it is cut into pages, so that the first page starts with the rows that
    // stand last in the table. The filter has made a new array, so reversing it in place leaves
    // the table's order alone.
    return ok(page(found.reverse(), params))
  },

  [`${path}loadFpOrderInfo`]: (request) => {
    const { world, params } = request
    const invoice = find(request, params.text('id'))
    if (!invoice) return missing()
    // Ids are compared as texts, because the records of invoices keep references as texts while
    // their own ids are numbers: '12' has to match 12. A missing reference becomes 'undefined' and
    // matches no id.
    const isOf = (id: unknown) => String(id) === String(invoice.id)
    const fpOrderDetailList = world.invoiceLines.where(({ orderId }) => isOf(orderId))
    const redInfo = world.redInvoices.find(({ refFpId }) => isOf(refFpId))
    const orderInfo = billOf(world, invoice)
    // The contract is looked up by its two sides: the company of the bill as the customer and the
    // company of the invoice as the other party.
    const contractInfo = world.contracts.find(
      ({ cusComId, comId }) => cusComId === orderInfo?.comId && comId === invoice.comId,
    )
    // The lines travel inside the invoice, while bill, red invoice and contract are put beside it.
    // These three may be undefined, as each comes from a search that can fail.
    return ok(
      { ...invoice, fpOrderDetailList },
      { extra: { orderInfo, redInfo, contractInfo, kpr: '何静' } },
    )
  },

  [`${path}saveFpOrderInfo`]: save((request) => {
    const { params, world, staff } = request
    const sent = params.json.texts()
    // The bill is found from the sent fields, before there is an invoice. Without one the
    // application still goes on: the checks that need a bill are passed over, and the invoice
    // belongs to the company of whoever applies.
    const order = billOf(world, sent)
    if (!sent.gfmc || !sent.gfsh) return refuse('请填写购买方！')
    // Either side of the bill may apply, the hotel that pays or the company that receives. Others
    // are told that the bill doesn't exist.
    if (order && ![order.comId, order.receiveComId].includes(staff.comId)) {
      return refuse('账单不存在！')
    }
    // Just '0' and '1' block a new application for the same bill. An invoice in state '3' doesn't,
    // which fits with updateFpState freeing the bill at that state.
    const isOpen = (each: { refOrderId?: string; fpStatus?: string }) =>
      each.refOrderId === sent.refOrderId && ['0', '1'].includes(each.fpStatus ?? '')
    if (order?.invoiceState === 5 || (order && world.invoices.find(isOpen))) {
      return refuse('该账单已申请开票！')
    }
    // A title that differs from the bill's company is a question and no refusal: the client sends
    // the form again with a confirmFlag other than 0 and then gets past this line. It comes after
    // the refusals, so nobody confirms an application that can't succeed.
    if (order && sent.gfmc !== order.comName && !params.number('confirmFlag')) {
      return ask('发票抬头与租洗协议签署方不一致')
    }
    // For a bill the invoice goes to the receiving company, even when the hotel applies. Taking
    // staff.comId in both cases would give the hotel's applications to the hotel.
    applyForInvoice(world, order?.receiveComId ?? staff.comId, sent)
    return ok()
  }),

  [`${path}updateFpState`]: save((request) =>
    change(request, request.params, (id) => {
      const { world, params } = request
      const invoice = setStatus(world.invoices.get(id)!, params.number('fpStatus'))
      // State '3' gives the bill back for another application; other states leave it taken. The
      // state is read from the invoice after setStatus, where it is a text, though the parameter
      // was read as a number.
      if (invoice.fpStatus === '3') freeBillOf(world, invoice)
      return undefined
    }),
  ),

  /** Deletes it. */
  [`${path}updateState`]: save((request) => {
    const { params, world, staff } = request
    // The id arrives as a list, of which the first alone counts. An empty list becomes '' and is
    // looked up like any other id.
    const invoice = find(request, params.list('id')[0] ?? '')
    if (invoice?.comId !== staff.comId) return missing()
    world.invoices.remove(invoice.id)
    // The bill is freed only if the invoice had not been issued. The invoice at hand is still
    // readable after its removal from the table.
    if (!isIssued(invoice)) freeBillOf(world, invoice)
    return ok()
  }),

  [`${path}issueFp`]: save((request) => {
    const { json } = request.params
    return change(request, json, (id) => {
      const { world } = request
      // The code of the goods comes from the first line of the form, whose fields have flat names
      // such as 'fpOrderDetailList[0].spbm', but the name of the goods comes from the form itself.
      const line = { spbm: json.text('fpOrderDetailList[0].spbm'), spmc: json.text('spmc') }
      if (!line.spbm || !json.has('jbrxm')) return refuse('请选择商品和开票人！')
      // The id is left out so that its text can't replace the number in the record, and the state
      // so that it goes through setStatus below.
      const { id: _, fpStatus, ...sent } = json.texts()
      const invoice = world.invoices.get(id)!
      for (const [name, value] of Object.entries(sent)) {
        // Names with a bracket belong to the lines and are no fields of the invoice. Of gfmc and
        // 'fpOrderDetailList[0].spbm', just gfmc is copied.
        if (!name.includes('[')) Object.assign(invoice, { [name]: value })
      }
      // What was sent is stored, whatever the platform says to it: so is the state that comes with an approval.
      if (fpStatus) setStatus(invoice, Number(fpStatus))
      // byPlatform gives back a function, which is called at once with the request. A demand of
      // the platform therefore stops issue alone; the fields and the state set above stay, and the
      // client can send the form again.
      return byPlatform(() => {
        issue(world, invoice, { ...line, sl: json.text('sl') })
        return ok()
      })(request)
    })
  }),
}
