// An older way to link the account with WeChat, which the home menus offer now.
import { bindWechat } from '#business/home'
import { html, render, stateBox } from '#kit'
import { getLoginInfo, homeScreen, initWindowReady, t } from '#runtime'

initWindowReady({
  plusReady() {
    const { openId, unionid } = getLoginInfo()
    render(
      openId || unionid
        ? stateBox('empty', t('bindWeixin.txtBound'))
        : html`<div class="state-box">
            <p>${t('bindWeixin.lblTip')}</p>
            <button type="button" class="btn btn-primary" @click=${() => bindWechat('bindWeixin', homeScreen())}>
              ${t('bindWeixin.btnBind')}
            </button>
          </div>`,
      document.querySelector('main')!,
    )
  },
})
