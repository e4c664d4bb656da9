// A delivery note, for those who issued it.
import { RecordView, text } from '#blocks/recordScreen'
import type { ContractOrderInfo } from '#business/deliveryNotes'
import { goodsField, mergedField } from '#business/deliveryNotes/view'
import { initWindowReady, t, UrlParam } from '#runtime'

/**
 * Labels of this page's own go through here; the shared ones, such as the customer's name and the
 * note, are taken with `t` from `common`.
 */
const label = (key: string) => t(`showContractOrderInfo.${key}`)

initWindowReady({
  plusReady() {
    // The note may be named by either of two parameters. `orderId` goes first and `||` also passes
    // over an empty one, so `?orderId=&id=7` loads note 7.
    const { orderId, id } = UrlParam.texts()
    // The view is not kept in a variable, as nothing here has to call it again.
    new RecordView<ContractOrderInfo>({
      load: '/company/contractOrderInfo/ajax/loadContractOrderInfo',
      params: { id: orderId || id },
      fields: [
        text('storageName', label('lblStorageName')),
        text('cusComName', t('common.lblCusComName')),
        text('orderDate', label('lblOrderDate')),
        text('totalQty', label('lblTotalQty')),
        text('orderStateName', label('lblOrderState')),
        mergedField(),
        text('receivedQty', label('lblReceivedQty')),
        text('nickname', label('lblNickname')),
        text('sendStaffName', label('lblSendStaffName')),
        text('note', t('common.lblNote')),
        goodsField(label('lblProductList')),
      ],
    })
  },
})
