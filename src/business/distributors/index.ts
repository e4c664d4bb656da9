// People who bring hotels to the washing companies, and receive a share of their bills.

export { capital } from './capital'
export type { PayShareUser, ShareStaff, TeamMember } from './distributor'
