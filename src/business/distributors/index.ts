// People who bring hotels to the washing companies, and receive a share of their bills.
export type { PayShareUser, ShareStaff, TeamMember } from './distributor'
