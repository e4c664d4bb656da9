// Invites people to a company: to one's own or, on a link that was shared, to that of whoever shared it.
import { openInvitation } from '#business/companies/invitation'
import { getLoginInfo, initWindowReady } from '#runtime'

initWindowReady({
  plusReady() {
    const { staffId: stfid, comId: comid } = getLoginInfo()
    const inviter = { stfid, comid }
    return openInvitation({
      url: '/company/staffInfo/ajax/getInviteQrCode',
      params: inviter,
      texts: 'invite',
      joins: ({ extra }) => extra?.comInfo?.comName,
      inviter,
    })
  },
})
