// The simulated handheld: a phone with the client's app in it, and a tray for what lies around it.
import '../../src/kit/look.css'
import './handheld.css'
import { html, render } from 'lit-html'
import { addressIn, signIn as signInAs } from '../client'
import { devicesFor, layOutDevices } from '../devices'
import { drawSms } from '../sms'
import { say } from '../texts'
import { payment, share, sharedPanel, signIn } from './accounts'
import { installed, restartApp, startApp } from './app'
import { bridgeFor } from './bridge'
import { barcodes, pictures } from './camera'
import { downloads, files, filesPanel, packages } from './files'
import { maps, position, positionPanel } from './maps'
import { notices, noticesFor } from './notices'
import { backInLayers, home, screen } from './screen'
import { addPhonePanel, tray } from './tray'
import { closeWindows, frontWindow, windowOf, windowsFor } from './windows'

export interface Handheld {
  /** Gives a page of the app its services, before any script of the page runs. */
  enter(page: Window): void
}

declare global {
  interface Window {
    handheld?: Handheld
  }
}

window.handheld = {
  enter(page) {
    const shownIn = windowOf(page)
    if (!shownIn) return
    shownIn.backHandlers = []
    shownIn.returnHandlers = []
    // A page of another site that takes its place asks nothing on the way back.
    page.addEventListener('pagehide', () => {
      shownIn.backHandlers = []
      shownIn.returnHandlers = []
    })
    page.appRuntime = {
      properties: async () => installed,
      windows: windowsFor(shownIn),
      notices: noticesFor(page),
      downloads,
      files,
      packages,
      share,
      signIn,
      payment,
      pictures,
      position,
      barcodes,
      maps,
      ...devicesFor(page),
    }
    page.nativeBridge = bridgeFor()
  },
}

function clearApp(): void {
  localStorage.clear()
  sessionStorage.clear()
  restartApp()
}

const toggleTray = () => document.body.classList.toggle('tray-open')

render(
  html`<button class="app-icon" @click=${() => startApp()}>
    <i></i>${say('Linen washing', '布草洗涤')}
  </button>`,
  home,
)
render(
  html`<div class="phone">
      <div class="status">${say('Simulated handheld', '模拟手持机')}</div>
      ${screen}
      <nav class="keys">
        <button class="key-back" aria-label=${say('Back key', '返回键')} @click=${() => backInLayers() || frontWindow()?.back()}></button>
        <button class="key-home" aria-label=${say('Close the app', '关闭应用')} @click=${closeWindows}></button>
        <button class="key-tray" aria-label=${say('Tray', '托盘')} @click=${toggleTray}></button>
      </nav>
    </div>
    ${tray}`,
  document.body,
)
render(
  html`<a class="btn btn-small" href=${addressIn('browser', '/')}>${say('All sample users', '全部示例用户')}</a>
    <button class="btn btn-small" @click=${clearApp}>${say("Clear the app's data", '清除应用数据')}</button>`,
  tray.querySelector('nav')!,
)
layOutDevices()
addPhonePanel({ title: say('Text messages', '短信'), draw: drawSms })
addPhonePanel(filesPanel)
addPhonePanel(sharedPanel)
addPhonePanel(positionPanel)

async function start(): Promise<void> {
  const wanted = new URLSearchParams(location.search)
  // An app that is older than the newest release is offered the update.
  installed.versionCode = Number(wanted.get('ver')) || installed.versionCode
  const user = wanted.get('handheld')
  if (user) {
    await signInAs(user).catch((error) => notices.toast(error.message))
    // Loading the page again must not sign in again.
    history.replaceState(null, '', location.pathname)
  }
  startApp(wanted.get('open') ?? undefined)
}

start()
