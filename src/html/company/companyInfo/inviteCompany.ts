// Invites other companies to the platform.
import { openInvitation } from '#business/companies/invitation'
import { getLoginStaffId, initWindowReady, t } from '#runtime'

initWindowReady({
  plusReady() {
    const system = t('common.systemName')
    // One object serves both the request for the code and the invitation itself, so the two can't
    // name different members of staff.
    const inviter = { stfid: getLoginStaffId() }
    return openInvitation({
      url: '/company/staffInfo/ajax/getInviteQrCode',
      params: inviter,
      texts: 'inviteCompany',
      joins: () => system,
      inviter,
      weixinTitle: `${document.title} - ${system}`,
    })
  },
})
