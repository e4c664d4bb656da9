// The form in which an invoice is asked for, by the washing company or by its customer.
import { recordRow } from '#blocks/record'
import { part, RecordForm, section, unseen } from '#blocks/recordScreen'
import type { FpGovCustomer, FpOrderInfo } from '#business/invoices'
import { meetDemand, SyncedChoices, syncGovCustomer } from '#business/invoices/taxPlatform'
import type { OrderInfo } from '#business/payments'
import { alert, confirm, html, nothing } from '#kit'
import { type Answer, goBack, isCode, money, t, UrlParam } from '#runtime'
import { buyerEntries } from './buyerEntries'

const label = (name: string) => t(`fpOrderInfo.${name}`)

/**
 * Shared by both sides: `isCustomer` takes away what only the issuing company can do, namely
 * syncing buyers and meeting the tax platform's demands.
 */
interface ApplicationOptions {
  /** The list that comes next. */
  list: string
  /** The hotel that is to get it: it can't answer for the washing company at the tax platform. */
  isCustomer?: boolean
  needsMobile?: boolean
}

export function applicationForm({ list, isCustomer, needsMobile = true }: ApplicationOptions) {
  const { orderId, id } = UrlParam.texts()
  // `||` also passes over an empty text, so `id` serves when `orderId` is blank. With neither, the
  // result is empty, `begin` isn't spread into the form and nothing is loaded.
  const refOrderId = orderId || id || ''
  let bill: OrderInfo | undefined

  /** A washing company can write an invoice without a bill, too. */
  const begin = {
    load: '/order/orderInfo/ajax/loadOrderInfo',
    params: { orderId: refOrderId, isFp: 1 },
    take: ({ data, extra }: Answer) => {
      bill = data
      // Only the customer is turned away, and only if the answer tells about the company: without
      // `comInfo` the form opens. The refusal returns a text in place of values.
      if (isCustomer && extra?.comInfo && !isCode(extra.comInfo.allowInvoice, 1)) {
        alert(label('msgNotAllowed')).then(goBack)
        return label('msgNotAllowed')
      }
      const { cusComName, businessLicenseNo } = extra?.fpTitle ?? {}
      return { gfmc: cusComName, gfsh: businessLicenseNo, jshj: money(data?.realPayAmount) }
    },
  }

  const billCard = () =>
    bill
      ? html`<section class="card">
          ${recordRow(label('lblBillTitle'), bill.title)}
          ${recordRow(label('lblBillAmount'), html`<b class="amount">${money(bill.realPayAmount)}</b>`)}
        </section>`
      : nothing

  // `take` uses `form`, which is declared further down. That works because it runs when a buyer is
  // chosen, long after both exist.
  const buyers = new SyncedChoices<FpGovCustomer>({
    title: label('dlgBuyer'),
    url: '/invoice/fpGovCustomer/ajax/loadFpGovCustomerList',
    // A getter, so that `cusComId` is read from the bill at the time of asking. A plain object
    // would be built before the bill has arrived and keep the empty text.
    get params() {
      return { length: -1, pageSize: -1, topState: 1, page: 1, cusComId: bill?.comId ?? '' }
    },
    name: ({ nsrmc }) => nsrmc,
    number: ({ nsrsbh }) => nsrsbh,
    sync: isCustomer ? undefined : { text: label('btnSyncBuyers'), run: syncGovCustomer },
    // Whatever the buyer's record lacks is set to an empty text, so that nothing of a buyer
    // entered before stays beside the new name. `refGovCusId` goes from 0 to the record's id, as a
    // text.
    take: ({ id, nsrmc, nsrsbh, dh, yh, zh, dz, gfyx }) =>
      form.set({
        refGovCusId: String(id),
        gfmc: nsrmc ?? '',
        gfsh: nsrsbh ?? '',
        gflxdh: dh ?? '',
        gfkhh: yh ?? '',
        gfyhzh: zh ?? '',
        gfdz: dz ?? '',
        yxdz: gfyx ?? '',
      }),
  })
  const chooser = () =>
    html`<button type="button" class="btn btn-wide" id="btnChooseBuyer" @click=${buyers.open}>
      ${label(isCustomer ? 'btnChooseFormer' : 'btnChooseBuyer')}
    </button>`

  const form: RecordForm<FpOrderInfo> = new RecordForm<FpOrderInfo>({
    ...(refOrderId && begin),
    fields: [
      unseen('refOrderId'),
      unseen('fpSrc'),
      unseen('refGovCusId'),
      part({ view: billCard }),
      part({ view: chooser }),
      section(label('secBuyer')),
      ...buyerEntries({ needsMobile, meetsDemands: !isCustomer }),
    ],
    defaults: { refOrderId, fpSrc: '0', refGovCusId: '0' },
    save: '/invoice/fpOrderInfo/ajax/saveFpOrderInfo?confirmFlag=0',
    isJson: true,
    failure: t('common.msgSystemError'),
    meet: isCustomer ? undefined : meetDemand,
    ask: () =>
      confirm(label('askOtherTitle'), { title: label('dlgOtherTitle'), ok: label('btnGoOn') }),
    list,
    // What is loaded is the bill.
    stores: 'addition',
  })
}
