// How much of each product has gone to a customer, and how much of it is in stock there.
import { countColumn, countTable, nameColumn } from '#business/storages/inventory'
import { html, render, stateBox } from '#kit'
import { byId, getCustomer, initWindowReady, loadList, plainText, rowsOf, t } from '#runtime'

const text = (key: string) => t(`listCusProductCount.${key}`)

interface Count {
  /** Can carry markup. */
  name: string
  cnt: number
  systemQty: number
}

interface Customer {
  comId: string
  comName: string
}

initWindowReady({
  plusReady() {
    const main = document.querySelector('main')!

    async function show(customer: Customer) {
      // The counts of the one before must not stand under this one's name.
      render(stateBox('loading'), main)
      const answer = await loadList<Count>(
        main,
        '/company/contractOrderInfo/ajax/loadCusProductCountList',
        { cusComId: customer.comId },
        () => show(customer),
      )
      if (!answer) return
      const { comName = customer.comName } = answer.extra?.cusInfo ?? {}
      const counts = countTable(rowsOf(answer.data), [
        nameColumn<Count>(({ name }) => plainText(name)),
        countColumn<Count>(text('lblSent'), ({ cnt }) => cnt, { sum: true }),
        countColumn<Count>(text('lblStock'), ({ systemQty }) => systemQty, { isStock: true }),
      ])
      render(
        html`<section class="card">
            <div class="row"><span>${text('lblCustomer')}</span><output>${comName}</output></div>
          </section>
          ${counts}`,
        main,
      )
    }

    render(stateBox('empty', text('txtChoose')), main)
    byId('btnSelectCustomer').onclick = () =>
      getCustomer({ autoClose: true }, ([choice]: Customer[]) => {
        if (choice) show(choice)
      })
  },
})
