// Orders of one customer and day that wait to be submitted, each to a department that is chosen for it.
import { customerRow, pickDateInto } from '#blocks/form'
import { WaitingOrders } from '#business/workOrders/form'
import { html, render } from '#kit'
import { byId, getDept, getJSON, initWindowReady, t } from '#runtime'

initWindowReady({ plusReady })

function plusReady() {
  const waiting = new WaitingOrders({
    list: byId('tbOrder'),
    query: () => {
      const { cusComId, orderDate } = getJSON('#formData')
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
    html`${customerRow({ name: 'hotelPicker', chosen: waiting.load })}
      <div class="row">
        <label for="orderDate">${t('addWorkOrderInfo.lblOrderDate')}</label>
        <input
          id="orderDate"
          name="orderDate"
          readonly
          placeholder=${t('common.optSelect')}
          @click=${() => pickDateInto('orderDate').then(waiting.load)}
        />
      </div>`,
    byId('formData'),
  )
}
