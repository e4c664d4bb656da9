// Newer releases of the installed app: asked for, downloaded, and handed to the device to install.
import { type AppRuntime, appRuntime } from '#host'
import { alert, confirm } from '#kit'
import { ajax, chipDeviceType, isOk, networkError, t } from '#runtime'
import { updateUrl } from '#settings'
import { downloadIntoApp } from './appDownload'

interface UpdateOptions {
  /** The user asked for the check, and hears that this device can't be updated. */
  byHand?: boolean
  /** A newer release isn't offered but announced, once a session, whatever the device. */
  required?: boolean
}

interface Release {
  description?: string
  fileUrl: string
}

const appTypes: Record<string, string> = { A100: '0', Pda: '3' }

let running: Promise<void> | undefined

/** Offers the newest release when the installed app is older. Does nothing in a browser, or while a check runs. */
export function checkNewVersion(options: UpdateOptions = {}): Promise<void> {
  running ??= check(options).finally(() => {
    running = undefined
  })
  return running
}

async function check({ byHand, required }: UpdateOptions): Promise<void> {
  const appType = required ? '0' : appTypes[chipDeviceType]
  if (!appType) {
    if (byHand) await alert(t('ucenter.msgNoUpdate', '设备不支持此操作'))
    return
  }
  const app = appRuntime()
  if (!app) return
  if (required) {
    if (sessionStorage.getItem('pauseCheckVersion') === '1') return
    sessionStorage.setItem('pauseCheckVersion', '1')
  }
  const { versionCode } = await app.properties()
  const url = `${updateUrl}/sys/appVersion/ajax/checkVersion`
  const answer = await ajax<Release | undefined>({
    url,
    data: { appType, ver: versionCode },
    timeout: 10000,
    // The login screen asks, too, and has no login that could end.
    signIn: true,
    error: (request, status) => {
      const reason = `${request.status} - ${status}:${url}`
      if (required) console.warn(reason)
      else app.notices.toast(networkError(reason))
    },
  })
  if (!isOk(answer) || !answer!.data) return
  const release = answer!.data
  const news = release.description ?? ''
  if (required)
    await alert(`${t('ucenter.msgMustUpdate', '发现新的版本，即将进行升级！')}\n${news}`)
  else if (
    !(await confirm(t('ucenter.msgHasNewVer') + news, { title: t('ucenter.msgUpdateTitle') }))
  )
    return
  // Who chose the update may go on working meanwhile; what must be updated isn't worked with.
  await install(app, release, required ? 'none' : 'close')
}

async function install(
  app: AppRuntime,
  release: Release,
  backKey: 'close' | 'none',
): Promise<void> {
  const url = trusted(release.fileUrl)
  if (!url) return app.notices.toast(t('ucenter.msgBadPackage'))
  const fileName = await downloadIntoApp(app, {
    url,
    texts: {
      waiting: t('ucenter.msgDownloading'),
      connected: t('ucenter.msgDownloadConnected'),
      receiving: t('ucenter.msgDownloadProgress'),
      done: t('ucenter.msgDownloadSuccess'),
      failed: t('ucenter.msgDownloadErr'),
    },
    digits: 2,
    backKey,
  })
  if (fileName) app.packages.install(fileName)
}

/** Nobody on the way can change what comes from there: over https, or from this very machine. */
const isSafe = ({ protocol, hostname }: URL): boolean =>
  protocol === 'https:' || /^(.+\.)?localhost$|^127\./.test(hostname)

/** The address of a package, on whatever host the update service has put it. */
function trusted(address: string): string | undefined {
  try {
    const service = new URL(updateUrl)
    const file = new URL(address, service)
    return isSafe(service) && isSafe(file) ? file.href : undefined
  } catch {
    return undefined // no address at all
  }
}
