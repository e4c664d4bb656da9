// The administrator's menu. The server tells who is one: the login on this device may be older than the right.
import { drawMenu } from '#blocks/menu'
import { platformGroups } from '#business/platform/menu'
import { alert, html, nothing, render, stateBox } from '#kit'
import {
  initWindowReady,
  isWeb,
  platformRights,
  requestQuietly,
  t,
  updateLoginInfo,
} from '#runtime'

initWindowReady({ plusReady })

function plusReady() {
  const main = document.querySelector('main')!
  const state = document.createElement('div')
  const menu = document.createElement('div')
  main.append(state, menu)
  drawMenu(menu, platformGroups({}))
  const load = async () => {
    render(stateBox('loading'), state)
    const answer = await requestQuietly('/company/companyInfo/ajax/loadCompanyInfo', {})
    if (typeof answer === 'string') return void render(stateBox('failed', answer, load), state)
    render(nothing, state)
    // The screens ask the login for them.
    updateLoginInfo(platformRights(answer))
    const { superStaff, superStaffMax } = answer
    if (!superStaff) return alert(t('sysManage.msgNoRight'))
    if (isWeb()) drawMenu(menu, platformGroups({ superStaff, superStaffMax }))
    else {
      const why = html`<section class="card"><div class="row">${t('sysManage.txtNotHere')}</div></section>`
      render(why, state)
    }
  }
  load()
}
