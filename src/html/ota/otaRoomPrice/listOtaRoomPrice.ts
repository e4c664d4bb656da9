// What the bookings of a customer are settled at, by type of room.
import { pick } from '#blocks/form'
import { lineTable } from '#blocks/record'
import { loadSettlePrices, nameRow, type SettlePrice } from '#business/bookings/prices'
import { html, nothing, render, stateBox } from '#kit'
import { byId, initWindowReady, keepWithPage, keptWithPage, t } from '#runtime'

/**
 * Lets the user pick a customer and shows the settled price for each type of room. The choice is
 * kept with the page, so show can start from it when the page is opened again; otherwise the
 * picker opens at once.
 */
const text = (key: string) => t(`otaPrice.${key}`)

interface Customer {
  cusComId: number
  cusComName: string
}
const KEY = 'customer'

const table = (prices: SettlePrice[]) =>
  html`<section class="card">
    ${lineTable(prices, [
      { title: text('thRoomType'), value: ({ roomType }) => roomType },
      { title: text('thPrice'), value: ({ price }) => price, kind: 'amount' },
    ])}
  </section>`

initWindowReady({
  plusReady() {
    const box = byId('prices')

    async function choose(): Promise<void> {
      const [{ comId: cusComId, comName: cusComName }] = await pick('customer')
      const customer: Customer = { cusComId, cusComName }
      keepWithPage(KEY, customer)
      // The former customer's prices are removed first, so that they don't stand under the new
      // name while the new ones load.
      render(nothing, box)
      show(customer)
    }

    function tell(name?: string): void {
      const button = { text: text('btnHotel'), tap: choose }
      render(nameRow(text('lblHotel'), name, button), byId('owner'))
    }

    async function show(customer: Customer): Promise<void> {
      tell(customer.cusComName)
      // The last argument lets the same customer be loaded again. Without a result the box is left
      // as it is, whereas an empty list gets the empty state.
      const prices = await loadSettlePrices(box, customer, () => show(customer))
      if (prices) render(prices.length ? table(prices) : stateBox('empty'), box)
    }

    byId('btnShowSearch').onclick = choose
    const before = keptWithPage<Customer>(KEY)
    if (before) return void show(before)
    tell()
    render(stateBox('empty', text('txtChoose')), box)
    choose()
  },
})
