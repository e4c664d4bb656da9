import { md5 } from 'js-md5'
import { tellFault } from '#blocks/form'
import { save, toJSON } from '#runtime'
import { goHomeAfter } from './leaving'

/** The form in which a password travels and is compared; as typed, it never leaves the device. */
export const digest = (password: string): string => md5(password)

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
