// Issues an invoice at the tax platform, for goods that the platform knows. Each screen that does so hands in what it
// shows and asks besides.
import {
  choice,
  chosen,
  type Field,
  lines,
  part,
  type RecordAction,
  RecordForm,
  section,
  text,
  unseen,
} from '#blocks/recordScreen'
import { canBeIssued, type FpGovProduct, type FpOrderInfo } from '#business/invoices'
import { meetDemand, SyncedChoices, syncGovProduct } from '#business/invoices/taxPlatform'
import { alert, html, type TemplateResult } from '#kit'
import { type Answer, getLoginInfo, inBrackets, t } from '#runtime'
import { invoiceKinds, rateCode, rates, type SeenInvoice } from './invoiceCard'

const label = (name: string) => t(`fpOrderInfo.${name}`)
const loadInvoice = '/invoice/fpOrderInfo/ajax/loadFpOrderInfo'
const LIST = '/html/invoice/fpOrderInfo/listFpOrderInfo.html'

interface IssueScreen {
  /** Stands above all entries. */
  about: (invoice: SeenInvoice) => TemplateResult
  /** Of the buyer. */
  entries?: Field<FpOrderInfo>[]
  /** What the people are called who have to do with it. */
  people: Record<'jbrxm' | 'skr' | 'fhr', string>
  /** Who was named with the application, if that counts here. */
  named?: (invoice: SeenInvoice) => string | undefined
  /** The chosen goods bring their tax rate along. Otherwise only the user says it, and has to. */
  takesRate?: boolean
  /** What the invoice is loaded by, if not just its id. */
  params?: Record<string, string>
  /** Whether it can still be issued, if more than its bill has a say in that. */
  isOpen?: (invoice: SeenInvoice) => boolean
  /** What to say where it can't; without it the invoice is shown. */
  tellOver?: (invoice: SeenInvoice) => string
  saveText: string
  lastQuestion?: string
  /** What is sent besides the entries. */
  more?: object
  actions?: RecordAction<FpOrderInfo>[]
}

export function issueForm(screen: IssueScreen): RecordForm<FpOrderInfo> {
  const { about, entries = [], people, named, takesRate, ...others } = screen
  const { isOpen = canBeIssued, tellOver, more, ...options } = others
  let invoice: SeenInvoice
  const canSave = () => isOpen(invoice)

  const take = ({ data, extra }: Answer): object | string => {
    invoice = { ...(data as FpOrderInfo), ...extra }
    if (!canSave()) return tellOver?.(invoice) ?? invoice
    invoice.jbrxm = named?.(invoice) || invoice.kpr || getLoginInfo().nickname || ''
    // Bills are titled "month customer".
    invoice.bz = invoice.orderInfo?.title?.split(' ')[1] ?? ''
    // Without one it isn't free of tax.
    invoice.sl = rateCode(invoice.sl)
    return invoice
  }

  const goods = new SyncedChoices<FpGovProduct>({
    title: label('dlgGoods'),
    url: '/invoice/fpGovProduct/ajax/loadFpGovProductList',
    name: ({ spmc, spbmjc }) => [spmc, inBrackets(spbmjc)].join(''),
    number: ({ spbm }) => spbm,
    sync: { text: label('btnSyncGoods'), run: syncGovProduct },
    tell: () => alert(label('msgNoGoods')),
    takesTapped: true,
    none: () => alert(label('msgChooseGoods')),
    take: ({ spbm, spmc, sl }) => form.set({ spbm, spmc, ...(takesRate && { sl: rateCode(sl) }) }),
  })

  const chooser = () =>
    html`<button type="button" class="btn btn-wide" @click=${goods.open}>
      ${label('btnChooseGoods')}
    </button>`

  const form: RecordForm<FpOrderInfo> = new RecordForm<FpOrderInfo>({
    ...options,
    load: loadInvoice,
    take,
    fields: [
      unseen('id'),
      part({ view: () => about(invoice) }),
      ...entries,
      part({ view: chooser }, { when: canSave }),
      section(label('secIssue'), { when: canSave }),
      text('jbrxm', people.jbrxm, { required: true }),
      text('skr', people.skr),
      text('fhr', people.fhr),
      choice('fplxdm', label('lblKind'), invoiceKinds(), { always: true }),
      chosen('spmc', label('lblGoodsName'), {
        required: true,
        hint: label('phGoods'),
        others: ['spbm'],
        open: goods.open,
      }),
      choice('sl', label('lblRate'), rates, { always: true, required: !takesRate }),
      lines('bz', label('lblNote'), { hint: label('phNote') }),
    ],
    canSave,
    save: '/invoice/fpOrderInfo/ajax/issueFp',
    isJson: true,
    more: () => {
      const { spbm, spmc } = form.values
      return { ...more, fpOrderDetailList: [{ spbm, spmc }] }
    },
    failure: t('common.msgSystemError'),
    meet: meetDemand,
    // Somebody else may have been faster.
    afterRefusal: () => form.lookAgain(),
    // Issued once more with another rate, there would be two.
    stores: 'addition',
    savedText: label('msgIssued'),
    list: LIST,
  })
  return form
}
