// Changes what somebody is in the company, lets them in, deletes them or takes them back.
import { deletion, RecordForm, text } from '#blocks/recordScreen'
import { isCreator, rolesGiven, type Whose } from '#business/staff'
import { admit, isWaiting, stateCall, stateChange } from '#business/staff/membership'
import { goBack, isCode, isZero, reloadPage, t, UrlParam } from '#runtime'
import { type MemberForm, memberFields, told } from './memberFields'

type Entered = Partial<Record<keyof MemberForm, string>>

const stateText = ({ state }: Entered) => t(`editStaffCus.txtState${state || 0}`)

export function editMember(whose: Whose): void {
  // A message that asks to let somebody in names itself: it has been read by being opened.
  const { staffId, comId, businessId, msgRefId, messageType } = UrlParam.texts()
  /** Nobody takes the company from its founder. Of a customer's staff, those without any role are left alone, too. */
  const isFree = (values: Entered) =>
    !isCreator(values) && (whose === 'own' || Boolean(values.roleName))
  /** Whether they have asked to join: at a customer `state` alone tells it. */
  const waits = (values: Entered) => (whose === 'own' ? isWaiting(values) : isZero(values.state))

  const form = new RecordForm<MemberForm>({
    fields: [
      text('nickname', t('editStaffCus.lblNickname'), { max: 50, required: true }),
      ...memberFields(whose),
      told(t('listStaffInfo.txtStaffStatus'), stateText, ({ state }) => !isCode(state, 1)),
    ],
    load: '/company/staffInfo/ajax/loadStaffInfo',
    params: { staffId, comId, msgRefId, messageType },
    take: ({ data }) => ({ ...data, roleNames: data.roleName }),
    save: '/company/staffInfo/ajax/updateStaffInfo',
    more(): object {
      const { roleName, roleNames } = form.values
      const roles = isCreator({ roleName }) ? ['ROLE_CREATER'] : rolesGiven(roleNames)
      return { roleNames: roles, deptName: undefined }
    },
    savedText: '',
    actions: [
      {
        text: t('editStaffCus.btnAgree'),
        when: (values) => isFree(values) && waits(values),
        async tap({ staffId }, button) {
          if (await admit(staffId, { button }, { businessId, msgRefId })) reloadPage()
        },
      },
      deletion({
        url: stateCall,
        data: ({ staffId }) => ({ ...stateChange(staffId, 3), businessId }),
        when: (values) => isFree(values) && !waits(values) && isCode(values.state, 1),
      }),
      {
        text: t('editStaffCus.btnRecover'),
        when: (values) => isFree(values) && !waits(values) && isCode(values.state, 3),
        async tap({ staffId }, button) {
          if (await admit(staffId, { button })) goBack()
        },
      },
    ],
  })
}
