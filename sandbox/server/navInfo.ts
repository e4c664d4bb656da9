// /navInfo/…: the bar of menus at the bottom of the main screens.
import { type Calls, ok } from './call'

/**
 * Builds the menu bar from the company of the signed-in staff: type '01' gets four entries, with
 * the collecting of laundry second, while any other type, or a company that isn't found, gets
 * three.
 */
export const navInfo: Calls = {
  '/navInfo/ajax/loadWapMenus': ({ world, staff }) => {
    const home = { navName: '首页', navUrl: '/html/member/ucenter.html' }
    const messages = { navName: '消息', navUrl: '/html/sys/messageInfo/listMessageInfo.html' }
    const settings = { navName: '设置', navUrl: '/html/member/setting.html' }
    const work =
      world.companies.get(staff.comId)?.comType === '01'
        ? [{ navName: '回收', navUrl: '/html/washing/workOrderInfo/addWorkOrderInfo.html' }]
        : []
    return ok([home, ...work, messages, settings])
  },
}
