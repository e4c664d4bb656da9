// One's own name, sex and picture, as everybody sees them.
import { put } from '#blocks/form'
import {
  askBeforeLoss,
  byId,
  fillFormData,
  fillNodeData,
  getLoginInfo,
  goBack,
  initWindowReady,
  isWeiXin,
  loadInPlace,
  save,
  toJSON,
  updateLoginInfo,
  wechatProfileUrl,
} from '#runtime'
import { initUploader } from '#runtime/services'
import { appId, serverUrl } from '#settings'

/**
 * Looked up when the module loads, so the form has to be in the page by then.
 */
const form = byId<HTMLFormElement>('formData')

initWindowReady({ plusReady })

function plusReady(): void {
  // This field holds the picture's address and is what gets saved; the picture on the screen is
  // filled from it.
  const address = byId<HTMLInputElement>('headimgurl')
  const showPicture = () => fillNodeData({ headimgurl: address.value }, form)
  address.onchange = showPicture
  const known = getLoginInfo()
  // Servers leave out what is 0.
  fillFormData({ ...known, sex: known.sex ?? 0 }, form)
  // Has to follow the filling of the form, as it reads the address from there.
  showPicture()
  askBeforeLoss(form)
  initUploader({ picker: 'btnEditHead', callback: (url) => put('headimgurl', url) })
  // Inside WeChat a tap on the picture starts taking over the WeChat profile; elsewhere the
  // picture is marked for a preview instead.
  if (isWeiXin()) byId('head').onclick = takeFromWeixin
  else byId('head').querySelector('img')!.setAttribute('data-preview-src', '')
  form.onsubmit = saveSelf
}

/** The server takes over the name and the picture that the user has in WeChat. */
function takeFromWeixin(): void {
  // WeChat returns to the server, not to this page. The app id of the login goes before the one in
  // the settings.
  const back = `${serverUrl}/company/staffInfo/getWeixinInfo`
  loadInPlace(wechatProfileUrl(getLoginInfo().appId || appId, back))
}

async function saveSelf(): Promise<void> {
  const saved = await save({
    url: '/company/staffInfo/ajax/updateSelfInfo',
    button: 'btnSave',
    form,
    keepLocked: true,
  })
  // After a failure the page stays, with the entries in it.
  if (!saved) return
  const { nickname, loginName, sex, headimgurl } = toJSON<Record<string, string>>(form)
  // The stored login is brought up to date from the form before going back, since this page reads
  // its own values from there when it opens again.
  updateLoginInfo({ nickname, loginName, sex, headimgurl })
  goBack()
}
