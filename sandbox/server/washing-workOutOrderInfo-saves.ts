// /washing/workOutOrderInfo/ajax/save… and its like for replenishment: packs are put on an order.
import { dispatch, type Pack, recall, replenish } from '../world/dispatching'
import { termsOf } from '../world/people'
import { send } from '../world/sending'
import { type Answer, type Calls, ok, type Request, refuse, save } from './call'

/**
 * Turns a list of packs into a dispatch order, a dispatch that is sent off at once, or a
 * replenishment. All three saves start with the same reader, which gives back either the customer
 * with the packs or a refusal. They tell the two apart by the state key, which only an answer has,
 * and pass a refusal on unchanged. Packs that are already on an order may be taken off it on the
 * way, but only if they were named by number.
 */
interface Asked {
  owner: { cusComId: number; cusDeptId: number }
  packs: Pack[]
}

/** Whom the order is for, and its packs; or why there can't be such an order. */
function read({ params: { json }, staff, world }: Request, list: string): Asked | Answer {
  const [cusComId, cusDeptId] = [json.number('cusComId'), json.number('cusDeptId')]
  // A customer without terms at this company can't be given an order.
  if (!termsOf(world, { comId: staff.comId, cusComId })) return refuse('请选择客户！')
  const packs = new Set<Pack | undefined>()
  // The list arrives as flat names with an index, so it is read from 0 up to the first index that
  // is missing.
  for (let index = 0; json.has(`${list}[${index}].checkOrderId`); index++) {
    // A pack named twice is kept once. Numbers that lead to no pack all become a single undefined.
    packs.add(world.packs.get(json.text(`${list}[${index}].checkOrderId`)))
  }
  const found = [...packs].filter((pack) => pack?.comId === staff.comId) as Pack[]
  // If 3 different packs were named and one belongs to another company, 2 are left, and 2 < 3
  // refuses the whole order.
  if (!found.length || found.length < packs.size) return refuse('入库单不存在！')
  const taken = found.filter((pack) => pack.orderState === 1)
  // Whoever names packs by their numbers was asked whether they should come off their order.
  const isOnPurpose = !json.list('chipCodes').length
  if (taken.length && !(isOnPurpose && taken.every((pack) => recall(world, pack)))) {
    return refuse(`有${taken.length}包布草已经配货，请重新扫描！`)
  }
  return { owner: { cusComId, cusDeptId }, packs: found }
}

export const packOrderSaves: Calls = {
  '/washing/workOutOrderInfo/ajax/saveWorkOutOrderInfo': save((request) => {
    const asked = read(request, 'workOutOrderDetailList')
    if ('state' in asked) return asked
    return ok(dispatch(request.world, request.staff, asked.owner, asked.packs))
  }),

  /** Whoever packs it delivers it, too. */
  '/washing/workOutOrderInfo/ajax/saveWorkOutOrderInfoForWorkOrder': save((request) => {
    const { params, staff, world } = request
    const asked = read(request, 'workOutOrderDetailList')
    if ('state' in asked) return asked
    // The dispatch order has to exist before it can be sent, and it is also what the client gets
    // back, not the delivery made from it.
    const order = dispatch(world, staff, asked.owner, asked.packs)
    const helpers = params.json.split('assistId').map((id) => world.people.get(id)!)
    const dept = world.depts.find((each) => each.comId === staff.comId && each.deptType === 1)!
    const gps = params.json.text('gps')
    // The position is put on what send returns, since send itself isn't given it.
    Object.assign(send(world, order, [...new Set([staff, ...helpers])], dept), { gps })
    return ok(order)
  }),

  '/washing/workRepairOrderInfo/ajax/saveWorkRepairOrderInfo': save((request) => {
    const asked = read(request, 'workRepairOrderChipRefList')
    if ('state' in asked) return asked
    return ok(replenish(request.world, request.staff, asked.owner, asked.packs))
  }),
}
