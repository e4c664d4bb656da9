import { part, RecordForm } from '#blocks/recordScreen'
import { alert } from '#kit'
import {
  type Answer,
  checkForm,
  initWindowReady,
  reloadPage,
  t,
  toJSON,
  whileLocked,
} from '#runtime'
import { startPay } from '#runtime/services'
import { Receivers } from './receivers'
import { type Trial, type TrialValues, trials } from './trials'

/** Opens a trial on the screen whose `.html` names nothing but its title. */
export const openTrial = (name: keyof typeof trials): Promise<void> =>
  initWindowReady({ plusReady: () => showTrial(trials[name]()) })

function showTrial(trial: Trial): void {
  const { url, type, fields = [], question, submitText = t('common.btnSave') } = trial
  const receivers =
    trial.receivers && new Receivers(trial.receivers.columns, trial.receivers.addText)
  const form = new RecordForm<TrialValues>({
    fields: [...fields, ...(receivers ? [part<TrialValues>(receivers)] : [])],
    save: url,
    type,
    question,
    saveText: submitText,
    savedText: resultIn,
    tellRefusal: (message) => alert(t('payTrial.msgWrong') + message),
    // Emptied: the money has moved, and a second tap would move it again.
    goOn: reloadPage,
    canSave: () => !trial.isPaidHere,
    actions: [
      {
        text: submitText,
        isMain: true,
        when: () => Boolean(trial.isPaidHere),
        async tap(_, button) {
          if (await whileLocked(button, () => pay(url, receivers))) form.startAnew()
        },
      },
    ],
  })
}

/** What the server has to say of it: in words, or as the payment service told it. */
function resultIn({ message, data }: Answer): string {
  const result = [message, data && JSON.stringify(data)].filter(Boolean).join('\n')
  return result ? t('payTrial.msgDone') + result : t('payTrial.msgAsked')
}

/** Whether it was paid, of which the user has been told. */
async function pay(url: string, receivers?: Receivers): Promise<boolean> {
  const { state, msg } = checkForm('#formData')
  if (!state) {
    await alert(msg)
    return false
  }
  const { paid } = await startPay(url, { ...toJSON('#formData'), ...receivers?.fields })
  if (paid) await alert(t('payTrial.msgPaid'))
  return Boolean(paid)
}
