// What a distributor looks after: the team, the customers they bring in, and what they earn by it.
import { drawMenu, type EntryGroup } from '#blocks/menu'
import { recordRow } from '#blocks/record'
import { shareText } from '#business/distributors/shares'
import { html, icon, render } from '#kit'
import { byId, initWindowReady, requestQuietly } from '#runtime'

/**
 * Draws a menu of five tiles and then, if the server knows one, the nickname of the user's inviter
 * in a card. The tiles are built by a function, so their texts are looked up at the time of
 * drawing.
 */
const groups = (): EntryGroup[] => [
  {
    layout: 'tiles',
    entries: [
      { text: shareText('btnTeam'), icon: icon('users'), url: '/html/member/listMyTeam.html' },
      {
        text: shareText('btnCustomers'),
        icon: icon('hotel'),
        url: '/html/company/comBookCustomer/listMyComBookCustomer.html',
      },
      {
        text: shareText('btnFile'),
        icon: icon('user-plus'),
        url: '/html/company/comBookCustomer/addComBookCustomer.html',
      },
      {
        text: shareText('btnIncome'),
        icon: icon('wallet'),
        url: '/html/report/reportSalaryInfo/showBusinessStaffSalary.html',
      },
      {
        text: shareText('btnShares'),
        icon: icon('split'),
        url: '/html/fin/finDistributionShareInfo/listMyFinDistributionShareInfo.html',
      },
    ],
  },
]

initWindowReady({
  async plusReady() {
    // Drawn before the request is awaited, so the menu is there at once and stays usable however
    // long the answer takes.
    drawMenu(byId('menu'), groups())
    // The answer may be a text instead of an object with data; that case is treated like an
    // inviter without a name.
    const answer = await requestQuietly<{ nickname?: string }>(
      '/company/staffInfo/loadInviterInfo',
      {},
    )
    // Most have none; nothing here depends on it.
    const nickname = typeof answer === 'string' ? undefined : answer.data?.nickname
    // Without a nickname `superior` is left as it is, so no empty card appears.
    if (nickname) {
      render(
        html`<section class="card">${recordRow(shareText('lblSuper'), nickname)}</section>`,
        byId('superior'),
      )
    }
  },
})
