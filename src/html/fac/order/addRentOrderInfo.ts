// A laundry rents linen to a hotel, together with the washing.
import { LineForm } from '#blocks/lineForm'
import { recordRow } from '#blocks/record'
import { amount, part, picked, RecordForm } from '#blocks/recordScreen'
import { productTitle } from '#business/products'
import type { FacOrderInfo } from '#business/supplyOrders'
import {
  chooseTemplates,
  columnsOf,
  contactFields,
  faultIn,
  type OrderLine,
  orderHead,
} from '#business/supplyOrders/form'
import { alert, html } from '#kit'
import {
  type Answer,
  addAmounts,
  goBack,
  initWindowReady,
  isCode,
  leaveTo,
  loadInPlace,
  money,
  t,
} from '#runtime'
import { askNewProduct } from './newProduct'

/** As typed. */
interface Line extends OrderLine {
  /** Products that were added by name have no number of their own. */
  key: string
  /**
   * Starts as the sale price of the template, or as the price given with a product of one's own,
   * and can be changed in the table.
   */
  price: string
  /**
   * Starts empty for both kinds of product, so it has to be typed in every line before the form
   * can be saved.
   */
  washingPrice: string
}

const text = (key: string) => t(`addRentOrder.${key}`)
/**
 * Labels that are the same as on the purchase form are taken from its texts; `text` gives those of
 * renting.
 */
const word = (key: string) => t(`addFacOrder.${key}`)
const ORDERS = '/html/fac/order/listRentOrderInfo.html'

/** The fees have eight digits. */
const MOST = 99_999_999

/**
 * The test for emptiness is needed because Number('') is 0 and would pass. So '0' and '2.5' are
 * accepted, while '', '-1' and 'abc' are not.
 */
const isNumber = (typed: string) => typed.trim() !== '' && Number(typed) >= 0

/**
 * Gathers products from two sources, the templates that are ticked and those that the user names
 * meanwhile, and returns them in this order as new lines. `ordered` is read and not changed.
 */
async function chooseProducts(ordered: Line[]): Promise<Line[]> {
  const own: Line[] = []
  // The product is put into `own` before finish() is called, because the lines are put together
  // from `own` as soon as the chooser is done.
  const addOwn = (finish: () => void) =>
    askNewProduct(({ productName, price }) => {
      // A product of one's own has no number, so its productId is 0. Several of them may be in one
      // order, which is why the lines are told apart by `key`.
      const blank = { productId: 0, spec: '', color: '', qty: '', washingPrice: '' } as const
      // The time in milliseconds makes the key differ from one added product to the next, and the
      // word before it keeps it apart from the keys of templates, which are bare numbers.
      own.push({ key: `own ${Date.now()}`, productName, price, ...blank })
      finish()
    })
  const templates = await chooseTemplates({
    price: ({ salePrice }) => t('addRentOrder.txtPrice', { price: salePrice }),
    ordered: ordered.map(({ productId }) => productId),
    // The button for a product of one's own stands inside the chooser and gets its `finish`, so
    // that naming a product can end the choice too.
    more: (finish) => html`<div class="actions">
      <button type="button" class="btn" id="btnNewProduct" @click=${() => addOwn(finish)}>
        ${text('btnNewProduct')}
      </button>
    </div>`,
  })
  // The number of the template serves as key and as productId. A template without a sale price
  // gives an empty price, which the check refuses until one is typed, and not the text
  // 'undefined'.
  const lines = templates.map(
    ({ sysProductId: productId, productName, spec, color, salePrice }) => ({
      key: String(productId),
      productId,
      productName,
      spec,
      color,
      price: String(salePrice ?? ''),
      qty: '',
      washingPrice: '',
    }),
  )
  return [...lines, ...own]
}

