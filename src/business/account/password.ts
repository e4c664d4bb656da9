import { md5 } from 'js-md5'
import { tellFault } from '#blocks/form'
import { alert } from '#kit'
import { type Answer, ajax, getLoginInfo, isOk, save, t, toJSON, updateLoginInfo } from '#runtime'
import { goHomeAfter } from './leaving'

/** The form in which a password travels and is compared; as typed, it never leaves the device. */
export const digest = (password: string): string => md5(password)

/**
 * For saves that set a password, after a refusal. An earlier try can have got through without our hearing of it; the old
 * password, or the code from the text message, is used up then. Whether the new one is valid only signing in tells.
 */
export async function signInWith(loginName = '', password = ''): Promise<Answer | undefined> {
  if (!loginName || !password) return undefined
  const answer = await ajax({
    url: '/ajax/checkLogin',
    data: { loginName, pwd: digest(password) },
    signIn: true,
    error: () => {},
  })
  return isOk(answer) ? answer : undefined
}

/**
 * For the same saves: after a try without an answer the user may have typed another password. The server then says that
 * the old one or the code is wrong, and nobody would know which password holds.
 */
export const tellRefusal = (message: string, mayOtherHold: boolean): Promise<void> =>
  alert(mayOtherHold ? [message, t('resetPwd.msgOtherHolds')] : message)

/**
 * Changes the signed-in user's password by a form with the fields `oldPwd`, `newPwd` and `newPwd1`,
 * and goes home. `faults` say that the old or the new one is missing, or that the new ones differ.
 */
export async function changePassword(
  form: HTMLFormElement,
  faults: { noOld: string; noNew: string; differ: string },
): Promise<void> {
  const answer = await save({
    url: '/company/staffInfo/ajax/updateStaffPwd',
    type: 'get',
    button: form.querySelector('button')!,
    questions: {},
    tellRefusal,
    repeats: {
      find: async () => {
        const { newPwd } = toJSON<Record<string, string>>(form)
        const answer = await signInWith(getLoginInfo().loginName, newPwd)
        // The login that was there may have ended with this one.
        if (answer?.token) updateLoginInfo({ token: answer.token })
        return answer
      },
    },
    keepLocked: true,
    data: () => {
      const { oldPwd = '', newPwd = '', newPwd1 = '' } = toJSON<Record<string, string>>(form)
      const isWrong = tellFault({
        oldPwd: !oldPwd && faults.noOld,
        newPwd: !newPwd && faults.noNew,
        newPwd1: newPwd !== newPwd1 && faults.differ,
      })
      if (isWrong) return undefined
      return {
        originalPwd: digest(oldPwd),
        newPwd: digest(newPwd),
        confirmPwd: digest(newPwd1),
      }
    },
  })
  if (answer) goHomeAfter(answer)
}
