import { changePassword } from '#blocks'
import { getLoginInfo, initWindowReady, t } from '#runtime'

initWindowReady({ plusReady })

function plusReady(): void {
  const form = document.getElementById('formData') as HTMLFormElement
  // For password managers, which keep a password with its user.
  const userName = document.getElementById('userName') as HTMLInputElement
  userName.value = getLoginInfo().loginName ?? ''
  form.onsubmit = () => {
    changePassword(form, {
      noOld: t('resetPwd.msgOldPwdNull'),
      noNew: t('resetPwd.msgNewPwdNull'),
      differ: t('resetPwd.msgNewPwd1Null'),
    })
  }
}
