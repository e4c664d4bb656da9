// Who receives a share of the company's paid bills, and what of it is still to be paid out.
import { ListScreen, offerExport } from '#blocks/list'
import {
  type FinDistributionShareInfo,
  orderButton,
  payOut,
  shareQuery,
  shareRow,
  shareText,
} from '#business/distributors/shares'
import { html, nothing } from '#kit'
import { initWindowReady, isCode, isZero, money } from '#runtime'

/**
 * Lists shares with what is owed, paid out and still open, and offers a manual payout where one is
 * possible. `row` builds each card and needs the list itself, because a payout has to refresh it.
 * The same address prefix serves loading and exporting, and the export is attached once the list
 * exists.
 */
const calls = '/fin/finDistributionShareInfo/'

initWindowReady({
  plusReady() {
    // The type is spelled out because `list` is used in its own initializer. The arrow function
    // reads it late, so `row` must not be called before the constructor has returned.
    const list: ListScreen<FinDistributionShareInfo> = new ListScreen<FinDistributionShareInfo>({
      url: `${calls}loadFinDistributionShareInfoList`,
      queryTitle: shareText('dlgQueryTitle'),
      query: shareQuery(),
      row: (share) => row(share, list),
    })
    offerExport(list, `${calls}export`)
  },
})

/**
 * A `sharedMchType` of zero means that the staff member's name is shown, otherwise
 * `sharedMchName`. The payout button needs a share that isn't suspended and whose `shareState`
 * isn't 1; a suspended one is marked as bad instead.
 */
function row(share: FinDistributionShareInfo, list: ListScreen<FinDistributionShareInfo>) {
  const { sharedMchType, staffName, sharedMchName, returnState, returnTime, createTime } = share
  const isSharing = isCode(share.distributionFlag, 1)
  // Turned into text first, so that 1 and '1' both match. Only for these two states is a return
  // time shown, with `createTime` standing in when `returnTime` is empty; otherwise the line gets
  // an empty value.
  const isReturned = ['1', 'S'].includes(String(returnState))
  return shareRow({
    title: share.orderTitle,
    lines: [
      [[shareText('lblOrderId'), share.orderId]],
      [
        [shareText('lblStaffName'), isZero(sharedMchType) ? staffName : sharedMchName],
        [shareText('lblMchType'), share.sharedMchTypeName],
      ],
      [
        [shareText('lblOrderAmount'), money(share.orderAmount)],
        [shareText('lblShareRatio'), `${share.shareRatio ?? 0}%`],
      ],
      [
        [shareText('lblShareType'), share.shareTypeName],
        [
          shareText('lblDistribution'),
          shareText(isSharing ? 'txtSharing' : 'txtSuspended'),
          isSharing ? '' : 'bad',
        ],
      ],
      [[shareText('lblReturnState'), share.returnStateName]],
      [[shareText('lblReturnTime'), isReturned ? returnTime || createTime : '']],
    ],
    amounts: [
      [shareText('lblShareAmount'), share.shareAmount],
      [shareText('lblPayedAmount'), share.payedAmount, 'good'],
      [shareText('lblUnpaidAmount'), share.unpaidAmount],
    ],
    buttons: html`${orderButton(share)}${
      isSharing && !isCode(share.shareState, 1)
        ? html`<button
            type="button"
            class="btn btn-small btn-primary"
            @click=${() => payOut(share, list.refresh)}
          >${shareText('btnManualPay')}</button>`
        : nothing
    }`,
  })
}
