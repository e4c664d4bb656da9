// What several notes of a customer hold is counted together, and leaves the form with counts and prices put right.
import { LineForm } from '#blocks/lineForm'
import { part, picked, RecordForm, type RecordFormOptions, unseen } from '#blocks/recordScreen'
import { type ComProductId, productTitle } from '#business/products'
import { loadList, rowsOf, t, UrlParam } from '#runtime'

const text = (key: string) => t(`sendList.${key}`)

interface SendListForm {
  outOrderIds: string
  cusComId: number
  cusComName: string
}

interface Counted {
  product_id: ComProductId
  product_name: string
  spec: string
  unit: string
  qty: number
  /** Absent where nobody knows what it cost. */
  cost_price?: number | string | null
}

/** As it is typed. */
interface Line extends Counted {
  realQty: string
  price: string
}

const lineOf = (counted: Counted): Line => ({
  ...counted,
  realQty: String(counted.qty ?? 0),
  price: Number(counted.cost_price) ? String(counted.cost_price) : '',
})

const goodsForm = (): LineForm<Line> =>
  new LineForm<Line>({
    title: ({ product_name: productName, spec }) => productTitle({ productName, spec }),
    // What was sent at two prices can stand on two lines.
    id: ({ product_id, cost_price }) => `${product_id} at ${cost_price}`,
    facts: [
      { title: t('common.thQty'), value: ({ qty, unit }) => `${qty} ${unit ?? ''}` },
      {
        title: t('common.thSubtotal'),
        kind: 'amount',
        sum: true,
        value: ({ realQty, price }) => (price ? Number(realQty) * Number(price) : Number.NaN),
      },
    ],
    columns: [
      { name: 'realQty', title: t('common.thRealQty'), kind: 'count', required: true, min: 1 },
      { name: 'price', title: t('common.thPrice'), kind: 'amount', required: true, min: 0.01 },
    ],
    fields: (lines) => ({
      productId: lines.map((line) => line.product_id),
      qty: lines.map(({ realQty }) => realQty),
      price: lines.map(({ price }) => price),
    }),
  })

/** The address tells the notes and their customer. What is made of them, and what comes next, is the screen's. */
export async function showSendListForm(
  options: Pick<RecordFormOptions<SendListForm>, 'save' | 'list' | 'stores'>,
): Promise<void> {
  const { ids: outOrderIds = '', cusComId } = UrlParam.texts()
  const counted = await loadList<Counted>(
    document.querySelector('main')!,
    '/company/contractOrderDetail/ajax/countProductByOrderId',
    { cusComId, ids: outOrderIds.split(',') },
    () => showSendListForm(options),
  )
  if (!counted) return
  const goods = goodsForm()
  goods.give(rowsOf(counted.data).map(lineOf))
  const { comId, comName } = counted.extra?.cusInfo ?? {}
  new RecordForm<SendListForm>({
    ...options,
    fields: [
      unseen('outOrderIds', { preset: outOrderIds }),
      picked('cusComId', text('lblCustomer'), {
        from: 'customer',
        shows: 'cusComName',
        fixed: true,
      }),
      part(goods),
    ],
    defaults: { cusComId: comId && String(comId), cusComName: comName },
    saveText: text('btnSave'),
  })
}
