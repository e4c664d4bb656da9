import { part, RecordForm } from '#blocks/recordScreen'
import { alert } from '#kit'
import {
  type Answer,
  checkForm,
  disableButton,
  enableButton,
  initWindowReady,
  isButtonEnabled,
  reloadPage,
  t,
  toJSON,
} from '#runtime'
import { startPay } from '#runtime/services'
import { Receivers } from './receivers'
import { type Trial, type TrialValues, trials } from './trials'

/** Opens a trial on the screen whose `.html` names nothing but its title. */
export const openTrial = (name: keyof typeof trials): Promise<void> =>
  initWindowReady({ forAdministrators: true, plusReady: () => showTrial(trials[name]()) })

function showTrial(trial: Trial): void {
  const { url, type, fields = [], question, submitText = t('common.btnSave') } = trial
  const receivers =
    trial.receivers && new Receivers(trial.receivers.columns, trial.receivers.addText)
  new RecordForm<TrialValues>({
    fields: [...fields, ...(receivers ? [part<TrialValues>(receivers)] : [])],
    save: url,
    type,
    question,
    saveText: submitText,
    // Nowhere can be seen what a trial has done. One without an answer goes out again as the same request.
    seenIn: undefined,
    savedText: (answer) => t('payTrial.msgDone') + resultIn(answer),
    tellRefusal: (message) => alert(t('payTrial.msgWrong') + message),
    // Emptied: the money has moved, and a second tap would move it again.
    goOn: reloadPage,
    canSave: () => !trial.isPaidHere,
    actions: [
      {
        text: submitText,
        isMain: true,
        when: () => Boolean(trial.isPaidHere),
        tap: (_, button) => pay(url, button, receivers),
      },
    ],
  })
}

/** What the server has to say of it: in words, or as the payment service told it. */
const resultIn = ({ message, data }: Answer): string =>
  [message, data && JSON.stringify(data)].filter(Boolean).join('\n')

async function pay(url: string, button: HTMLElement, receivers?: Receivers): Promise<void> {
  if (!isButtonEnabled(button)) return
  const { state, msg } = checkForm('#formData')
  if (!state) return void alert(msg)
  disableButton(button)
  const answer = await startPay(url, { ...toJSON('#formData'), ...receivers?.fields })
  enableButton(button)
  if (!answer) return
  await alert(t('payTrial.msgPaid'))
  reloadPage()
}
