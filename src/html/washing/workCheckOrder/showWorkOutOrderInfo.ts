// A dispatch order: what the customer gets, and which orders it was made of. Who may take it out can do so here.
import { printButtons } from '#blocks/receipt'
import { RecordView } from '#blocks/recordScreen'
import { type AnyPackOrder, sumByProduct, type WorkOutOrderInfo } from '#business/dispatch'
import { packSlip } from '#business/dispatch/slip'
import { packOrderFields, productTable } from '#business/dispatch/view'
import { takeOver } from '#business/workOrders/sending'
import { appRuntime } from '#host'
import { alert, html, openSheet } from '#kit'
import { getLoginInfo, goBack, initWindowReady, isCode, isZero, t, UrlParam } from '#runtime'

const text = (key: string) => t(`showWorkOutOrderInfo.${key}`)
/**
 * Set by `take` at each load, together with `merged`; printing, the sheet and `send` read them
 * from here.
 */
let order: WorkOutOrderInfo | undefined
let merged: WorkOutOrderInfo[] = []

initWindowReady({
  plusReady() {
    // The type is written out because the initializer refers to `view` itself. That is fine at run
    // time: `tap` runs only after a press, when the constant is set.
    const view: RecordView<AnyPackOrder> = new RecordView({
      fields: packOrderFields(),
      load: '/washing/workOutOrderInfo/ajax/loadWorkOutOrderInfo',
      // Reduces the packs to pairs of product name and quantity; a missing list counts as empty.
      agreedTo: ({ workOutOrderDetailList: packs }) =>
        sumByProduct(packs ?? []).map(({ productName, qty }) => [productName, qty]),
      take({ data, extra }) {
        order = data
        // Falls back to an empty list, so that a reload without merged orders doesn't keep those
        // of the load before.
        merged = extra?.mergedOrderList ?? []
        return data
      },
      opened() {
        // Print buttons need both the app and a login whose print flag is 1.
        if (!appRuntime() || !isCode(getLoginInfo().workOutOrderPrintFlag, 1)) return
        // The receipt is a function, so it is built from `order` as it stands when called, not as
        // it stood on opening.
        printButtons({ receipt: () => order && packSlip(order, order.workOutOrderDetailList) })
      },
      actions: [
        {
          text: text('btnShowMerged'),
          id: 'btnShowMergedBox',
          when: () => merged.length > 0,
          tap: showMerged,
        },
        {
          text: text('btnSave'),
          id: 'btnSave',
          isMain: true,
          // Offered only while `outState` is zero and the address carries no `readOnly` value.
          when: ({ outState }) => isZero(outState) && !UrlParam.param('readOnly'),
          // A colleague may have been faster.
          tap: (_, button) =>
            send({ button, isAsSeen: view.isAsSeen, afterRefusal: view.loadOrLeave }),
        },
      ],
    })
  },
})

function showMerged(): void {
  openSheet(
    html`${merged.map(
      ({ id, createTime, workOutOrderDetailList }) =>
        html`<section class="card">
            <h3>${id} · ${createTime}</h3>
            ${productTable(workOutOrderDetailList ?? [])}
          </section>`,
    )}`,
    { title: text('btnShowMerged') },
  )
}

/**
 * `how` takes its type from the second parameter of `takeOver`, so the two stay in step. Without a
 * loaded order, or when `takeOver` yields nothing truthy, the page stays open; otherwise it is
 * left once the success message is dismissed.
 */
async function send(how: Parameters<typeof takeOver>[1]): Promise<void> {
  if (!order || !(await takeOver([order.id], how))) return
  await alert(text('msgSaveSuccess'))
  goBack()
}
