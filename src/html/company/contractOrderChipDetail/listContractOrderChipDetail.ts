// The pieces that are on delivery notes.
import { ListScreen } from '#blocks/list'
import { listRow } from '#blocks/recordScreen'
import type { ContractOrderChipDetail } from '#business/deliveryNotes'
import { chipFields } from '#business/deliveryNotes/records'
import { initWindowReady, UrlParam } from '#runtime'

// Lists the pieces that belong to the detailId in the address, which goes along as a parameter of
// the list. Rows show a choice of the fields that the forms for pieces use too, and a tap opens
// the piece by its id.
initWindowReady({
  plusReady() {
    new ListScreen<ContractOrderChipDetail>({
      url: '/company/contractOrderChipDetail/ajax/loadContractOrderChipDetailList',
      params: { detailId: UrlParam.param('detailId') },
      row: listRow(chipFields(), 'chipCode', 'detailId', 'chipState', 'createTime', 'note'),
      open: ({ id }) =>
        `/html/company/contractOrderChipDetail/showContractOrderChipDetail.html?id=${id}`,
    })
  },
})
