// What waits for a driver, who takes over one order, or several at once.

import { customerRow } from '#blocks/form'
import type { WorkOutOrderInfo } from '#business/dispatch'
import { outOrderList, packOrderRow } from '#business/dispatch/view'
import { takeOver } from '#business/workOrders/sending'
import { alert, html } from '#kit'
import { initWindowReady, t } from '#runtime'

const text = (key: string) => t(`listWorkOutOrderInfoForSend.${key}`)

initWindowReady({
  plusReady() {
    const list = outOrderList({
      query: customerRow(),
      row: packOrderRow<WorkOutOrderInfo>(
        (order) => html`<button
          type="button"
          class="btn btn-small btnSaveSend"
          @click=${({ currentTarget }: Event) => send([order], currentTarget as HTMLElement)}
        >${text('btnSend')}</button>`,
      ),
      // A driver signs for the pieces.
      agreedTo: ({ id, totalQty }) => [[`${t('packOrder.lblId')} ${id}`, totalQty]],
      open: ({ id }) => `/html/washing/workCheckOrder/showWorkOutOrderInfo.html?id=${id}`,
      ticks: {
        name: 'sendWorkOrderId',
        value: ({ id }) => id,
        actions: [{ text: text('btnBatchSend'), id: 'btnBatchSend', from: 2, tap: send }],
        nothingTicked: text('msgNoOrder'),
      },
    })

    async function send(orders: WorkOutOrderInfo[], button: HTMLElement): Promise<void> {
      // Nobody takes an order over by itself while it goes out with others.
      const others = document.querySelectorAll<HTMLElement>('.btnSaveSend, #btnBatchSend')
      const buttons = [button, ...[...others].filter((each) => each !== button)]
      const ids = orders.map(({ id }) => id)
      const isAsSeen = list.asSeen(...orders)
      const how = { button: buttons, isAsSeen, afterRefusal: list.refresh }
      if (!(await takeOver(ids, how))) return
      await alert(text('msgSaveSuccess'))
      await list.refresh()
    }
  },
})
