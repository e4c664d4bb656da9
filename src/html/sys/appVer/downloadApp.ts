// Hands out the app for Android phones, to everybody.
import { alert, showProgress } from '#kit'
import {
  ajax,
  byId,
  chipDeviceType,
  initWindowReady,
  isHttp,
  isOk,
  isWeiXin,
  makeAjaxUrl,
  refusal,
  t,
} from '#runtime'
import { siteUrl, updateUrl } from '#settings'
import './downloadApp.css'

initWindowReady({
  plusReady() {
    byId<HTMLImageElement>('imgCode').src = `${siteUrl}/static/images/qrcode.jpg`
    // WeChat downloads nothing; from its menu the page opens in the phone's browser.
    byId('openElsewhere').hidden = !isWeiXin()
    if (isWeiXin()) return
    const button = byId('btnDownload')
    button.hidden = false
    button.onclick = download
    // A page that is led elsewhere while it loads never ends loading.
    if (document.readyState === 'complete') download()
    else window.addEventListener('load', download, { once: true })
  },
})

async function download() {
  const request = ajax<{ fileUrl?: string } | undefined>({
    url: `${updateUrl}/sys/appVersion/ajax/checkVersion`,
    // Any release is newer than this one.
    data: { ver: -1, appType: chipDeviceType === 'Pda' ? 3 : 0 },
    headers: { 'Content-Type': 'application/json' },
    timeout: 10_000,
    // Most who come here have no login that could end.
    signIn: true,
  })
  const answer = await showProgress(request, t('common.txtLoading'))
  if (!answer) return
  if (!isOk(answer)) return alert(refusal(answer))
  const fileUrl = makeAjaxUrl(answer.data?.fileUrl ?? '')
  if (isHttp(fileUrl)) location.assign(fileUrl)
}
