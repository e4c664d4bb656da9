// Where a washing company decides about an application: it issues the invoice, or rejects it. What is decided is only
// to be read.
import { recordRow } from '#blocks/record'
import {
  choice,
  chosen,
  lines,
  part,
  type RecordAction,
  RecordForm,
  section,
  text,
  unseen,
} from '#blocks/recordScreen'
import {
  canBeIssued,
  type FpGovProduct,
  type FpOrderInfo,
  FpStatus,
  isIssued,
  isRejected,
} from '#business/invoices'
import { buyerEntries } from '#business/invoices/applying'
import { meetDemand, SyncedChoices, syncGovProduct } from '#business/invoices/taxPlatform'
import { alert, html, nothing } from '#kit'
import { type Answer, getLoginInfo, goBack, load, openWindow, save, t } from '#runtime'
import {
  buyerRows,
  documentsCard,
  headCard,
  invoiceKinds,
  issueCard,
  rates,
  type SeenInvoice,
  shownMoney,
} from './invoiceCard'

const label = (name: string) => t(`fpOrderInfo.${name}`)
const loadInvoice = '/invoice/fpOrderInfo/ajax/loadFpOrderInfo'
const LIST = '/html/invoice/fpOrderInfo/listFpOrderInfo.html'

interface IssueOptions {
  /** The buyer can still be put right here. */
  changesBuyer?: boolean
}

export function issueForm({ changesBuyer }: IssueOptions = {}): void {
  let invoice: SeenInvoice
  const isOpen = () => canBeIssued(invoice, invoice.orderInfo)

  const take = ({ data, extra }: Answer): object | string => {
    invoice = { ...(data as FpOrderInfo), ...extra }
    if (!isOpen()) {
      if (!changesBuyer) return invoice
      const reason = label(isRejected(invoice) ? 'msgIsRejected' : 'msgAlreadyIssued')
      alert(reason).then(goBack)
      return reason
    }
    const issuer = (changesBuyer && invoice.jbrxm) || invoice.kpr || getLoginInfo().nickname
    // Bills are titled "month customer".
    return { ...invoice, jbrxm: issuer, bz: invoice.orderInfo?.title?.split(' ')[1] ?? '' }
  }

  /** Somebody else may have been faster. */
  const lookAgain = () => form.lookAgain()

  const goods = new SyncedChoices<FpGovProduct>({
    title: label('dlgGoods'),
    url: '/invoice/fpGovProduct/ajax/loadFpGovProductList',
    name: ({ spmc, spbmjc }) => (spbmjc ? `${spmc}（${spbmjc}）` : spmc),
    number: ({ spbm }) => spbm,
    sync: { text: label('btnSyncGoods'), run: syncGovProduct },
    tell: () => alert(label('msgNoGoods')),
    none: () => alert(label('msgChooseGoods')),
    // One whose rate is unknown leaves it to the user.
    take: ({ spbm, spmc, sl }) => form.set({ spbm, spmc, sl: sl ? String(Number(sl)) : '' }),
  })

  const contract: RecordAction<FpOrderInfo> = {
    text: label('btnContract'),
    when: isOpen,
    tap: () =>
      invoice.contractInfo
        ? openWindow(
            `/html/company/contractInfo/showRentContractInfo.html?id=${invoice.contractInfo.id}`,
          )
        : alert(label('msgNoContract')),
  }
  const rejection: RecordAction<FpOrderInfo> = {
    text: label('btnReject'),
    danger: true,
    when: isOpen,
    async tap(_, button, _invoice, isAsSeen) {
      const rejected = await save({
        url: '/invoice/fpOrderInfo/ajax/updateFpState',
        button,
        question: label('askReject'),
        data: { id: invoice.id, fpStatus: FpStatus.Rejected },
        isAsSeen,
        afterRefusal: lookAgain,
      })
      if (!rejected) return
      invoice.fpStatus = String(FpStatus.Rejected)
      form.set({})
      await lookAgain()
      await alert(label('msgRejected'))
    },
  }

  const billCard = () =>
    html`<section class="card">
      ${recordRow(label('lblBillTitle'), invoice.orderInfo?.title)}
      ${recordRow(label('lblBillAmount'), shownMoney(invoice.orderInfo?.realPayAmount))}
    </section>`
  const invoiceCards = () =>
    html`${headCard(invoice)}${isOpen() ? nothing : issueCard(invoice)}${documentsCard(invoice)}`

  const form: RecordForm<FpOrderInfo> = new RecordForm<FpOrderInfo>({
    load: loadInvoice,
    take,
    fields: [
      unseen('id'),
      part({ view: changesBuyer ? billCard : invoiceCards }),
      ...(changesBuyer
        ? [
            unseen<FpOrderInfo>('refGovCusId'),
            section<FpOrderInfo>(label('secBuyer')),
            ...buyerEntries({ meetsDemands: true }),
          ]
        : []),
      section(label('secIssue'), { when: isOpen }),
      text('jbrxm', label(changesBuyer ? 'lblHandler' : 'lblIssuer'), { required: true }),
      text('skr', label(changesBuyer ? 'lblPayee' : 'skr')),
      text('fhr', label(changesBuyer ? 'lblReviewer' : 'fhr')),
      choice('fplxdm', label('lblKind'), invoiceKinds(), { always: true }),
      chosen('spmc', label('lblGoodsName'), {
        required: true,
        hint: label('phGoods'),
        others: ['spbm'],
        open: goods.open,
      }),
      choice('sl', label('lblRate'), rates, { always: true, required: true }),
      lines('bz', label('lblNote'), { hint: label('phNote') }),
    ],
    canSave: isOpen,
    alsoSeen: [
      text('fpStatusName', label('fpStatus')),
      text('jshj', label('lblBillAmount')),
      ...(changesBuyer ? [] : buyerRows).map((name) => text<FpOrderInfo>(name, label(name))),
    ],
    saveText: label(changesBuyer ? 'issueTitle' : 'btnApproveIssue'),
    lastQuestion: changesBuyer ? undefined : label('askIssue'),
    save: '/invoice/fpOrderInfo/ajax/issueFp',
    isJson: true,
    more: () => {
      const { spbm, spmc } = form.values
      // The server expects this state with an approval, too.
      const approval = changesBuyer ? {} : { fpStatus: FpStatus.Rejected }
      return { ...approval, fpOrderDetailList: [{ spbm, spmc }] }
    },
    failure: t('common.msgSystemError'),
    meet: meetDemand,
    afterRefusal: lookAgain,
    // The tax platform may be slow: until it is known what became of a try, nothing else goes out unasked.
    repeats: {
      find: async () => {
        const answer = await load<FpOrderInfo>(loadInvoice, { id: invoice.id })
        return answer && isIssued(answer.data) ? answer : undefined
      },
      lookIn: LIST,
    },
    savedText: label('msgIssued'),
    list: LIST,
    actions: changesBuyer ? [] : [contract, rejection],
  })
}
