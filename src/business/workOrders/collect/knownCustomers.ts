/*
 * Shows a sheet with one button for each customer and a last one for somebody else. A tap closes
 * the sheet and then runs the matching callback; closing it otherwise runs neither.
 */
import type { LinenGroup } from '#business/chips/owners'
import { html, openSheet } from '#kit'
import { t } from '#runtime'

type Customer = LinenGroup['cusInfo']

/** Offers the customers whose linen was read together with pieces of nobody: mostly it is one of them. */
export function chooseKnownCustomer(
  known: Customer[],
  chosen: (customer: Customer) => unknown,
  other: () => unknown,
): void {
  // Closes first, so that whatever `run` opens doesn't meet this sheet. `sheet` is assigned
  // further down, but read only on a tap.
  const take = (run: () => unknown) => () => {
    sheet.close()
    run()
  }
  const choice = (customer: Customer) =>
    html`<button
      type="button"
      class="choice btnCustomer"
      data=${customer.cusComId!}
      @click=${take(() => chosen(customer))}
    >${customer.cusComName}</button>`
  const sheet = openSheet(
    html`<div id="dlgSelectCustomer">
      <div id="ulSelectCustomerBox">${known.map(choice)}</div>
      <button type="button" class="choice" @click=${take(other)}>${t('addWorkOrderInfoByBle.btnOtherCustomer')}…</button>
    </div>`,
    { title: t('common.dlgSelectCustomer') },
  )
}
