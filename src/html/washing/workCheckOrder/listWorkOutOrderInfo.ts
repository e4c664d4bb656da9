// What was put together for customers: what waits for a driver, and what has left. Several orders of one customer can
// become one.
import type { WorkOutOrderInfo } from '#business/dispatch'
import { outOrderList, packOrderName } from '#business/dispatch/view'
import { alert, confirm } from '#kit'
import { initWindowReady, save, t } from '#runtime'

const text = (key: string) => t(`listWorkOutOrderInfo.${key}`)

initWindowReady({
  plusReady() {
    const list = outOrderList({
      tabs: [
        { text: text('tabNotSend'), params: { outState: 0 }, name: 'NotSend' },
        { text: text('tabSent'), params: { outState: 1 }, name: 'Sent' },
      ],
      open: ({ id }) =>
        `/html/washing/workCheckOrder/showWorkOutOrderInfo.html?readOnly=1&id=${id}`,
      deletion: {
        about: packOrderName,
        url: '/washing/workOutOrderInfo/ajax/updateState',
        data: ({ id }) => ({ id: [id] }),
        done: t('common.msgDeleteSuccess'),
      },
      ticks: {
        name: 'outOrderId',
        value: ({ id }) => id,
        can: ({ outState }) => !Number(outState),
        actions: [{ text: text('menuMerge'), id: 'btnMerge', tap: merge }],
        nothingTicked: text('msgNotChecked'),
      },
    })

    async function merge(orders: WorkOutOrderInfo[], button: HTMLElement): Promise<void> {
      const saved = await save({
        url: '/washing/workOutOrderInfo/ajax/mergeOutOrder',
        button,
        check: () => mergeFault(orders),
        data: async () =>
          (await confirm(text('msgConfirmMerge'), { title: t('common.msgTitle') }))
            ? { ids: orders.map(({ id }) => id).join() }
            : undefined,
        afterRefusal: list.refresh,
      })
      if (!saved) return
      await alert(text('msgMerged'))
      await list.refresh()
    }
  },
})

/** A driver brings an order to one place. */
function mergeFault(orders: WorkOutOrderInfo[]): string | undefined {
  const differ = (key: 'cusComId' | 'cusDeptId') =>
    new Set(orders.map((order) => Number(order[key]) || 0)).size > 1
  if (differ('cusComId')) return text('msgNotSameCustomer')
  if (differ('cusDeptId')) return text('msgNotSameCustomerAndDept')
  return orders.length < 2 ? text('msgOrderGt2') : undefined
}
