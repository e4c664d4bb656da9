// /ota/otaCustomerRef/…: whose customers the hotels of the booking platform are.
import type { OtaCustomerRef } from '#business/bookings'
import { now } from '../world/calendar'
import { termsOf } from '../world/people'
import { stored } from '../world/rooms'
import { claimsFor, isOwn } from './bookings'
import { type Calls, forAdministrators, ok, page, type Request, refuse, save } from './call'

/**
 * A removed claim counts as absent. The default id serves updateState, whose list may be empty and
 * then yields undefined.
 */
const find = (request: Request, id = ''): OtaCustomerRef | undefined => {
  const claim = request.world.hotelClaims.get(id)
  return claim?.state === 1 && isOwn(request, claim) ? claim : undefined
}
const missing = () => refuse('记录不存在！')

export const otaCustomerRef: Calls = {
  '/ota/otaCustomerRef/ajax/loadOtaCustomerRefList': (request) => {
    const { params } = request
    const cusComId = params.number('cusComId')
    // An empty otaEid is part of any text, so it filters nothing. reverse() works in place, but on
    // the array that filter() made.
    const claims = claimsFor(request).filter(
      (claim) =>
        (!cusComId || claim.cusComId === cusComId) && claim.otaEid.includes(params.text('otaEid')),
    )
    return ok(page(claims.reverse(), params))
  },

  '/ota/otaCustomerRef/ajax/loadOtaCustomerRef': (request) => {
    const claim = find(request, request.params.text('id'))
    return claim ? ok(claim) : missing()
  },

  '/ota/otaCustomerRef/ajax/saveOtaCustomerRef': save(({ params, staff, world }) => {
    const { comId } = staff
    // These fields come in the JSON body; read from `params` itself they would all look absent.
    const sent = params.json
    const [cusComId, otaEid] = [sent.number('cusComId'), sent.text('otaEid')]
    if (!termsOf(world, { comId, cusComId })) return refuse('客户不存在！')
    // A hotel is known here only through its bookings, so one that was never booked can't be
    // claimed. Its name is copied from the booking found.
    const booking = world.bookings.find(({ eid }) => eid === otaEid)
    if (!booking) return refuse('酒店不存在！')
    // At most one live claim for each hotel, whichever company holds it. Removed claims have state
    // 3 and don't stand in the way of a new one.
    if (world.hotelClaims.find((claim) => claim.state === 1 && claim.otaEid === otaEid)) {
      return refuse('该酒店已经被认领！')
    }
    const { comName } = world.companies.get(comId)!
    const { comName: cusComName } = world.companies.get(cusComId)!
    // Begins unapproved: until checkOtaCustomer sets checkState to 1, the company doesn't see the
    // hotel's bookings through this claim.
    world.hotelClaims.add({
      ...stored(),
      createUser: staff.nickname,
      comId,
      comName,
      cusComId,
      cusComName,
      otaEid,
      hotelName: booking.hotelName,
      checkState: 0,
      checkTime: '',
    })
    return ok()
  }),

  '/ota/otaCustomerRef/ajax/updateOtaCustomerRef': save((request) => {
    const { params, staff, world } = request
    const claim = find(request, params.json.text('id'))
    if (!claim) return missing()
    const cusComId = params.json.number('cusComId')
    // Looks for terms with the company that holds the claim, not with that of the person who edits
    // it.
    if (!termsOf(world, { comId: claim.comId, cusComId })) return refuse('客户不存在！')
    // The claim keeps a copy of the customer's name, so name and id have to change together.
    const cusComName = world.companies.get(cusComId)!.comName
    const changed = { updateTime: now(), updateUser: staff.nickname }
    return ok(Object.assign(claim, { cusComId, cusComName, ...changed }))
  }),

  '/ota/otaCustomerRef/ajax/updateState': save((request) => {
    // Reads the field "id[]" and takes its first value only.
    const claim = find(request, request.params.list('id')[0])
    if (!claim) return missing()
    // The record stays in the table. Lookups that ask for state 1 pass over it from now on, which
    // frees the hotel for another claim.
    claim.state = 3
    return ok()
  }),

  ...forAdministrators({
    '/ota/otaCustomerRef/ajax/checkOtaCustomer': save((request) => {
      const claim = find(request, request.params.text('id'))
      if (!claim) return missing()
      if (claim.checkState === 1) return refuse('已经审批过了！')
      // This is what seen() waits for in the bookings. An approved claim is refused above, so
      // checkTime keeps the moment of the first approval.
      Object.assign(claim, { checkState: 1, checkTime: now() })
      return ok()
    }),
  }),
}
