// Invites other companies to the platform.
import { openInvitation } from '#business/companies/invitation'
import { getLoginStaffId, initWindowReady, t } from '#runtime'

initWindowReady({
  plusReady() {
    const system = t('common.systemName')
    return openInvitation({
      url: '/company/staffInfo/ajax/getInviteQrCode',
      params: { stfid: getLoginStaffId() },
      texts: 'inviteCompany',
      joins: () => system,
      share: { weixinTitle: `${document.title} - ${system}` },
    })
  },
})
