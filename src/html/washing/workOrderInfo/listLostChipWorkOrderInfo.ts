// The work orders in which linen went missing. What the owed-linen report was asked for is asked for here.
import { ListScreen } from '#blocks/list'
import { staffOrderList } from '#business/workOrders/list'
import { initWindowReady, UrlParam } from '#runtime'

initWindowReady({ plusReady })

function plusReady() {
  const { key, row, open, empty } = staffOrderList({})
  new ListScreen({
    url: '/washing/workOrderInfo/ajax/loadLostChipWorkOrderInfoList',
    params: UrlParam.params(),
    key,
    row,
    open,
    empty,
  })
}
