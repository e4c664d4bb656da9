/*
 * Ties the buttons of the settings screen to their actions, hides what doesn't suit the device or
 * the user, and shows the login record and a version. The dialogs come from settingDialogs, while
 * signing out is handled here.
 */
import { signOut } from '#business/account'
import { appRuntime } from '#host'
import { alert } from '#kit'
import {
  ajax,
  byId,
  chipDeviceType,
  disableButton,
  enableButton,
  initWindowReady,
  isAdministrator,
  isWeiXin,
  networkError,
  renderLoginInfo,
  t,
} from '#runtime'
import { checkNewVersion } from '#runtime/files'
import {
  askReader,
  openLanguage,
  openLoginInfo,
  openPassword,
  openPower,
  openUnreg,
} from './settingDialogs'

const hasBuiltInReader = chipDeviceType === 'Pda'

initWindowReady({ plusReady })

function plusReady(): void {
  const taps: Record<string, () => void> = {
    btnEditPwd: openPassword,
    btnChangeLng: openLanguage,
    btnSetPower: openPower,
    btnCheckVersion: () => checkNewVersion({ byHand: true }),
    btnLoginInfo: openLoginInfo,
    btnLogout: logout,
    btnDeleteAccount: openUnreg,
  }
  for (const [id, tap] of Object.entries(taps)) byId(id).onclick = tap
  byId('btnLogout').hidden = isWeiXin()
  byId('btnDownload').hidden = !!appRuntime()
  byId('btnSetPower').hidden = !hasBuiltInReader
  byId('forAdministrators').hidden = !isAdministrator()
  renderLoginInfo()
  // One's name or picture has changed.
  window.addEventListener('reloadList', () => renderLoginInfo())
  showVersion()
}

/**
 * A built-in reader answers with JSON text that holds versionName; an A100 takes the version from
 * the app's properties. Elsewhere version stays undefined and the label is left as it is.
 */
async function showVersion(): Promise<void> {
  let version: string | undefined
  if (hasBuiltInReader) {
    version = JSON.parse(await askReader('reader.getVersion')).versionName
  } else if (chipDeviceType === 'A100') {
    version = (await appRuntime()?.properties())?.version
  }
  if (version) byId('version').textContent = ` (${t('setting.txtCurrVer')}${version})`
}

async function logout(): Promise<void> {
  disableButton('btnLogout')
  const answer = await ajax({
    url: '/ajax/logout',
    // A login that has ended already is what the user wants.
    signIn: true,
    // With 401 or 403 the login is gone on the server, so the local sign-out follows as after a
    // success. Other failures keep the user signed in and free the button for another try.
    error: ({ status, statusText }) => {
      if (status === 401 || status === 403) signOut()
      else alert(networkError(statusText))
      enableButton('btnLogout')
    },
  })
  if (answer) signOut()
}
