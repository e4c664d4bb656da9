// What a hotel is charged for linen that wore out too soon.
import { factLines, plainLabel } from '#blocks/record'
import { isUnpaid } from '#business/payments'
import { billTag, customerBills } from '#business/payments/list'
import { payButton } from '#business/payments/online'
import { html, nothing } from '#kit'
import { fact, initWindowReady, money, t } from '#runtime'

/**
 * Puts the screen's prefix before a key: 'lblNote' is looked up as 'depreciation.lblNote'.
 */
const text = (key: string) => t(`depreciation.${key}`)

initWindowReady({
  plusReady() {
    customerBills({
      orderType: '5',
      queryTitle: text('dlgQueryTitle'),
      // The fact line joins label and amount, with the bill's tag beside it in the heading.
      row: (order) =>
        html`<h3>${fact(plainLabel(text('lblOrderAmount')), money(order.orderAmount))} ${billTag(order)}</h3>
          <p>${order.orderTime}</p>
          ${factLines([[text('lblNote'), order.note]])}`,
      // Only an unpaid charge gets a button, others render nothing. `reload` is passed on so that
      // the button can bring the list up to date.
      pay: (order, reload) => (isUnpaid(order) ? payButton(order, { reload }) : nothing),
    })
  },
})
