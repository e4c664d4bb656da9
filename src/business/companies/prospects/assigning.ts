// Whose prospect it is: the platform gives it to a washing company, and that to one of its salespeople.
import { pick, withoutNumber } from '#blocks/form'
import { alert } from '#kit'
import { isOwnCompany, load, save, t } from '#runtime'
import type { ComBookCustomer } from './prospect'

/** `name` is that of whoever is chosen, `holder` that of who has the prospect, if anybody. */
const kinds = {
  staff: {
    call: 'saveAssignStaff',
    key: 'staffId',
    name: 'cname',
    question: 'msgAssignStaff',
    holder: ({ refState, refStaffName }: ComBookCustomer) =>
      Number(refState) ? (refStaffName ?? '') : undefined,
  },
  company: {
    call: 'saveAssignCompany',
    key: 'comId',
    name: 'comName',
    question: 'msgAssignCompany',
    holder: ({ comId, comName }: ComBookCustomer) => (Number(comId) ? (comName ?? '') : undefined),
  },
}

/** Whether the user's company still has to say who looks after it. Who works for no company has the number 0. */
export const lacksStaff = ({ comId, refState }: ComBookCustomer): boolean =>
  !Number(refState) && Number(comId) > 0 && isOwnCompany(comId)

/** Lets the user choose, and asks once more. `show` shows how things stand then, also after a refusal. */
export async function assign(
  kind: keyof typeof kinds,
  { id }: ComBookCustomer,
  button: HTMLElement,
  show: () => unknown,
): Promise<void> {
  const { call, key, name, question, holder } = kinds[kind]
  const [chosen] = await pick(kind)
  const chosenName = withoutNumber(chosen[name])

  /** Somebody else may have chosen meanwhile. The same choice is perhaps this one, whose answer got lost. */
  async function isFree(): Promise<boolean> {
    const now = await load<ComBookCustomer>('/company/comBookCustomer/loadComBookCustomer', { id })
    if (!now) return false
    const held = holder(now.data)
    if (held === undefined || held === chosenName) return true
    await alert(t('comBookCustomer.msgAssigned', { name: held }))
    show()
    return false
  }

  const saved = await save({
    url: `/company/comBookCustomer/${call}`,
    type: 'get',
    button,
    question: t(`comBookCustomer.${question}`),
    data: { id, [key]: chosen[key] },
    isAsSeen: isFree,
    afterRefusal: show,
  })
  if (!saved) return
  await alert(t('common.msgSaveSuccess'))
  show()
}
