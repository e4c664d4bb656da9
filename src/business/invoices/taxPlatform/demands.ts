// The tax platform refuses with a code that says what it wants.
import { alert, showProgress } from '#kit'
import { type Answer, ajax, isCode, isOk, networkError, refusal, t } from '#runtime'
import { FaceCheck } from './faceCheck'
import { SmsCodeDialog } from './smsCodeDialog'

const text = (key: string) => t(`taxPlatform.${key}`)

/** Asks the platform by way of the server. Nothing comes back from a refusal: the user has been told then. */
export async function askPlatform(url: string, data: object = {}): Promise<Answer | undefined> {
  const failure = text('msgFailed') + networkError()
  const answer = await showProgress(ajax({ url, data, failure }))
  if (!answer || isOk(answer)) return answer
  await dealError(answer.state, refusal(answer))
  return undefined
}

const smsCode = new SmsCodeDialog((message, answer) => dealError(answer?.state, message))
const faceCheck = new FaceCheck(askPlatform, dealError)

/** Meets a demand; any other code is a plain refusal. */
export async function dealError(code: unknown, message: string): Promise<void> {
  const is = (demand: number) => isCode(code, demand)
  if (is(70001)) await faceCheck.getAuthQrCode()
  else if (is(70002)) await alert(text('msgTooOften'))
  else if (is(70003) || is(70004)) smsCode.ask(message)
  else await alert(message)
}

/** For what is saved: `tellRefusal: tellDemand`. */
export const tellDemand = (
  message: string,
  _mayOtherHold: boolean,
  answer?: Answer,
): Promise<void> => dealError(answer?.state, message)

/** Has the server copy the buyers that the platform knows; true when it has. */
export async function syncGovCustomer(): Promise<boolean> {
  const answer = await askPlatform('/invoice/fpGovCustomer/ajax/syncGovCustomer')
  if (answer) await alert(text('msgSynced'))
  return !!answer
}

/** The same for the goods. */
export const syncGovProduct = async (): Promise<boolean> =>
  !!(await askPlatform('/invoice/fpGovProduct/ajax/syncGovProduct'))
