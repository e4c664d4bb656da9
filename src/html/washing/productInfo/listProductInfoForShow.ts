// What a customer is still owed, kind by kind.
import { lineTable } from '#blocks/record'
import type { ProductInfo } from '#business/products'
import { html, render } from '#kit'
import { initWindowReady, loadRecord, rowsOf, t, UrlParam } from '#runtime'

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
  if (comName) {
    document.querySelector('.title-bar h1')!.textContent = t('owedProducts.titleOf', { comName })
  }
  render(
    html`<section class="card">
      ${lineTable(rowsOf(answer.data), [
        { title: t('common.thProduct'), value: ({ productName }) => productName },
        {
          title: t('owedProducts.thOwe'),
          kind: 'count',
          sum: true,
          value: ({ oweCount }) => oweCount ?? 0,
        },
      ])}
    </section>`,
    main,
  )
}
