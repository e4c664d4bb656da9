// Plays the bank: a company's payment page, which its bookkeeper opens on a computer.
import { Hono } from 'hono'
import { html } from 'hono/html'
import { pay } from '../world/paying'
import { sheet } from './signing'
import type { Site } from './site'

/**
 * Shows a transfer from `site.transfers` by its `payNo` and lets it be confirmed. GET offers the
 * button only while `orderState` is 1, and the form posts to the same address, where `pay` is
 * called before the browser is sent back to GET.
 */
export const bank = new Hono<{ Variables: { site: Site } }>()

bank.get('/:payNo', (context) => {
  const transfer = context.var.site.transfers.get(context.req.param('payNo'))
  if (!transfer) return context.notFound()
  const { title, receiveComName, orderState, orderStateName } = transfer.order
  const content =
    orderState === 1
      ? html`<p>${receiveComName}<br />¥${transfer.amount.toFixed(2)}</p>
          <form method="post"><button>确认转账</button></form>`
      : html`<p>${orderStateName}</p>`
  return context.html(sheet(title, content))
})

bank.post('/:payNo', (context) => {
  const { transfers, world } = context.var.site
  const transfer = transfers.get(context.req.param('payNo'))
  // Checked again, since the order may have changed after the page was opened.
  if (transfer?.order.orderState === 1) {
    const { order, payer, amount } = transfer
    pay(world, order, { payType: 'HUIFU', nickname: payer.nickname, amount })
  }
  // Status 303 makes the browser fetch the page with GET, so reloading doesn't post again.
  return context.redirect(context.req.path, 303)
})
