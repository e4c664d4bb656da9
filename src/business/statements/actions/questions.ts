// A customer's departments have statements of their own, and the server asks whether all of them are meant. Which of its
// answers are such questions, and what can be replied, depends on where the user comes from.
import { isCode, type SaveOptions, t } from '#runtime'

/** The list of a batch, the statement of a whole customer, and that of one department. */
export type AskingScreen = 'list' | 'customer' | 'department'

/** 1 sends it, 0 takes it back. */
export type SendState = 0 | 1

/** The `confirmFlag` that a first request carries: a customer's statement goes with all of its departments' anyway. */
export const firstFlag = (screen: AskingScreen, sendState: SendState): 0 | 1 =>
  screen === 'customer' && sendState === 1 ? 1 : 0

export function questionsOf(
  screen: AskingScreen,
  sendState: SendState,
): NonNullable<SaveOptions<unknown>['questions']> {
  const verb = sendState ? 'Send' : 'Cancel'
  const place = screen === 'list' ? 'showReportCustomer' : 'showReportCustomerDetail'
  const reply = (what: 'All' | 'One', confirmFlag: 1 | 2) => ({
    text: t(`${place}.txt${verb}${what}`),
    fields: { confirmFlag },
  })
  const [all, one, none] = [reply('All', 1), reply('One', 2), { text: t('common.btnCancel') }]
  if (screen === 'customer') return sendState ? { '-2': { confirmFlag: 1 } } : {}
  if (screen === 'department') return sendState ? { '-2': [none, all, one] } : {}
  return ({ confirmFlag = 0 }) =>
    isCode(confirmFlag, 0)
      ? { '-2': [none, all], '-1': [all, one, none] }
      : { '-2': [none, all, one] }
}
