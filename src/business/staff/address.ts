import type { Whose } from './roles'
import type { StaffInfo } from './staff'

/** The form in which somebody is changed. */
export const staffForm = (whose: Whose, { staffId, comId }: StaffInfo): string =>
  whose === 'own'
    ? `/html/company/staffInfo/editStaffInfo.html?staffId=${staffId}`
    : `/html/company/staffInfo/editStaffInfo_customer.html?staffId=${staffId}&comId=${comId}`
