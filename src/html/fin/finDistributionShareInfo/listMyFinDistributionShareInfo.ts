// What the signed-in distributor receives, bill by bill.
import { pickerRow } from '#blocks/form'
import { ListScreen } from '#blocks/list'
import {
  type FinDistributionShareInfo,
  orderButton,
  shareQuery,
  shareRow,
  shareText,
} from '#business/distributors/shares'
import { html } from '#kit'
import { initWindowReady, money } from '#runtime'

// Lists the user's own shares across companies, which is why each card is titled with the company
// and the search form puts a company picker before the shared query fields. The data is for
// reading: apart from the button that `orderButton` supplies, a card offers nothing to act on.
initWindowReady({
  plusReady() {
    // The key must join both ids: share 15 of company 3 and share 15 of company 4 become '3/15'
    // and '4/15', whereas the bare id would make them look like one entry.
    new ListScreen<FinDistributionShareInfo>({
      url: '/fin/finDistributionShareInfo/loadMyFinDistributionShareInfoList',
      // Each company numbers its own.
      key: ({ comId, id }) => `${comId}/${id}`,
      queryTitle: shareText('dlgQueryTitle'),
      query: html`${pickerRow({
        kind: 'ownCompany',
        label: shareText('lblComName'),
        key: 'comId',
        name: 'comName',
        sendsName: true,
        params: { comType: '01' },
      })}
      ${shareQuery()}`,
      // Unlike the company's own list, this needs no reference to the screen, since no button here
      // has to refresh it.
      row: (share) =>
        shareRow({
          title: share.comName,
          lines: [
            [[shareText('lblShareTime'), share.createTime]],
            [
              [shareText('lblStaffName'), share.staffName],
              [shareText('lblBillAmount'), money(share.orderAmount)],
            ],
            [
              [shareText('lblMchType'), share.sharedMchTypeName],
              [shareText('lblShareType'), share.shareTypeName],
            ],
            [[shareText('lblShareState'), share.shareStateName]],
          ],
          amounts: [
            [shareText('lblShareAmount'), share.shareAmount],
            [shareText('lblPayedAmount'), share.payedAmount, 'good'],
            [shareText('lblUnpaidAmount'), share.unpaidAmount],
          ],
          buttons: orderButton(share),
        }),
    })
  },
})
