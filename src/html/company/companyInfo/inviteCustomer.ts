// Invites the staff of a customer to join it here.
import { openInvitation } from '#business/companies/invitation'
import { getLoginStaffId, initWindowReady, UrlParam } from '#runtime'

initWindowReady({
  plusReady() {
    return openInvitation({
      url: '/company/companyInfo/ajax/getInviteCustomerParams',
      texts: 'inviteCustomer',
      joins: ({ extra }) => (extra?.cusComInfo ?? extra?.comInfo)?.comName,
      inviter: { stfid: UrlParam.param('stfid') || getLoginStaffId() },
    })
  },
})
