// Who sees which hotel of the booking platform.
import type { OtaCustomerRef } from '#business/bookings'
import type { Request } from './call'

/** Administrators name another company, or with -1 all of them. */
export function companyAsked({ params, staff }: Request, fields = params): number {
  return (staff.superStaff && fields.number('comId')) || staff.comId
}

/** A washing company sees its claims, its customers see those of themselves. */
export function claimsFor(request: Request): OtaCustomerRef[] {
  const asked = companyAsked(request)
  return request.world.hotelClaims.where(
    ({ state, comId, cusComId }) =>
      state === 1 && (asked === -1 || comId === asked || cusComId === asked),
  )
}

/** Any of them to whoever runs the platform, otherwise one's own. */
export const isOwn = ({ staff }: Request, record: { comId: number }): boolean =>
  staff.superStaff === 1 || record.comId === staff.comId
