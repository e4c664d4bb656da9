// Takes somebody on, in two steps: their number first, since they may have an account already. That stays as it is.
import { RecordForm, secret, text, unseen } from '#blocks/recordScreen'
import { digest } from '#business/account'
import { rolesOf, type Whose } from '#business/staff'
import { alert, SECOND_TAP } from '#kit'
import { disableButton, enableButton, isMobile, load, t, UrlParam, wait } from '#runtime'
import { type MemberForm, memberFields, told } from './memberFields'

interface NewMember extends MemberForm {
  pwd: string
  /** The number of the second step; empty in the first one. */
  checkedNumber: string
  /** Who has that number already. */
  foundName: string
}

type Entered = Partial<Record<keyof NewMember, string>>

const isChecked = ({ checkedNumber }: Entered) => Boolean(checkedNumber)
const isNew = (values: Entered) => isChecked(values) && !values.staffId
const isFound = (values: Entered) => isChecked(values) && Boolean(values.staffId)

export function addMember(whose: Whose): void {
  const isOwn = whose === 'own'
  const { deptId } = UrlParam.texts()
  const staffOfDept = `/html/company/staffInfo/listStaffInfo_dept.html?deptId=${deptId}`
  const ownStaff = deptId ? staffOfDept : '/html/company/staffInfo/listStaffInfo.html'
  /** For whom name and password were entered. */
  let enteredFor: string | undefined

  const form = new RecordForm<NewMember>({
    fields: [
      unseen('checkState', { preset: 1 }),
      unseen('checkedNumber'),
      unseen('foundName'),
      text('loginName', t('addStaffInfo.lblLoginName'), {
        check: 'mobile',
        required: true,
        when: (values) => !isChecked(values),
      }),
      told(t('addStaffInfo.lblLoginName'), ({ checkedNumber }) => checkedNumber, isChecked),
      told(t('editStaffCus.lblNickname'), ({ foundName }) => foundName, isFound),
      secret('pwd', t('addStaffInfo.lblPwd'), { required: true, when: isNew }),
      text('nickname', t('editStaffCus.lblNickname'), { max: 50, required: true, when: isNew }),
      ...memberFields(whose).map((field) => ({
        ...field,
        when: (values: Entered) => isChecked(values) && (field.when?.(values) ?? true),
      })),
    ],
    save: isOwn
      ? '/company/staffInfo/ajax/saveStaffInfo'
      : '/company/staffInfo/ajax/saveCustomerStaffInfo',
    canSave: isChecked,
    more(): object {
      const { checkedNumber, staffId, nickname, pwd = '', roleNames } = form.values
      return {
        loginName: checkedNumber,
        roleNames: rolesOf(roleNames),
        ...(staffId ? { nickname: undefined, pwd: undefined } : { nickname, pwd: digest(pwd) }),
        checkedNumber: undefined,
        foundName: undefined,
        deptName: undefined,
      }
    },
    savedText: ({ message }) => message ?? '',
    list: isOwn ? ownStaff : undefined,
    // A number has one account, and an account one place in a company.
    stores: 'change',
    actions: [
      {
        text: t('addStaffInfo.btnNext'),
        id: 'btnNext',
        isMain: true,
        when: (values) => !isChecked(values),
        tap: (_, button) => checkNumber(button),
      },
      {
        text: t('addStaffInfo.btnPrev'),
        id: 'btnPrev',
        when: isChecked,
        tap() {
          enteredFor = form.values.checkedNumber
          form.set({ checkedNumber: '' })
        },
      },
    ],
  })

  const numberNow = () => (form.values.loginName ?? '').trim()

  async function checkNumber(button: HTMLElement): Promise<void> {
    const loginName = numberNow()
    if (!isMobile(loginName)) return alert(t('addStaffInfo.msgMobileError'))
    form.set({ staffId: '', foundName: '' })
    disableButton(button)
    const answer = await load('/company/staffInfo/ajax/checkLoginName', { loginName })
    // The button that saves takes the place of this one, and a second tap would add somebody whom nobody has seen.
    await wait(SECOND_TAP)
    enableButton(button)
    // Another number may have been typed meanwhile.
    if (!answer || numberNow() !== loginName) return
    const { staffId = '', nickname = '' } = answer.data ?? {}
    if (loginName !== enteredFor) form.set({ nickname: '', pwd: '' })
    form.set({ checkedNumber: loginName, staffId: String(staffId), foundName: nickname })
  }
}
