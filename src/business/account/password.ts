import { md5 } from 'js-md5'
import { tellFault } from '#blocks/form'
import { alert } from '#kit'
import { homeScreen, loadInPlace, type SeenIn, save, t, toJSON } from '#runtime'

/** The form in which a password travels and is compared; as typed, it never leaves the device. */
export const digest = (password: string): string => md5(password)

/**
 * For a save that sets a password: when no answer comes, only signing in tells whether it is valid. A refusal of the
 * next try doesn't, since by then the old password or the code from the text message may have been used up.
 */
export const seenBySigningIn = (): SeenIn => ({
  address: '/html/member/login.html',
  text: t('login.msgMayBeChanged'),
  look: t('login.btnTry'),
})

const LEAVE_AFTER = 2000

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
    seenIn: seenBySigningIn(),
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
  if (!answer) return
  alert(answer.message ?? '')
  setTimeout(() => loadInPlace(homeScreen(), true), LEAVE_AFTER)
}
