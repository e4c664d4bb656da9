// /invoice/fpRedOrderInfo/…: red invoices, which take others back.
import { reverse } from '../world/invoices'
import { type Calls, ok, page, refuse, save } from './call'
import { byPlatform } from './invoice-platform'
import { textRecords } from './invoice-records'

/**
 * Lists red invoices and makes them out of issued blue ones. A new one starts from the blue
 * invoice it takes back, named by refFpId, and reverse does the work in the world once ownership,
 * state and reason have been checked. The platform's demands come before these checks, so a client
 * that still owes it something hears of that first.
 */
const path = '/invoice/fpRedOrderInfo/ajax/'
const searched = ['yfplxdm', 'yzzfpdm', 'yzzfphm', 'yfphm', 'hzfpxxqrdid'] as const

export const redInvoices: Calls = {
  ...textRecords(path, 'FpRedOrderInfo', { table: ({ redInvoices }) => redInvoices }),

  // The state has to match exactly here; unlike in the list of blue invoices, '1' doesn't bring
  // '0' along.
  [`${path}loadFpRedOrderInfoList`]: ({ params, world, staff }) => {
    const asked = params.text('fpStatus')
    const found = world.redInvoices
      .where(({ comId, fpStatus }) => comId === staff.comId && (!asked || fpStatus === asked))
      .filter((each) => searched.every((name) => (each[name] ?? '').includes(params.text(name))))
    return ok(page(found.reverse(), params))
  },

  [`${path}saveFpRedOrderInfo`]: save(
    byPlatform(({ params, world, staff }) => {
      const { json } = params
      const invoice = world.invoices.get(json.text('refFpId'))
      // Only state '5' can be taken back. An invoice in state '8' counts as issued elsewhere, but
      // here it gets the same answer as a missing or foreign one.
      if (invoice?.comId !== staff.comId || invoice.fpStatus !== '5') return refuse('发票不存在！')
      // Checked before the reason, so that a second attempt is turned down whatever it sends.
      if (invoice.chzt === '1') return refuse('该发票已红冲！')
      if (!json.has('chyydm')) return refuse('请选择红冲原因！')
      reverse(world, invoice, json.text('chyydm'))
      return ok()
    }),
  ),
}
