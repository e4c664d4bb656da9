// What a customer is still owed, kind by kind.
import { lineTable } from '#blocks/record'
import { type ProductInfo, productTitle } from '#business/products'
import { html, render, setTitle } from '#kit'
import { initWindowReady, loadList, rowsOf, t, UrlParam } from '#runtime'
import './listProductInfoForShow.css'

const main = document.querySelector('main')!

initWindowReady({ plusReady })

async function plusReady(): Promise<void> {
  const { cusComId = '' } = UrlParam.texts()
  const answer = await loadList<ProductInfo>(
    main,
    '/washing/productInfo/ajax/loadProductInfoListForManage',
    { pageSize: -1, page: 1, cusComId, cusDeptId: '' },
    plusReady,
  )
  if (!answer) return
  const comName = answer.cusInfo?.comName
  if (comName) setTitle(t('owedProducts.titleOf', { comName }))
  render(
    html`<section class="card">
      ${lineTable(byKind(rowsOf(answer.data)), [
        { title: t('common.thProduct'), value: productTitle },
        {
          title: t('owedProducts.thOwe'),
          kind: 'count',
          sum: true,
          value: ({ oweCount }) => oweCount,
        },
      ])}
    </section>`,
    main,
  )
}

/** Each of the customer's departments may have products of its own, of the same linen. Names can come twice. */
function byKind(products: ProductInfo[]): ProductInfo[] {
  const kinds = new Map<number, ProductInfo>()
  for (const product of products) {
    // What stands for none of the company's products is a kind by itself.
    const key = Number(product.refProductId) || -product.productId
    const kind = kinds.get(key) ?? { ...product, oweCount: 0 }
    kinds.set(key, { ...kind, oweCount: kind.oweCount + (Number(product.oweCount) || 0) })
  }
  return [...kinds.values()]
}
