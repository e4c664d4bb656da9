// Invites the staff of a customer to join it here.
import { openInvitation } from '#business/companies/invitation'
import { getLoginStaffId, initWindowReady, UrlParam } from '#runtime'
import { inviteLink } from '#runtime/services'
import { siteUrl } from '#settings'

initWindowReady({
  plusReady() {
    const { cusId, comId, stfid } = UrlParam.texts()
    return openInvitation({
      url: '/company/companyInfo/ajax/getInviteCustomerParams',
      texts: 'inviteCustomer',
      joins: ({ extra }) => (extra?.cusComInfo ?? extra?.comInfo)?.comName,
      share: {
        url: inviteLink(`${siteUrl}/html/company/companyInfo/inviteCustomer.html`, {
          stfid: stfid || getLoginStaffId(),
          cusId,
          comId,
        }),
      },
    })
  },
})
