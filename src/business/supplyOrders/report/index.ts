// How purchases are being paid: a row for each order, a column for each month.
export { paymentReport } from './paymentReport'
