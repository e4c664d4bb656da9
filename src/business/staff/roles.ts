// What people are in a company. A role is nothing but its code: who holds it sees the menu entries, and may open the
// screens, that name it.
import { type Role, t } from '#runtime'

interface RoleEntry {
  /** The key of its name. */
  text: string
  /** Who may give it to somebody: washing companies to their own staff, or everybody. */
  givenBy?: 'washers' | 'everybody'
}

/** In the order in which forms offer them. */
const table: Record<Role, RoleEntry> = {
  /** Founded the company, or took it over; holds every right, which nobody can take away. */
  ROLE_CREATER: { text: 'editStaffCus.txtCreater' },
  /** Runs the company: staff, customers, prices, approvals, reports. */
  ROLE_MANAGER: { text: 'editStaffCus.txtRoleManager', givenBy: 'everybody' },
  /** Works for the managers: collecting, storages, dispatch and complaints, but no money. */
  ROLE_OFFICE: { text: 'editStaffCus.txtRoleOffice', givenBy: 'washers' },
  /** Checks clean linen in and keeps the storages. */
  ROLE_WAREHOUSING: { text: 'editStaffCus.txtRoleWarehouse', givenBy: 'everybody' },
  /** Packs what goes to customers. */
  ROLE_ORDERPICKER: { text: 'editStaffCus.txtRoleWorkOrder', givenBy: 'washers' },
  /** Drives: collects soiled linen, delivers the clean. */
  ROLE_RECEIVING: { text: 'editStaffCus.txtRoleReceiving', givenBy: 'washers' },
  /** Wins customers and looks after them. */
  ROLE_BUSINESS: { text: 'editStaffCus.txtRoleBusiness', givenBy: 'washers' },
  /** Bills, invoices and payments. */
  ROLE_FINANCE: { text: 'editStaffCus.txtRoleFinance', givenBy: 'washers' },
  /** Heads a department: its people and their orders. It comes with the department, not from a form. */
  ROLE_DEPT_MANAGER: { text: 'editStaffCus.txtRoleDeptManager' },
  /** No more than everybody. */
  ROLE_USER: { text: 'editStaffCus.txtRoleUser' },
}

/** Whose staff a screen is about: a washing company's own, or that of the company which the address names. */
export type Whose = 'own' | 'customer'

/** What a form offers: washing companies have more kinds of staff than customers and makers. */
export const rolesFor = (whose: Whose): { value: Role; text: string }[] =>
  (Object.entries(table) as [Role, RoleEntry][])
    .filter(([, { givenBy }]) => givenBy === 'everybody' || (givenBy && whose === 'own'))
    .map(([value, { text }]) => ({ value, text: t(text) }))

export const rolesOf = (roleName = ''): string[] => roleName.split(',').filter(Boolean)

/** What somebody is by what a form holds: whoever has a role of their own isn't one of everybody any more. */
export function rolesGiven(roleNames?: string): string[] {
  const roles = rolesOf(roleNames)
  const others = roles.filter((role) => role !== 'ROLE_USER')
  return others.length ? others : roles
}

/** A code that nobody knows is shown as it is. */
export const roleText = (role: string): string => t(table[role as Role]?.text ?? role)

/** Nobody stops, deletes or degrades the person whose company it is. */
export const isCreator = ({ roleName }: { roleName?: string }): boolean =>
  rolesOf(roleName).includes('ROLE_CREATER')
