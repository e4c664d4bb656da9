// /company/comCusRoomSaleRecord/…: how many of a hotel's rooms were occupied, and the linen that they need.
import type { ComCusRoomSaleRecord } from '#business/rooms'
import { termsOf } from '../world/people'
import { stored } from '../world/rooms'
import { ask, type Calls, ok, page, type Request, refuse, save } from './call'

/** Those of the user's company: a hotel's own, a washing company's of its customers. */
const salesOf = ({ staff, world }: Request): ComCusRoomSaleRecord[] =>
  world.roomSales.where((each) => [each.comId, each.cusComId].includes(staff.comId))

/**
 * Looks only among the reports that salesOf grants, so both the hotel and its washing company can
 * load and change a report, and everyone else is told that it does not exist.
 */
const find = (request: Request, id: string): ComCusRoomSaleRecord | undefined =>
  salesOf(request).find((each) => String(each.id) === id)

const missing = () => refuse('记录不存在！')

export const comCusRoomSaleRecord: Calls = {
  '/company/comCusRoomSaleRecord/ajax/loadComCusRoomSaleRecordList': (request) => {
    const { params, world } = request
    const cusComId = params.number('cusComId')
    // The latest day comes first, and rooms of the same day follow by rising id: room 7 and room 9
    // of 2024-05-02 stand before room 3 of 2024-05-01. Sorting works on the mapped copies, so the
    // table keeps its order.
    const found = salesOf(request)
      .filter((each) => !cusComId || each.cusComId === cusComId)
      .map((each) => ({ ...each, typeName: world.rooms.get(each.roomId)!.typeName }))
      .sort((a, b) => b.saleDate.localeCompare(a.saleDate) || a.roomId - b.roomId)
    return ok(page(found, params))
  },

  /** Who reports a day for the second time is asked whether it takes the place of the first. */
  '/company/comCusRoomSaleRecord/ajax/saveComCusRoomSaleRecordList': save(
    ({ params, staff, world }) => {
      const sent = params.json
      const reports = []
      // The body is a list, flattened into names such as [0].roomId. Reading ends at the first
      // index without a room.
      for (let index = 0; sent.has(`[${index}].roomId`); index++) {
        const room = world.rooms.get(sent.text(`[${index}].roomId`))
        // Only the hotel itself reports, not its washing company. One wrong room refuses the whole
        // list, and nothing has been stored by then.
        if (room?.cusComId !== staff.comId) return refuse('房型不存在！')
        const saleDate = sent.text(`[${index}].saleDate`)
        // A room and a day together identify a report; an earlier one is remembered here so that
        // the last loop can overwrite it.
        const before = world.roomSales.find(
          (each) => each.roomId === room.id && each.saleDate === saleDate,
        )
        reports.push({ room, saleDate, before, qty: sent.number(`[${index}].qty`) })
      }
      if (!reports.length) return refuse('请填写房间入住数量！')
      // The question is asked once for the whole list and before any write, so the same list can
      // be sent again with confirmFlag 1. That flag is read beside the body, not from within it.
      if (reports.some(({ before }) => before) && params.number('confirmFlag') !== 1) {
        return ask(`${reports[0]!.saleDate}已经填写过，确定要覆盖吗？`)
      }
      // Writing starts only after every line has passed and any question is settled, so a refusal
      // never leaves half a list behind.
      for (const { room, saleDate, before, qty } of reports) {
        const { id: roomId, comId, cusComId } = room
        // An overwritten report keeps its id and its personQty; only a new one starts with a
        // personQty of 1.
        if (before) before.qty = qty
        else {
          const of = { ...stored(), roomId, comId, cusComId }
          world.roomSales.add({ ...of, saleDate, qty, personQty: 1 })
        }
      }
      return ok()
    },
  ),

  '/company/comCusRoomSaleRecord/ajax/loadComCusRoomSaleRecord': (request) => {
    const record = find(request, request.params.text('id'))
    return record ? ok(record) : missing()
  },

  '/company/comCusRoomSaleRecord/ajax/updateComCusRoomSaleRecord': save((request) => {
    const sent = request.params.json
    const record = find(request, sent.text('id'))
    if (!record) return missing()
    // This is the call that changes personQty. The room and both companies stay as they were
    // reported.
    const [qty, personQty] = [sent.number('qty'), sent.number('personQty')]
    Object.assign(record, { qty, personQty, saleDate: sent.text('saleDate') })
    return ok()
  }),

  /** For whoever packs linen for the hotel: what its rooms needed on the day reported last. */
  '/company/comCusRoomSaleRecord/ajax/loadRoomAndSaleData': ({ params, staff, world }) => {
    const cusComId = params.number('cusComId')
    // The terms serve twice: they prove that the hotel is a customer, and they tell whether it
    // shares its room sales.
    const terms = termsOf(world, { comId: staff.comId, cusComId })
    if (!terms) return refuse('客户不存在！')
    const isHotels = (each: { comId: number; cusComId: number }) =>
      each.comId === staff.comId && each.cusComId === cusComId
    // Without that permission the list is empty, lastDay is undefined, and the answer is an empty
    // page with empty saleData rather than a refusal.
    const sales = terms.allowRoomSale ? world.roomSales.where(isHotels) : []
    // Days are sorted as text, so the last one is the latest as long as they are written year
    // first.
    const lastDay = sales
      .map(({ saleDate }) => saleDate)
      .sort()
      .pop()
    const sold = sales
      .filter(({ saleDate }) => saleDate === lastDay)
      .map(({ roomId, qty: saleQty }) => {
        const { id, typeName, bedQty } = world.rooms.get(roomId)!
        return { id, typeName, saleQty, bedQty }
      })
    // Multiplies the linen set for one room by the rooms occupied: 2 towels a room and 15 rooms
    // give a product_qty of 30.
    const linen = ({ id, saleQty }: (typeof sold)[number]) =>
      world.roomLinen
        .where(({ roomId }) => roomId === id)
        .map(({ productName: product_name, qty: config_qty }) => {
          return { product_name, config_qty, product_qty: config_qty * saleQty }
        })
    // Keyed by room id and built from all rooms of that day, not just from those on the page asked
    // for.
    const saleData = Object.fromEntries(sold.map((room) => [room.id, linen(room)]))
    return ok(page(sold, params), { extra: { saleData } })
  },
}
