// A washing company asks for the invoice of a bill, or begins one without a bill.
import { applicationForm } from '#business/invoices/applying'
import { initWindowReady } from '#runtime'

initWindowReady({
  plusReady: () => applicationForm({ list: '/html/invoice/fpOrderInfo/listFpOrderInfo.html' }),
})
