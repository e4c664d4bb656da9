// /company/comCusRoomSaleRecord/…: the rooms that a hotel has sold, and the linen that they need.
import { termsOf } from '../world/people'
import { type Calls, ok, page, refuse } from './call'

const rooms = [
  { id: 1, typeName: '标准双床房', saleQty: 18, bedQty: 2 },
  { id: 2, typeName: '豪华大床房', saleQty: 11, bedQty: 1 },
]

export const roomSales: Calls = {
  '/company/comCusRoomSaleRecord/ajax/loadRoomAndSaleData': ({ params, staff, world }) => {
    const terms = termsOf(world, { comId: staff.comId, cusComId: params.number('cusComId') })
    if (!terms) return refuse('客户不存在！')
    const sold = terms.allowRoomSale ? rooms : []
    const linen = ({ saleQty, bedQty }: (typeof rooms)[number]) =>
      ['1.8米床单', '枕套', '浴巾'].map((product_name, index) => {
        const config_qty = bedQty * (index ? 2 : 1)
        return { product_name, config_qty, product_qty: config_qty * saleQty }
      })
    const saleData = Object.fromEntries(sold.map((room) => [room.id, linen(room)]))
    return ok(page(sold, params), { extra: { saleData } })
  },
}
