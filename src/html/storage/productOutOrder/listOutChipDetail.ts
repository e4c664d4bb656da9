// The chips on one line of a delivery note.
import { chipList } from '#business/chips/list'
import { initWindowReady, UrlParam } from '#runtime'

initWindowReady({
  plusReady() {
    chipList({
      url: '/company/contractOrderChipDetail/ajax/loadContractOrderChipDetailList',
      params: { detailId: UrlParam.param('detailId') },
    })
  },
})
