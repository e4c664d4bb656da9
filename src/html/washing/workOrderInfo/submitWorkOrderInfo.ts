// Orders of one customer and day that wait to be submitted, each to a department that is chosen for it.
import { customerRow, dateRow, pickDateInto } from '#blocks/form'
import { WaitingOrders } from '#business/workOrders/form'
import { html, render } from '#kit'
import { byId, format, getDept, initWindowReady, t, toJSON } from '#runtime'

initWindowReady({ plusReady })

function plusReady() {
  const form = byId('formData')
  const waiting = new WaitingOrders({
    list: byId('tbOrder'),
    query: () => {
      const { cusComId, orderDate } = toJSON(form)
      return cusComId && orderDate ? { cusComId, orderDate } : undefined
    },
    empty: t('addWorkOrderInfo.msgNothingWaits'),
    async deptId() {
      let chosen = ''
      await getDept(({ value }) => {
        chosen = String(value)
      })
      return chosen
    },
  })
  render(
    html`${customerRow({ name: 'hotelPicker' })}
      ${dateRow({
        id: 'orderDate',
        label: t('addWorkOrderInfo.lblOrderDate'),
        open: () => pickDateInto('orderDate', { max: format(new Date(), 'yyyy-MM-dd') }),
        isRequired: true,
      })}`,
    form,
  )
  // Also when the customer is cleared. Its name changes beside its key.
  form.addEventListener('change', ({ target }) => {
    if ((target as HTMLInputElement).name) waiting.load()
  })
}
