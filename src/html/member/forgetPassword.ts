/*
 * Sets a new password with the help of a code sent by SMS. The code button needs only the mobile
 * number; submitting runs `entered` over the whole form, and save sends what it returns. After
 * success the user is led to the sign-in.
 */
import { tellFault } from '#blocks/form'
import { digest, initSmsCode } from '#business/account'
import { alert } from '#kit'
import { byId, initWindowReady, leaveTo, save, t, toJSON } from '#runtime'

interface Fields {
  mobile: string
  smsCode: string
  newPwd: string
  newPwd1: string
}

const form = byId<HTMLFormElement>('formData')

initWindowReady({ plusReady })

function plusReady(): void {
  initSmsCode({
    button: byId<HTMLButtonElement>('btnSmsCode'),
    again: t('forgetPwd.btnReSendSms'),
    refusedToo: true,
    // An empty number is reported at its field and gives undefined instead of a number.
    mobile: () => {
      const { mobile } = toJSON<Fields>(form)
      return tellFault({ mobile: !mobile && t('forgetPwd.msgMobileNull') }) ? undefined : mobile
    },
  })
  form.onsubmit = forgetPwd
}

function entered(): Record<string, string> | undefined {
  const { mobile, smsCode, newPwd, newPwd1 } = toJSON<Fields>(form)
  // A text marks a fault, false marks none. The repeat is compared only once filled, so leaving it
  // empty brings its own message.
  const isIncomplete = tellFault({
    mobile: !mobile && t('forgetPwd.msgMobileNull'),
    smsCode: !smsCode && t('forgetPwd.msgSmsCodeNull'),
    newPwd: !newPwd && t('forgetPwd.msgNewPwdNull'),
    newPwd1: newPwd1
      ? newPwd1 !== newPwd && t('forgetPwd.msgNewPwdErr')
      : t('forgetPwd.msgNewPwd1Null'),
  })
  // Only the digest of the new password is sent, without the repeat.
  return isIncomplete ? undefined : { mobile, smsCode, password: digest(newPwd) }
}

async function forgetPwd(): Promise<void> {
  const answer = await save({
    url: '/ajax/updateStaffnewPwd',
    button: '#btnResetPwd',
    data: entered,
    questions: {},
    signIn: true,
    keepLocked: true,
  })
  if (!answer) return
  await alert(answer.message || t('common.msgSaveSuccess'))
  // The sign-in behind knows of the page on which a login has ended, and leads back there.
  leaveTo('/html/member/login.html')
}
