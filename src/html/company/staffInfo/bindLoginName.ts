// Gives a user who is known by WeChat only a mobile number and a password to sign in with.

import { tellFault } from '#blocks/form'
import { digest, initSmsCode, signOut } from '#business/account'
import {
  byId,
  goBack,
  homeScreen,
  initWindowReady,
  isMobile,
  isOk,
  loadInPlace,
  renewLoginInfo,
  save,
  t,
  toJSON,
  UrlParam,
} from '#runtime'

/**
 * The names have to match those of the form's inputs, as `toJSON` reads them from there.
 */
type Fields = Record<'nickname' | 'loginName' | 'smsCode' | 'pwd', string>

const form = byId<HTMLFormElement>('formData')

initWindowReady({ plusReady })

function plusReady(): void {
  // A code can be asked for before the rest is filled in, so only the mobile number is checked
  // here.
  initSmsCode({
    button: byId<HTMLButtonElement>('btnSms'),
    again: t('bindLoginName.btnReSendSms'),
    // Gives the number to send the code to, or undefined after showing what is wrong with it.
    mobile: () => {
      const { loginName } = toJSON<Fields>(form)
      const isWrong = tellFault({
        loginName: !isMobile(loginName) && t('bindLoginName.msgMobileErr'),
      })
      return isWrong ? undefined : loginName
    },
  })
  form.onsubmit = bind
}

/**
 * `save` calls this for its data. It checks all four fields in one go, so that every fault shows
 * at once, and gives undefined if there is one.
 */
function entered(): Fields | undefined {
  const fields = toJSON<Fields>(form)
  // False stands for no fault. Spaces alone count as nothing entered.
  const missing = (name: keyof Fields, label: string) =>
    !fields[name].trim() && t(label) + t('common.txtNotNull')
  const isIncomplete = tellFault({
    nickname: missing('nickname', 'bindLoginName.phName'),
    loginName: !isMobile(fields.loginName) && t('bindLoginName.msgMobileErr'),
    smsCode: missing('smsCode', 'bindLoginName.txtSmsCode'),
    pwd: missing('pwd', 'bindLoginName.txtPwd'),
  })
  // The password is replaced by its digest, so the one typed is not sent. The other fields go as
  // they were entered.
  return isIncomplete ? undefined : { ...fields, pwd: digest(fields.pwd) }
}

async function bind(): Promise<void> {
  const answer = await save({
    url: '/company/staffInfo/ajax/saveLoginName',
    button: '#btnSave',
    data: entered,
    questions: {},
    keepLocked: true,
    // The login is renewed when the answer is good and brings `staffInfo`; an answer without it is
    // dealt with below.
    success: (answer) => isOk(answer) && answer.staffInfo && renewLoginInfo(answer),
  })
  // Nothing was saved, so the user stays on the form.
  if (!answer) return
  // An earlier try has saved it, and its answer with the new login got lost.
  if (!answer.staffInfo) return signOut()
  // Coming from the home screen, one goes back to it; otherwise it is loaded in place of this
  // page.
  if (UrlParam.hasParam('fromHome')) goBack()
  else loadInPlace(homeScreen(), true)
}
