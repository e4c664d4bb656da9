// The words for what stands in the books. Most of them can only be read.
import { amount, type Field, text } from '#blocks/recordScreen'
import type {
  FinBillCheckInfo,
  FinFacOrderRebateInterestLog,
  FinTransferPayLog,
  PaidMonthlyBill,
  PaidOrder,
  TransactionLog,
} from '#business/finance'
import { isCode, t } from '#runtime'

/**
 * Fixes the namespace and returns a lookup for one key in it: `words('paidOrder')('lblTitle')`
 * asks `t` for `paidOrder.lblTitle`. Nothing is looked up until the inner function is called, so
 * `paid` below can be made while the module loads.
 */
const words = (namespace: string) => (key: string) => t(`${namespace}.${key}`)

export function billCheckFields(): Field<FinBillCheckInfo>[] {
  const label = words('listFinBillCheckInfo')
  return [
    text('billNo', label('lblBillNo')),
    {
      ...text('billType', label('lblBillType')),
      // `Number` turns the comparison into the end of the key: type 1 reads `txtBillType1`, and
      // every other type shares `txtBillType0`.
      read: ({ billType }) => label(`txtBillType${Number(isCode(billType, 1))}`),
    },
    text('billMonth', label('lblBillMonth')),
    amount('totalAmount', label('lblTotalAmount')),
    amount('interestAmount', label('lblInterestAmount')),
    amount('payedAmount', label('lblPayedAmount')),
    text('customerQty', label('lblCustomerQty')),
    {
      ...text('billState', label('lblBillState')),
      // States 0 and 1 both read `txtBillState0`. Only 2 has words of its own, so a bill that was
      // sent looks the same here as one that wasn't.
      read: ({ billState }) => label(`txtBillState${isCode(billState, 2) ? 2 : 0}`),
    },
    text('receiveUser', label('lblReceiveUser')),
    text('receiveTime', label('lblReceiveTime')),
  ]
}

export function rebateFields(): Field<FinFacOrderRebateInterestLog>[] {
  const label = words('listFinFacOrderRebateInterestLog')
  return [
    text('facOrderId', label('lblOrderId')),
    text('facOrderTitle', label('lblFacOrderId'), { on: [] }),
    text('facPlanId', label('lblPlanId')),
    {
      ...text('facPlanTitle', label('lblFacPlanTitle')),
      on: [],
      // `filter(Boolean)` drops an empty title and a count of 0, so no stray slash is left: 'Plan'
      // and 12 give 'Plan / 12', 'Plan' and 0 give 'Plan'.
      read: ({ facPlanTitle, facOrderMonthCount }) =>
        [facPlanTitle, facOrderMonthCount].filter(Boolean).join(' / '),
    },
    amount('planAmount', label('lblPlanAmount')),
    amount('planInterest', label('lblPlanInterest')),
    amount('returnInterest', label('lblReturnInterest')),
    text('returnTime', label('lblReturnTime')),
  ]
}

/**
 * `interest` is made ahead of the list because the field that replaces it still calls its reader.
 */
export function transactionFields(): Field<TransactionLog>[] {
  const label = words('listTranactionLog')
  const interest = amount<TransactionLog>('interestAmount', label('lblInterestAmount'))
  return [
    text('title', label('lblOrderTitle')),
    text('orderTypeName', label('lblOrderTypeName')),
    text('comName', label('lblReceiveComName')),
    text('cusComName', label('lblCusComName')),
    text('orderTime', label('lblOrderTime')),
    text('payTime', label('lblPayTime')),
    text('payType', label('lblPayType')),
    amount('orderAmount', label('lblOrderAmount')),
    {
      ...interest,
      // Interest of 0, or none at all, gives `false` instead of a formatted amount, since `NaN >
      // 0` is false too. `interest.read` is the reader that `amount` made and not this one, so the
      // call doesn't go round in circles.
      read: (values, record) => Number(values.interestAmount) > 0 && interest.read!(values, record),
    },
    amount('payAmount', label('lblPayAmount')),
    amount('feeAmount', label('lblFeeAmount')),
  ]
}

/**
 * Without `as const` the list would have the type `string[]`. The four fields that take it share
 * this one object.
 */
const told = { on: ['show' as const] }

/**
 * Nothing here works out one amount from the others: total, tax and what is paid are three
 * separate fields.
 */
export function transferFields(): Field<FinTransferPayLog>[] {
  const label = words('finTransferPayLog')
  const required = { required: true }
  return [
    text('comId', label('lblComId'), required),
    text('staffId', label('lblStaffId'), required),
    text('openId', label('lblOpenId'), told),
    text('refOrderId', label('lblRefOrderId')),
    amount('totalAmount', label('lblTotalAmount')),
    amount('payAmount', label('lblPayAmount'), { hint: label('phPayAmount') }),
    amount('payTax', label('lblPayTax')),
    text('createTime', label('lblCreateTime'), told),
    text('returnState', label('lblReturnState'), told),
    text('returnTime', label('lblReturnTime'), told),
  ]
}

/** The platform's lists of paid orders and of paid bills share their words. */
const paid = words('paidOrder')

export const paidOrderFields = (): Field<PaidOrder>[] => [
  text('pay_no', paid('lblPayNo')),
  text('title', paid('lblTitle')),
  text('receive_com_name', paid('lblReceiver')),
  text('cus_com_name', paid('lblPayer')),
  amount('order_amount', paid('lblOrderAmount')),
  amount('pay_amount', paid('lblPayAmount')),
  text('pay_time', paid('lblPayTime')),
  text('pay_type', paid('lblPayType')),
]

/**
 * There is no `pay_no` or `pay_amount` in a bill, so `order_id` and `return_pay_amount` stand
 * under those labels. Changing a text of `paidOrder` may therefore change both lists.
 */
export const paidBillFields = (): Field<PaidMonthlyBill>[] => [
  text('order_id', paid('lblPayNo')),
  text('title', paid('lblTitle')),
  text('receive_com_name', paid('lblReceiver')),
  text('cus_com_name', paid('lblPayer')),
  amount('order_amount', paid('lblOrderAmount')),
  amount('interest_amount', paid('lblInterest')),
  amount('return_pay_amount', paid('lblPayAmount')),
  text('pay_time', paid('lblPayTime')),
  text('pay_type', paid('lblPayType')),
]
