// Whom the signed-in distributor has brought in as further distributors.
import { byContent, ListScreen } from '#blocks/list'
import type { TeamMember } from '#business/distributors'
import { html, icon, nothing } from '#kit'
import { byId, initWindowReady, pictureUrl, turnTo } from '#runtime'

// Lists the team members twenty to a page, with portrait, nickname and date, and leads on to the
// list of customers by a button.
initWindowReady({
  plusReady() {
    new ListScreen<TeamMember>({
      url: '/company/staffInfo/ajax/listMyTeam',
      key: byContent,
      pageSize: 20,
      // The icon is drawn in every row, the picture only where headimgurl is filled, so a member
      // without one still has a portrait.
      row: ({ headimgurl, nickname, createTime }) =>
        html`<span class="portrait">
            ${icon('user-round', 28)}${headimgurl ? html`<img src=${pictureUrl(headimgurl)} alt="" />` : nothing}
          </span>
          <div class="grow">
            <h2>${nickname}</h2>
            <p>${createTime}</p>
          </div>`,
    })
    byId('btnCustomers').onclick = () => turnTo('/html/company/companyInfo/listStaffCustomer.html')
  },
})
