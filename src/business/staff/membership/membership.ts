import type { StaffInfo } from '#business/staff'
import { isZero, type SaveOptions, save, UrlParam } from '#runtime'

export const stateCall = '/company/staffInfo/ajax/updateStaffCompanyState'

/** Whether they have asked to join, and nobody has let them in yet. */
export const isWaiting = ({ checkState, state }: Partial<Record<keyof StaffInfo, unknown>>) =>
  isZero(checkState) || isZero(state)

/**
 * Names a member and what becomes of them: 1 active, 2 stopped, 3 deleted. They may work in several companies; which
 * one is meant, the address of a customer's screens tells.
 */
export const stateChange = (staffId: unknown, state: 1 | 2 | 3): Record<string, unknown> => {
  const { comId } = UrlParam.texts()
  return { staffId, state, ...(comId !== undefined && { comId }) }
}

/** Lets somebody in, for the first time or again. */
export async function admit(
  staffId: unknown,
  how: Pick<SaveOptions<unknown>, 'button' | 'afterRefusal'>,
  more: Record<string, unknown> = {},
): Promise<boolean> {
  const data = { ...stateChange(staffId, 1), ...more }
  return Boolean(await save({ url: stateCall, type: 'get', data, ...how }))
}
