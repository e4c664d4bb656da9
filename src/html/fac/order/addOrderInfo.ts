// A laundry buys linen of its maker, with chips if it wants, and pays a part by instalments as far as its credit goes.
import { asSeen } from '#blocks/decision'
import { LineForm } from '#blocks/lineForm'
import { lineTable, recordRow } from '#blocks/record'
import { part, RecordForm, radio } from '#blocks/recordScreen'
import type { CompanyInfo } from '#business/companies'
import { productTitle } from '#business/products'
import {
  CHIP_PRICE,
  type FacOrderInfo,
  type MonthCount,
  type PurchasePrice,
  purchasePrice,
} from '#business/supplyOrders'
import {
  chooseTemplates,
  columnsOf,
  contactFields,
  faultIn,
  type OrderLine,
  orderHead,
} from '#business/supplyOrders/form'
import { html, nothing, render, stateBox } from '#kit'
import { askAside, initWindowReady, leaveTo, loadInPlace, money, t, toFixed } from '#runtime'
import './addOrderInfo.css'

/**
 * The chip and the cost of instalments aren't in this price: price() works them out anew from it,
 * so a change of either choice needs no change in the lines.
 */
interface Line extends OrderLine {
  /** Of the piece alone. */
  price: number
}

const text = (key: string) => t(`addFacOrder.${key}`)
const yuan = (amount: number) => `￥${money(amount)}`
const ORDERS = '/html/fac/order/listOrderInfo.html'

/**
 * An empty company inside a Known means that the server answered without details. No Known at all
 * means that it didn't answer, and the credit card then shows dashes instead of zeros.
 */
interface Known {
  /** The company's last order. */
  newest?: FacOrderInfo
  /** With what it can pay. */
  company: Partial<CompanyInfo>
}

/** Nothing where the server doesn't tell. */
async function loadNewest(): Promise<Known | undefined> {
  // A missing answer is passed on as it is. An answer without an order is a normal case and leaves
  // `newest` undefined, with an empty company where no details came.
  const answer = await askAside('/fac/facOrderInfo/loadNewestFacOrderInfoAndCredit')
  return answer && { newest: answer.data ?? undefined, company: answer.extra?.comInfo ?? {} }
}

/** Some companies have typed their region a second time. */
const fullAddress = ({ orgInfo, address }: Partial<CompanyInfo>) =>
  address?.startsWith(orgInfo ?? '') ? address : `${orgInfo ?? ''}${address ?? ''}`

// The form waits for the answer because its preset contact and its choice of instalments are fixed
// when it is built. The loading box fills the page until then.
initWindowReady({
  async plusReady() {
    render(stateBox('loading'), document.querySelector('main')!)
    openForm(await loadNewest())
  },
})

/**
 * What is missing or unreadable becomes 0, and a 0 in either of the two is enough for canBorrow to
 * refuse instalments.
 */
const creditOf = ({ creditBalance, creditUseRate }: Partial<CompanyInfo>) => ({
  creditBalance: Number(creditBalance) || 0,
  creditUseRate: Number(creditUseRate) || 0,
})

