// /fac/facOrderInfo/save…, /sys/sysProductTemplate/…: linen is bought of its maker, or rented to a hotel.
import type { FacOrderDetail, MonthCount } from '#business/supplyOrders'
import { termsOf } from '../world/people'
import { newContract, washingContract } from '../world/signing'
import { addPurchase, addRental } from '../world/supplyOrders'
import { type Calls, ok, refuse, save } from './call'
import type { Params } from './params'

/** What an order has once for each of its lines. */
function linesIn(params: Params): FacOrderDetail[] | undefined {
  const names = ['productId', 'productName', 'spec', 'color', 'price', 'qty'] as const
  // Without a `realPrice` the list price stands in for it: a price of 12.5 alone gives 12.5 for
  // both. `outedQty` starts at 0, as nothing has been delivered.
  const lines = params.rows(...names, 'realPrice', 'washingPrice').map((line) => ({
    productName: line.productName,
    spec: line.spec,
    color: line.color,
    outedQty: 0,
    productId: Number(line.productId) as FacOrderDetail['productId'],
    qty: Number(line.qty),
    price: Number(line.price),
    realPrice: Number(line.realPrice || line.price),
    washingPrice: Number(line.washingPrice),
  }))
  // One bad line spoils the whole order: a quantity of 1.5 or one that isn't a number gives
  // undefined for all. The length is asked too, because `every` is true of an empty list.
  const isWhole = lines.every(({ productName, qty }) => productName && Number.isInteger(qty))
  return lines.length && isWhole ? lines : undefined
}

const contactIn = (params: Params) => ({
  linkName: params.text('linkName'),
  linkTel: params.text('linkTel'),
  linkAddress: params.text('linkAddress'),
  note: params.text('note'),
})

const badLines = '请选择品类并填写数量！'

export const facOrderSaves: Calls = {
  '/sys/sysProductTemplate/ajax/loadProductList': ({ world }) => ok(world.templates.rows),

  '/fac/facOrderInfo/loadNewestFacOrderInfoAndCredit': ({ staff, world }) => {
    // The last match is taken as the newest, which relies on the rows being in the order they were
    // added. Without any, the answer is null.
    const orders = world.supplyOrders.where(
      ({ cusComId, orderType }) => cusComId === staff.comId && orderType === 0,
    )
    const comInfo = world.companies.get(staff.comId)
    return ok(orders[orders.length - 1] ?? null, { extra: { comInfo } })
  },

  '/fac/facOrderInfo/saveFacOrderInfo': save(({ params, staff, world }) => {
    const lines = linesIn(params)
    if (!lines) return refuse(badLines)
    // Here the person's company is the buyer; in `saveRentOrderInfo` it is the seller.
    const parties = { comId: world.cast.maker.comId, cusComId: staff.comId }
    const order = addPurchase(world, parties, lines, {
      ...contactIn(params),
      useChip: params.number('useChip') ? 1 : 0,
      monthCount: params.number('monthCount') as MonthCount,
    })
    return ok(order)
  }),

  '/fac/facOrderInfo/saveRentOrderInfo': save(({ params, staff, world }) => {
    const lines = linesIn(params)
    const parties = { comId: staff.comId, cusComId: params.number('cusComId') }
    // Also tells whether the customer exists. If the lines are bad as well, the missing customer
    // is what gets reported.
    const terms = termsOf(world, parties)
    if (!lines || !terms) return refuse(terms ? badLines : '客户不存在！')
    const order = addRental(world, parties, lines, {
      ...contactIn(params),
      creditAmount: params.number('creditAmount'),
      minWashingAmount: params.number('minWashingAmount'),
    })
    // An existing washing contract between the two decides the type, and the terms step in only
    // when it gives none. Because of `??` a type of 0 is kept, and then no contract is made below.
    const contractType = washingContract(world, parties.comId, parties.cusComId)?.contractType
    const contractRegUser = world.contractRegUsers.get(staff.comId)
    const extra = { contractType: contractType ?? terms.contractType, contractRegUser }
    // Who has the platform sign needs no form: the hotel is asked for its papers at once.
    if (extra.contractType && contractRegUser?.silentSignAuth === '20') {
      // `orderOf` finds a supply order through source type 7, so `sourceRefId` must be the order's
      // id.
      const about = {
        title: `布草租洗合同${order.id}`,
        sourceType: 7,
        sourceRefId: order.id,
        createUser: staff.staffId,
      } as const
      // State 1 is what `waitingContracts` counts for the customer's side.
      newContract(world, [parties.comId, parties.cusComId], { ...about, contractState: 1 })
    }
    // The order is answered the same way whether or not a contract was made; `extra` tells the
    // client what it had to go on.
    return ok(order, { extra })
  }),
}
