// Whose prospect it is: the platform gives it to a washing company, and that to one of its salespeople.
import { pick } from '#blocks/form'
import { alert } from '#kit'
import { save, t } from '#runtime'
import type { ComBookCustomer } from './prospect'

const kinds = {
  staff: {
    call: 'saveAssignStaff',
    key: 'staffId',
    name: 'cname',
    question: 'msgAssignStaff',
  },
  company: {
    call: 'saveAssignCompany',
    key: 'comId',
    name: 'comName',
    question: 'msgAssignCompany',
  },
}

/** Whether nobody looks after it yet. */
export const lacksStaff = ({ refState }: ComBookCustomer): boolean => !Number(refState)

/** Lets the user choose, and asks once more. `show` shows how things stand then, also after a refusal. */
export async function assign(
  kind: keyof typeof kinds,
  { id, cusComName }: ComBookCustomer,
  button: HTMLElement,
  show: () => unknown,
): Promise<void> {
  const { call, key, name, question } = kinds[kind]
  const [chosen] = await pick(kind)
  const saved = await save({
    url: `/company/comBookCustomer/${call}`,
    type: 'get',
    button,
    question: t(`comBookCustomer.${question}`),
    about: `${cusComName} → ${chosen[name]}`,
    data: { id, [key]: chosen[key] },
    afterRefusal: show,
  })
  if (!saved) return
  await alert(t('common.msgSaveSuccess'))
  show()
}
