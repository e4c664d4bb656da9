// A laundry buys linen of its maker, with chips if it wants, and pays a part by instalments as far as its credit goes.
import { LineForm } from '#blocks/lineForm'
import { lineTable, recordRow } from '#blocks/record'
import { part, RecordForm, radio, unseen } from '#blocks/recordScreen'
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
  contactFields,
  faultIn,
  type OrderLine,
  orderHead,
  sentOnce,
} from '#business/supplyOrders/form'
import { html, nothing, render, stateBox } from '#kit'
import {
  type Answer,
  fireReloadList,
  initWindowReady,
  loadInPlace,
  requestQuietly,
  t,
  toFixed,
} from '#runtime'

interface Line extends OrderLine {
  /** Of the piece alone. */
  price: number
}

const text = (key: string) => t(`addFacOrder.${key}`)
const money = (amount: number) => `￥${toFixed(amount, 2)}`
const ORDERS = '/html/fac/order/listOrderInfo.html'

/** The company's last order, and what it can pay with. Who doesn't hear of it can still pay at once. */
async function loadNewest(): Promise<{ newest?: FacOrderInfo; company: Partial<CompanyInfo> }> {
  const answer = await requestQuietly('/fac/facOrderInfo/loadNewestFacOrderInfoAndCredit', {})
  if (typeof answer === 'string') return { company: {} }
  return { newest: answer.data ?? undefined, company: answer.extra?.comInfo ?? {} }
}

/** Some companies have typed their region a second time. */
const fullAddress = ({ orgInfo, address }: Partial<CompanyInfo>) =>
  address?.startsWith(orgInfo ?? '') ? address : `${orgInfo ?? ''}${address ?? ''}`

initWindowReady({
  async plusReady() {
    render(stateBox('loading'), document.querySelector('main')!)
    const { newest, company } = await loadNewest()
    openForm(company, newest)
  },
})

function openForm(company: Partial<CompanyInfo>, newest?: FacOrderInfo) {
  const { linkName, tel } = company
  const creditBalance = Number(company.creditBalance) || 0
  const creditUseRate = Number(company.creditUseRate) || 0
  const counts = [
    { value: 0, text: text('txtMonthCount0') },
    ...[6, 12, 24, 36]
      .filter((count) => count <= Number(company.maxInstallmentMonth))
      .map((count) => ({ value: count, text: t('addFacOrder.txtMonthCount', { count }) })),
  ]

  const price = (): PurchasePrice => {
    const { useChip, monthCount } = form.values
    const terms = { useChip: useChip === '1', monthCount: Number(monthCount) as MonthCount }
    return purchasePrice(products.lines, { ...terms, creditBalance, creditUseRate })
  }

  const products: LineForm<Line> = new LineForm<Line>({
    title: productTitle,
    id: ({ productId }) => productId,
    facts: [
      {
        title: t('common.thPrice'),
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
        const chosen = await chooseTemplates({
          params: { useChannel: 0 },
          price: (template) => money(template.price),
          ordered: products.lines.map(({ productId }) => productId),
        })
        return chosen.map(({ sysProductId: productId, productName, spec, color, price }) => ({
          ...{ productId, productName, spec, color, price, qty: '' },
        }))
      },
    },
    fields(lines) {
      const { unitPrice, realPrice } = price()
      return sentOnce(
        lines.map(({ productId, productName, spec, color, price, qty }) => ({
          ...{ productId, productName, spec, color },
          price: toFixed(unitPrice(price), 2),
          realPrice: toFixed(realPrice(price), 2),
          qty: qty.trim(),
        })),
      )
    },
  })

  const credit = () => html`<section class="card">
    ${recordRow(text('lblCreditBalance'), money(creditBalance))}
    ${recordRow(text('lblCreditUseRate'), `${creditUseRate}%`)}
  </section>`

  const totals = () => {
    const { totalQty, chipAmount, productAmount, totalAmount } = price()
    return html`<section class="card">
      ${recordRow(text('lblTotalQty'), totalQty)}
      ${recordRow(text('lblChipAmount'), money(chipAmount))}
      ${recordRow(text('lblProductAmount'), money(productAmount))}
      ${recordRow(text('lblTotalAmount'), html`<b>${money(totalAmount)}</b>`, 'totalAmount')}
    </section>`
  }

  const instalments = () => {
    const { firstAmount, creditAmount, instalments } = price()
    if (!instalments.length) return nothing
    return html`<section class="card" id="payPlan">
      ${recordRow(text('lblFirstAmount'), money(firstAmount))}
      ${recordRow(text('lblCreditPayAmount'), money(creditAmount))}
      ${lineTable(instalments, [
        { title: text('lblMonthCount'), value: ({ planNo }) => planNo },
        { title: text('lblPayDate'), value: ({ planDate }) => planDate },
        {
          title: text('lblMonthAmount'),
          value: ({ planAmount }) => planAmount,
          ...{ kind: 'amount', sum: true },
        },
      ])}
    </section>`
  }

  /** An order whose answer got lost is the newest one by then. */
  async function findOrdered(sent: object | string): Promise<Answer | undefined> {
    const { newest: latest } = await loadNewest()
    if (!latest || latest.id === newest?.id) return undefined
    const fields = new URLSearchParams(String(sent))
    const told = (name: string) => fields.getAll(name).join()
    const lines = latest.facOrderDetailList ?? []
    const isSame =
      told('productId') === lines.map(({ productId }) => productId).join() &&
      told('qty') === lines.map(({ qty }) => qty).join() &&
      told('monthCount') === String(latest.monthCount) &&
      told('useChip') === String(latest.useChip)
    return isSame ? { state: 0, data: latest } : undefined
  }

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
      creditBalance > 0 && creditUseRate > 0
        ? { ...radio('monthCount', text('lblCreditRadio'), counts, { preset: 0 }), look: 'wide' }
        : unseen('monthCount', { preset: 0 }),
      part({ view: instalments }),
      ...contactFields(),
    ],
    defaults: {
      linkName: newest?.linkName || linkName || '',
      linkTel: newest?.linkTel || tel || '',
      linkAddress: newest?.linkAddress || fullAddress(company),
    },
    check: () =>
      faultIn(products.lines, ({ qty }, line) => !(Number(qty) >= 1) && text('msgQtyError') + line),
    lastQuestion: text('msgConfirmSave'),
    more: () => ({ gps: '' }),
    save: '/fac/facOrderInfo/saveFacOrderInfo',
    savedText: text('msgSaveSuccess'),
    seenIn: ORDERS,
    recover: findOrdered,
    goOn({ data }) {
      fireReloadList()
      const contract = '/html/company/contractInfo/addElectContractInfo.html?sourceType=1'
      // Where only the user knows that it is saved, the way to its contract begins in the list.
      loadInPlace(data?.id ? `${contract}&sourceRefId=${data.id}` : ORDERS, true)
    },
  })
}
