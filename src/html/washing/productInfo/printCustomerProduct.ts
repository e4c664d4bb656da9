// What all customers are still owed, to be read and to be taken along on paper.
import { printInSight, ReceiptPrinter } from '#blocks/receipt'
import type { ProductInfo } from '#business/products'
import { html, render } from '#kit'
import { byId, initWindowReady, loadList, rowsOf, t } from '#runtime'

interface Owed {
  cusInfo: { comName: string }
  productList: ProductInfo[]
}

initWindowReady({ plusReady })

function plusReady() {
  const main = document.querySelector('main')!
  const button = byId<HTMLButtonElement>('btnPrint')
  const printer = new ReceiptPrinter()
  const line = ({ productName, oweCount }: ProductInfo) => `${productName}(${oweCount ?? 0})`

  async function show(): Promise<void> {
    const answer = await loadList<Owed>(
      main,
      '/washing/productInfo/ajax/loadAllCustomerProductList',
      { pageSize: -1, page: 1 },
      show,
    )
    if (!answer) return
    const customers = rowsOf(answer.data).filter(({ productList }) => productList?.length)
    render(
      html`${customers.map(
        ({ cusInfo, productList }) =>
          html`<section class="card">
            <h3>${cusInfo?.comName}</h3>
            <p>${productList.map((product) => html`${line(product)}<br />`)}</p>
          </section>`,
      )}
        <p class="muted">${t('owedProducts.txtCustomers', { count: customers.length })}</p>`,
      main,
    )
    button.disabled = !customers.length
    button.onclick = () => printInSight(printer, receipt(customers))
  }

  function receipt(customers: Owed[]) {
    const rule = { text: `${'-'.repeat(25)}\r\n`, fontSize: 8 }
    return [
      ...customers.flatMap(({ cusInfo, productList }) => [
        { text: cusInfo?.comName ?? '', fontSize: 9 },
        ...productList.map((product) => ({ text: line(product), fontSize: 8 })),
        rule,
      ]),
      rule,
    ]
  }

  show()
}
