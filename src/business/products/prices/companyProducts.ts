// Products of the company that a customer, or one of its departments, doesn't have yet.
import { openChoices } from '#blocks/form'
import { type DeptPrice, nameNote, type PriceType, type ProductInfo } from '#business/products'
import { alert, showProgress } from '#kit'
import { load, t } from '#runtime'
import { newProductButton } from './newProductButton'

const calls = '/washing/companyProductInfo/ajax/'

type Offered = Pick<
  ProductInfo,
  'productName' | 'spec' | 'color' | 'refProductId' | 'refSysProductId' | 'washingPrice'
>

/** What a company's piece price means among those of a customer, whose prices are given in one way only. */
export const ofCompany = ({ price, percent }: DeptPrice, type: PriceType): number =>
  (type ? percent : price) ?? 0

interface ChoiceOptions {
  cusComId: string
  cusDeptId: string | number
  /** Whether a product needn't be offered. */
  isThere: (product: Offered) => boolean
  priceType: PriceType
  /** Leads to a form for one that isn't offered. */
  openForm: () => void
  take: (products: (Offered & Pick<ProductInfo, 'priceList'>)[]) => void
}

export async function chooseCompanyProducts(options: ChoiceOptions): Promise<void> {
  const { cusComId, cusDeptId, isThere, priceType, openForm, take } = options
  const offered = load<Offered[]>(`${calls}loadAllNotAddProductInfoList`, {
    cusComId,
    cusDeptId,
    useChannel: 0,
    pageSize: -1,
    excludeSys: 1,
  })
  const answer = await showProgress(offered, t('common.txtLoading'))
  if (!answer) return
  const close = openChoices<Offered>({
    title: t('listProductInfo.dlgTitle'),
    records: (answer.data ?? []).filter((product) => !isThere(product)),
    id: ({ refProductId }) => refProductId,
    name: ({ productName }) => productName,
    note: (product) =>
      nameNote(product) +
      t('listProductInfo.txtWashingPrice', { price: product.washingPrice ?? 0 }),
    isMultiple: true,
    more: newProductButton(openForm),
    async take(products) {
      if (!products.length) return alert(t('listProductInfo.msgSelectAddProduct'))
      const comProductId = products.map(({ refProductId }) => refProductId)
      const prices = load(`${calls}loadProductsPriceList`, { comProductId })
      const answer = await showProgress(prices, t('common.txtLoading'))
      if (!answer) return
      close()
      // They come in the order asked.
      const pricesOf = (place: number): DeptPrice[] => answer.prices?.[place] ?? []
      take(
        products.map(({ productName, spec, color, ...product }, place) => ({
          productName,
          spec,
          color,
          refProductId: product.refProductId,
          refSysProductId: product.refSysProductId,
          washingPrice: product.washingPrice,
          priceList: pricesOf(place).map((price) => ({
            ...price,
            refId: 0,
            price: ofCompany(price, priceType),
          })),
        })),
      )
    },
  })
}
