// What can be tried. Each trial is one call of the server with the fields that it takes.
import { amount, date, type Field, text } from '#blocks/recordScreen'
import { t } from '#runtime'
import type { ReceiverField } from './receivers'

export type TrialValues = Record<string, string>

/**
 * `showTrial` turns this into a form. With `isPaidHere` the form's own saving is switched off and
 * the button hands `url` to `startPay`; otherwise the form saves to `url`.
 */
export interface Trial {
  url: string
  /**
   * Goes to the form's own saving only; a trial with `isPaidHere` is paid without it.
   */
  type?: 'get'
  fields?: Field<TrialValues>[]
  receivers?: { columns: ReceiverField[]; addText: string }
  /** The server prepares a payment, which the user makes. */
  isPaidHere?: true
  question?: string
  /**
   * Without it the button bears the common text for saving.
   */
  submitText?: string
}

const label = (key: string) => t(`payTrial.${key}`)
const required = { required: true }

/**
 * A function, so that the text is looked up when a trial is opened and not while this module
 * loads.
 */
const submitText = () => label('btnSubmit')

/**
 * `openId` here is the key of a label, not a value: the first column is sent as `openId` whatever
 * its label says, also under `lblHuifuId`. Only the name and label of the amount can be changed.
 */
const receiver = (openId: string, share = 'amount', shareLabel = 'lblAmount'): ReceiverField[] => [
  { name: 'openId', label: label(openId) },
  { name: share, label: label(shareLabel), isAmount: true },
]

/**
 * Each entry is a function that `openTrial` calls, so labels are looked up and fields built at
 * each opening. `satisfies` checks the entries but keeps their names, so `openTrial` accepts no
 * name that isn't listed here.
 */
export const trials = {
  huifuPay: () => ({
    url: '/order/orderInfo/testHuifu',
    isPaidHere: true,
    fields: [
      text('subMchId', label('lblSubMchId'), required),
      amount('amount', label('lblDueAmount'), required),
      text('goodsDesc', label('lblGoods')),
    ],
  }),

  sharedPay: () => ({
    url: '/order/orderInfo/testHuifuShare',
    isPaidHere: true,
    fields: [
      text('subMchId', label('lblSubMchId'), required),
      amount('amount', label('lblDueAmount'), required),
      text('openId', label('lblShareAccount'), required),
      amount('shareAmount', label('lblShareAmount'), required),
      text('goodsDesc', label('lblGoods'), { preset: label('txtGoods') }),
    ],
  }),

  bankPay: () => ({
    url: '/order/orderInfo/testccb',
    isPaidHere: true,
    fields: [amount('amount', label('lblAmount'))],
  }),

  /** Only has the server ask the bank. */
  bankRequest: () => ({
    url: '/test/testCCB/pay',
    fields: [amount('amount', label('lblAmount'))],
  }),

  distribution: () => ({
    url: '/test/testDistribution',
    type: 'get',
    submitText: label('btnRun'),
  }),

  transfer: () => ({
    url: '/test/pay/huifu/transfer',
    submitText: submitText(),
    fields: [text('wxMchId', label('lblMerchant')), text('outAcctId', label('lblOutAccount'))],
    receivers: { columns: receiver('lblHuifuId'), addText: label('btnAddReceiver') },
  }),

  refund: () => ({
    url: '/test/pay/huifu/refund',
    submitText: submitText(),
    question: label('msgRefund'),
    fields: [
      text('wxMchId', label('lblRefundMerchant')),
      date('payDate', label('lblPayDate')),
      text('hfReqId', label('lblRequestId')),
      amount('amount', label('lblRefundAmount')),
    ],
  }),

  // The receivers' column is named `splitAmount` because `amount` is already the field for the
  // whole sum: `pay` spreads the receivers' values over those of the form, and an equal name would
  // replace that sum.
  payAndShare: () => ({
    url: '/test/pay/huifu/testPayAndShare',
    isPaidHere: true,
    submitText: submitText(),
    fields: [
      text('comId', label('lblComId')),
      text('acctId', label('lblInAccount')),
      amount('amount', label('lblAmount')),
    ],
    receivers: {
      columns: receiver('lblOpenId', 'splitAmount', 'lblShareAmount'),
      addText: label('btnAddSharer'),
    },
  }),

  // Nothing but the rows is filled in here. The remark isn't marked as an amount, so it gets the
  // text keyboard and no amount check.
  wechatTransfer: () => ({
    url: '/test/pay/weixin/transfer',
    submitText: submitText(),
    receivers: {
      columns: [...receiver('lblOpenId'), { name: 'remark', label: label('lblRemark') }],
      addText: label('btnAddReceiver'),
    },
  }),
} satisfies Record<string, () => Trial>
