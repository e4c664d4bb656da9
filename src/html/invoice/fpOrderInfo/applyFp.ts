// A hotel asks for the invoice of a bill that it has paid.
import { applicationForm } from '#business/invoices/applying'
import { initWindowReady } from '#runtime'

initWindowReady({
  plusReady: () =>
    applicationForm({
      isCustomer: true,
      list: '/html/washing/customerOrderInfo/listCustomerMonthlyBill.html',
    }),
})
