// What a customer is still owed, kind by kind.
import { lineTable } from '#blocks/record'
import type { ProductInfo } from '#business/products'
import { html, render, setTitle } from '#kit'
import { initWindowReady, loadRecord, rowsOf, t, UrlParam } from '#runtime'
import './listProductInfoForShow.css'

const main = document.querySelector('main')!

initWindowReady({ plusReady })

async function plusReady(): Promise<void> {
  const { cusComId = '' } = UrlParam.texts()
  const answer = await loadRecord<ProductInfo[]>(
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
        { title: t('common.thProduct'), value: ({ productName }) => productName },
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

/** Each of the customer's departments may have products of its own, of the same linen. */
function byKind(products: ProductInfo[]): Pick<ProductInfo, 'productName' | 'oweCount'>[] {
  const owed = new Map<string, number>()
  for (const { productName, oweCount } of products) {
    owed.set(productName, (owed.get(productName) ?? 0) + (Number(oweCount) || 0))
  }
  return [...owed].map(([productName, oweCount]) => ({ productName, oweCount }))
}
