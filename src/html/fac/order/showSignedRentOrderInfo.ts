// Where a hotel lands after signing for a rental, from outside and perhaps without a login: the order, and what is paid in
// advance for the washing.
import {
  contractRows,
  isAskedToPay,
  orderRows,
  payFirst,
  payOnArrival,
  supplyOrderView,
} from '#business/supplyOrders/view'
import { alert } from '#kit'
import { initWindowReady, isCode, t } from '#runtime'

const text = (key: string) => t(`showFacOrder.${key}`)

initWindowReady({
  plusReady() {
    supplyOrderView((reload) => ({
      fields: [
        orderRows.payType(),
        orderRows.goods({ price: 'price' }),
        orderRows.totalQty(),
        orderRows.money(text('lblProductAmount'), ({ totalAmount }) => totalAmount),
        orderRows.money(text('lblPrepaidFee'), ({ creditAmount }) => creditAmount),
        ...orderRows.contact(),
      ],
      below: contractRows,
      actions: [
        {
          text: text('btnPayNow'),
          id: 'btnPayNow',
          isMain: true,
          when: (_, order) =>
            Number(order.creditAmount) > 0 &&
            isAskedToPay(order) &&
            [2, 3].some((state) => isCode(order.orderState, state)),
          tap: (_, button, order) =>
            payFirst(order, button, reload) || alert(text('msgNothingToPay')),
        },
      ],
      opened: (order) => payOnArrival(order, reload),
    }))
  },
})
