// What has become of each paid bill, to be checked against the accounts.
import { dateRangeRow } from '#blocks/form'
import { ListScreen, offerExport } from '#blocks/list'
import { figures } from '#blocks/record'
import { oneOf, type SharedInfo, shareRow, shareText } from '#business/distributors/shares'
import { html } from '#kit'
import { initWindowReady, isCode, money } from '#runtime'

/**
 * Shows the shares of paid bills as a list that can be searched and exported, with four sums above
 * the rows. One answer of the server brings the sums as well, in countData: `head` hands them to
 * `sums`, while `row` turns a single share into labelled lines and amounts.
 */
type Totals = Record<string, number>

initWindowReady({
  plusReady() {
    const list = new ListScreen<SharedInfo>({
      url: '/fin/finDistributionShareInfo/loadSharedInfoList',
      // Joins five fields, because order_id alone could not tell apart two shares of one order
      // that go to different names. A missing field leaves an empty piece between the slashes.
      key: ({ order_id, pay_time, shared_mch_type, name, share_amount }) =>
        [order_id, pay_time, shared_mch_type, name, share_amount].join('/'),
      queryTitle: shareText('dlgQueryTitle'),
      query: html`${dateRangeRow()}
        ${oneOf('sharedMchType', 'lblShareKind', [
          [0, 'txtMchType0'],
          [1, 'txtMchType1'],
          [2, 'txtMchType2'],
        ])}
        ${oneOf('shareState', 'lblShareState', [
          [0, 'optOpen'],
          [1, 'optShared'],
          [2, 'optPartly'],
        ])}
        ${oneOf('payBank', 'lblPayBank', [
          ['MANUAL', 'optManual'],
          ['HUIFU', 'optHuifu'],
          ['WEIXIN', 'optWeixin'],
        ])}`,
      // An answer without countData gives empty totals, so each sum reaches money as undefined and
      // reading it does not throw.
      head: ({ data }) => sums(data?.countData ?? {}),
      row,
    })
    offerExport(list, '/fin/finDistributionShareInfo/exportShared')
  },
})

const sums = (totals: Totals) =>
  html`${figures([
    { label: shareText('lblTotal'), value: money(totals.totalShareAmount) },
    { label: shareText('lblIncome'), value: money(totals.shareCompanyAmount) },
  ])}${figures([
    { label: shareText('lblCommission'), value: money(totals.shareUserAmount) },
    { label: shareText('lblDividend'), value: money(totals.shareRefComAmount) },
  ])}`

function row(share: SharedInfo) {
  const isManual = share.pay_type === 'MANUAL'
  // A partly shared bill (2) counts as paid here, just like a fully shared one (1).
  const isPaid = isCode(share.share_state, 1) || isCode(share.share_state, 2)
  // A missing type counts as 0, and whatever is neither 0 nor 1 becomes 2, so a 5 is labelled
  // txtMchType2. The `??` matters: `||` would turn a found 0 into 2 as well.
  const kind = [0, 1].find((each) => isCode(share.shared_mch_type ?? 0, each)) ?? 2
  const isSharing = isCode(share.distribution_flag, 1)
  // Number lets '1' and 1 find the same entry; a missing state finds none and falls back to
  // txtNotShared.
  const state = { 1: 'txtShared', 2: 'optPartly' }[Number(share.share_state)] ?? 'txtNotShared'
  // At a glance: paid out by hand, paid out by itself, or still to be paid.
  const css = isPaid ? (isManual ? 'bad' : 'good') : ''
  return shareRow({
    css,
    title: share.title,
    lines: [
      [[shareText('lblOrderId'), share.order_id]],
      [
        [shareText('lblStaffName'), share.name],
        [shareText('lblShareKind'), shareText(`txtMchType${kind}`)],
      ],
      [[shareText('lblPayTime'), share.pay_time]],
      [
        [
          shareText('lblDistribution'),
          shareText(isSharing ? 'txtSharing' : 'txtSuspendedLoan'),
          isSharing ? '' : 'bad',
        ],
      ],
      [
        [shareText('lblSharedState'), shareText(state), isPaid ? css : 'bad'],
        [shareText('lblSharedWay'), share.pay_type],
      ],
      [
        [shareText('lblSharedRatio'), `${share.share_ratio ?? 0}%`],
        [shareText('lblInterest'), money(share.interest_amount)],
      ],
    ],
    amounts: [
      [shareText('lblBillAmount'), share.order_amount],
      [shareText('lblRealPay'), share.real_pay_amount],
      [shareText('lblSharedAmount'), share.share_amount, 'bad'],
    ],
  })
}