/** Who doesn't hear of the credit can still pay at once. */
function openForm(known?: Known) {
  // An unanswered question is treated as a company without credit. The contact is then taken from
  // the last order, next from the company, and last left empty, field by field.
  const { newest, company }: Known = known ?? { company: {} }
  const { linkName, tel } = company
  // Not a constant: isAsSeen replaces it shortly before saving. Whatever needs the credit must
  // read `terms` at the moment of use and not keep a copy.
  let terms = creditOf(company)
  // Asked again whenever it is needed, so the choice of instalments can disappear while the form
  // is open.
  const canBorrow = () => terms.creditBalance > 0 && terms.creditUseRate > 0
  // Paying at once is offered in any case, the others up to the company's limit: a limit of 12
  // leaves 0, 6 and 12, and a missing limit leaves 0 alone. The list is made once and doesn't
  // follow later terms.
  const counts = [
    { value: 0, text: text('txtMonthCount0') },
    ...[6, 12, 24, 36]
      .filter((count) => count <= (Number(company.maxInstallmentMonth) || 0))
      .map((count) => ({ value: count, text: t('addFacOrder.txtMonthCount', { count }) })),
  ]

  /** A choice that was kept from before can't be seen without credit, and doesn't count then. */
  const monthCount = () => (canBorrow() ? Number(form.values.monthCount) || 0 : 0) as MonthCount

  // The one place where amounts come from: table, totals, pay plan and saved lines call it, so
  // they agree with each other. It reads the lines, the choices and the terms afresh each time.
  // `form` and `products` are declared further down, so it must not run before both exist.
  const price = (): PurchasePrice => {
    const useChip = form.values.useChip === '1'
    return purchasePrice(products.lines, { useChip, monthCount: monthCount(), ...terms })
  }

  /** Another order may have used the credit up: then more is due at once. */
  const isAsSeen = asSeen(
    () => [[text('lblFirstAmount'), yuan(price().firstAmount)]],
    async () => {
      // Without an answer the former terms stay. New terms must be in place before form.set, so
      // that whatever calls price() from there on counts with them; the empty object changes no
      // typed value.
      const now = await loadNewest()
      if (now) terms = creditOf(now.company)
      form.set({})
    },
  )

  // The lines keep the bare price of the piece. The price column and the saved fields are derived
  // from it together with the choices elsewhere on the form.
  const products: LineForm<Line> = new LineForm<Line>({
    title: productTitle,
    // The product number identifies a line, which is why the chooser is told below what has been
    // ordered already.
    id: ({ productId }) => productId,
    facts: [
      {
        title: t('common.thPrice'),
        // With instalments the real price is shown to three decimals, otherwise the unit price to
        // two. Whether there are instalments is read from the computed plan and not from the
        // radio, whose kept choice may not count any more.
        value(line) {
          const { instalments, unitPrice, realPrice } = price()
          return instalments.length
            ? toFixed(realPrice(line.price), 3)
            : toFixed(unitPrice(line.price), 2)
        },
      },
    ],
    columns: [{ name: 'qty', title: t('common.thQty'), kind: 'count' }],
    adding: {
      text: text('btnAddProduct'),
      async choose() {
        // The numbers of the present lines go along as `ordered`, read when the button is tapped,
        // so products added earlier are among them.
        const chosen = await chooseTemplates({
          params: { useChannel: 0 },
          price: (template) => yuan(template.price),
          ordered: products.lines.map(({ productId }) => productId),
        })
        // The template's sysProductId becomes the productId of the line. `price` is here the
        // template's own amount and hides the function of that name. The quantity is left empty
        // for the user to type.
        return chosen.map(({ sysProductId: productId, productName, spec, color, price }) => ({
          productId,
          productName,
          spec,
          color,
          price,
          qty: '',
        }))
      },
    },
    fields(lines) {
      // Taken out before the mapping, because inside it `price` names the amount of a line and no
      // longer the function. One call also serves all the lines with the same terms.
      const { unitPrice, realPrice } = price()
      return columnsOf(
        lines.map(({ productId, productName, spec, color, price, qty }) => ({
          productId,
          productName,
          spec,
          color,
          price: toFixed(unitPrice(price), 2),
          realPrice: toFixed(realPrice(price), 2),
          qty: qty.trim(),
        })),
      )
    },
  })

  // A dash says that the credit is unknown, while ￥0 would claim that there is none.
  const credit = () => html`<section class="card">
    ${recordRow(text('lblCreditBalance'), known ? yuan(terms.creditBalance) : '–')}
    ${recordRow(text('lblCreditUseRate'), known ? `${terms.creditUseRate}%` : '–')}
  </section>`

  // Computed anew at each drawing, so it follows quantities, chip and instalments without being
  // told of a change.
  const totals = () => {
    const { totalQty, chipAmount, productAmount, totalAmount } = price()
    return html`<section class="card">
      ${recordRow(text('lblTotalQty'), totalQty)}
      ${recordRow(text('lblChipAmount'), yuan(chipAmount))}
      ${recordRow(text('lblProductAmount'), yuan(productAmount))}
      ${recordRow(text('lblTotalAmount'), html`<b>${yuan(totalAmount)}</b>`, 'totalAmount')}
    </section>`
  }

  // Without a plan the whole card is left out. That covers both paying at once and a kept choice
  // that has lost its credit, as monthCount() gives 0 in either case.
  const instalments = () => {
    const { firstAmount, creditAmount, instalments } = price()
    if (!instalments.length) return nothing
    return html`<section class="card" id="payPlan">
      ${recordRow(text('lblFirstAmount'), yuan(firstAmount))}
      ${recordRow(text('lblCreditPayAmount'), yuan(creditAmount))}
      ${lineTable(instalments, [
        { title: text('lblMonthCount'), value: ({ planNo }) => planNo },
        { title: text('lblPayDate'), value: ({ planDate }) => planDate },
        {
          title: text('lblMonthAmount'),
          value: ({ planAmount }) => planAmount,
          kind: 'amount',
          sum: true,
        },
      ])}
    </section>`
  }

  // The cards for credit, totals and pay plan are views without a value of their own; they are
  // functions, so they can be drawn again from the current state. The radio for instalments
  // depends on canBorrow and goes when the credit does.
  const form: RecordForm<FacOrderInfo> = new RecordForm<FacOrderInfo>({
    fields: [
      orderHead(text('txtCreate')),
      part({ view: credit }),
      radio(
        'useChip',
        `${text('lblUseChip')} (￥${CHIP_PRICE}${text('txtChipPriceUnit')})`,
        [
          { value: 1, text: t('common.txtYes') },
          { value: 0, text: t('common.txtNo') },
        ],
        { preset: 1 },
      ),
      part(products),
      part({ view: totals }),
      {
        ...radio('monthCount', text('lblCreditRadio'), counts, { preset: 0, when: canBorrow }),
        look: 'wide',
      },
      part({ view: instalments }),
      ...contactFields(100),
    ],
    defaults: {
      linkName: newest?.linkName || linkName || '',
      linkTel: newest?.linkTel || tel || '',
      linkAddress: newest?.linkAddress || fullAddress(company),
    },
    // Written as a negation so that unreadable input fails too: 'abc' becomes NaN, and NaN < 1
    // would be false. An empty quantity becomes 0 and fails as well. The number of the faulty line
    // is put behind the message.
    check: () =>
      faultIn(products.lines, ({ qty }, line) => !(Number(qty) >= 1) && text('msgQtyError') + line),
    // Who pays at once doesn't depend on the credit and passes without another request. With
    // instalments the amount due at first is compared. Should the new terms end the credit,
    // monthCount() is 0 and the next attempt passes here.
    isAsSeen: async () => !monthCount() || isAsSeen(),
    lastQuestion: text('msgConfirmSave'),
    // Gives the count that applies and not the one that was chosen: a 12 kept in the form is saved
    // as 0 once the credit is gone.
    more: () => ({ gps: '', monthCount: monthCount() }),
    save: '/fac/facOrderInfo/saveFacOrderInfo',
    savedText: text('msgSaveSuccess'),
    goOn({ data }) {
      const contract = '/html/company/contractInfo/addElectContractInfo.html?sourceType=1'
      // The number of the saved order ties the contract to it, so this way needs an id in the
      // answer.
      if (data?.id) loadInPlace(`${contract}&sourceRefId=${data.id}`, true)
      // After a lost answer nobody has told its number: the way to its contract begins in the list.
      else leaveTo(ORDERS)
    },
  })
}