/** Its contract comes next: on paper, at the platform, or without the laundry, where the platform signs for it. */
async function goOn({ data, extra }: Answer) {
  // Paper is decided first: a silent signature counts for a contract that isn't on paper, so a
  // laundry with that right still gets the paper form for type 0.
  const isPaper = isCode(extra?.contractType, 0)
  const isSilent = !isPaper && isCode(extra?.contractRegUser?.silentSignAuth, 20)
  // This case ends before the id is looked at, since no contract form is opened for it.
  if (isSilent) {
    await alert(text('msgWaitForCheck'))
    return void goBack()
  }
  // The message is awaited, so that the page isn't left before it has been answered. The fuller
  // text appears when there is a number to go on with.
  await alert(data?.id ? text('msgSaveSuccess') : t('common.msgSaveSuccess'))
  // After a lost answer nobody has told its number: the way to its contract begins in the list.
  if (!data?.id) return leaveTo(ORDERS)
  // The kind of contract changes the page alone; both get the same source type and the number of
  // the order.
  const form = isPaper ? 'addContractInfo' : 'addRentElecContractInfo1'
  const contract = `/html/company/contractInfo/${form}.html?sourceType=7&sourceRefId=${data.id}`
  loadInPlace(contract, true)
}

initWindowReady({
  plusReady() {
    const products: LineForm<Line> = new LineForm<Line>({
      title: productTitle,
      // Not the productId, which is 0 for every product that was added by name.
      id: ({ key }) => key,
      columns: [
        { name: 'price', title: t('common.thPrice'), kind: 'amount' },
        { name: 'qty', title: t('common.thQty'), kind: 'count' },
        { name: 'washingPrice', title: text('thWashingPrice'), kind: 'amount' },
      ],
      adding: { text: word('btnAddProduct'), choose: () => chooseProducts(products.lines) },
      askDelete: text('msgConfirmDelete'),
      // The key is left out of what is saved: it tells lines apart on this page and has no meaning
      // beyond it.
      fields: (lines) =>
        columnsOf(
          lines.map(({ productId, productName, spec, color, price, qty, washingPrice }) => ({
            productId,
            productName,
            spec,
            color,
            price,
            qty,
            washingPrice,
          })),
        ),
    })

    const totals = () => {
      // While somebody is typing, an empty or unreadable quantity counts as 0, so that one
      // unfinished line doesn't turn the whole sum into NaN.
      const counts = products.lines.map(({ qty }) => Number(qty) || 0)
      // Both arrays come from the same lines in the same order, so the index fits. A price of
      // '2.5' with a quantity of '4' adds 10; washing prices aren't part of this total.
      const costs = products.lines.map(({ price }, index) => (Number(price) || 0) * counts[index]!)
      return html`<section class="card">
        ${recordRow(
          word('lblTotalQty'),
          counts.reduce((sum, count) => sum + count, 0),
        )}
        ${recordRow(word('lblTotalAmount'), html`<b>￥${money(addAmounts(costs))}</b>`, 'totalAmount')}
      </section>`
    }

    // Returns the message for the first wrong value of a line, in the order price, quantity,
    // washing price, or undefined when all three are numbers.
    const fault = ({ price, qty, washingPrice }: Line, line: number) => {
      // The keys are parts of text keys: an empty quantity leads to `msgQtyError`. Renaming one
      // here needs the same change in the texts.
      const isWrong = { Price: price, Qty: qty, WashingPrice: washingPrice }
      const wrong = Object.entries(isWrong).find(([, typed]) => !isNumber(typed))
      return wrong && t(`addRentOrder.msg${wrong[0]}Error`, { line })
    }

    new RecordForm<FacOrderInfo>({
      fields: [
        orderHead(text('txtCreate')),
        picked('cusComId', text('lblCusComName'), {
          from: 'customer',
          shows: 'cusComName',
          required: true,
          hint: text('phCusComName'),
        }),
        part(products),
        part({ view: totals }),
        amount('creditAmount', text('lblCreditAmount'), { required: true, preset: 0, max: MOST }),
        amount('minWashingAmount', text('lblMinWashingAmount'), { required: true, max: MOST }),
        ...contactFields(),
      ],
      // The lines are checked here as typed, before they are turned into fields, so `fault` sees
      // the strings and can tell an empty one from a 0.
      check: () => faultIn(products.lines, fault),
      lastQuestion: word('msgConfirmSave'),
      more: () => ({ gps: '' }),
      save: '/fac/facOrderInfo/saveRentOrderInfo',
      savedText: '',
      goOn,
    })
  },
})
