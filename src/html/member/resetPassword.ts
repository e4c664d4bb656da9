/*
 * Hands the page's form to changePassword on submit, with this page's own wording for each fault,
 * and fills in the user name from the login record, or leaves it empty.
 */
import { changePassword } from '#business/account'
import { byId, getLoginInfo, initWindowReady, t } from '#runtime'

initWindowReady({ plusReady })

function plusReady(): void {
  const form = byId<HTMLFormElement>('formData')
  // For password managers, which keep a password with its user.
  const userName = byId<HTMLInputElement>('userName')
  userName.value = getLoginInfo().loginName ?? ''
  form.onsubmit = () => {
    changePassword(form, {
      noOld: t('resetPwd.msgOldPwdNull'),
      noNew: t('resetPwd.msgNewPwdNull'),
      differ: t('resetPwd.msgNewPwd1Null'),
    })
  }
}
