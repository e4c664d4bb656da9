// What a company's people and departments begin with.
import type { DeptInfo } from '#business/staff'
import type { RecordState, Role } from '#runtime'

/** Whoever has none is one of everybody, and told as `ROLE_USER`. */
export type OwnRole = Exclude<Role, 'ROLE_USER'>

/** What a company knows of a person who works there. */
export interface Member {
  id: number
  comId: number
  staffId: number
  roles: OwnRole[]
  deptIds: number[]
  /** The departments among them that they head. */
  headOf: number[]
  /** 1 when they receive commission; only sales departments pay it. */
  distributionFlag: 0 | 1
  /** 0 until the company has admitted a person who asked to join. */
  checkState: 0 | 1
  state: RecordState
}

/** A member as they are let in. */
export const newMember = (
  given: Pick<Member, 'comId' | 'staffId' | 'roles'> & Partial<Member>,
): Omit<Member, 'id'> => ({
  deptIds: [],
  headOf: [],
  distributionFlag: 1,
  checkState: 1,
  state: 1,
  ...given,
})

/**
 * Says where a member works and what they head. Nobody heads a department that they aren't in, and the role of heads lasts
 * as long as there is one.
 */
export function placeMember(member: Member, deptIds: number[], headOf = member.headOf): void {
  const roles = member.roles.filter((role) => role !== 'ROLE_DEPT_MANAGER')
  member.deptIds = deptIds
  member.headOf = headOf.filter((id) => deptIds.includes(id))
  member.roles = member.headOf.length ? [...roles, 'ROLE_DEPT_MANAGER'] : roles
}

export const newDept = (
  given: Pick<DeptInfo, 'comId' | 'deptName'> & Partial<DeptInfo>,
): Omit<DeptInfo, 'deptId'> => ({
  deptType: 0,
  opType: 0,
  checkPrice: 0,
  description: '',
  sort: 0,
  defaultFlag: 0,
  ...given,
})
