// An older address of the application, which asks for no mobile number.
import { applicationForm } from '#business/invoices/applying'
import { initWindowReady } from '#runtime'

initWindowReady({
  plusReady: () =>
    applicationForm({
      list: '/html/invoice/fpOrderInfo/listFpOrderInfo.html',
      needsMobile: false,
    }),
})
