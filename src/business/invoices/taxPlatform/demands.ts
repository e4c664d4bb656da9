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

let unmet: string | undefined
const forget = () => void (unmet = undefined)

/** What the platform has asked for and not got yet: whoever asks it anything before makes it send another code. */
export const unmetDemand = (): string | undefined => unmet

/** Tells which demand a refusal is, if it is one. */
export function noteDemand(code: unknown, message: string): number | undefined {
  const demand = [70001, 70002, 70003, 70004].find((each) => isCode(code, each))
  if (!demand) return undefined
  const tooOften = text('msgTooOften')
  unmet = demand === 70002 ? tooOften : message
  if (demand === 70002) setTimeout(() => unmet === tooOften && forget(), 60_000)
  return demand
}

const smsCode = new SmsCodeDialog((message, answer) => dealError(answer?.state, message), forget)
const faceCheck = new FaceCheck(askPlatform, dealError, forget)

/** Meets a demand; any other code is a plain refusal. */
export async function dealError(code: unknown, message: string): Promise<void> {
  if (!(await meetDemand({ state: code }, message))) await alert(message)
}

/** The same for what is saved, where other refusals are told in the usual way. */
export async function meetDemand({ state }: { state: unknown }, message: string) {
  const demand = noteDemand(state, message)
  if (demand === 70001) await faceCheck.getAuthQrCode()
  else if (demand === 70002) await alert(text('msgTooOften'))
  else if (demand) smsCode.ask(message)
  return !!demand
}

/** Has the server copy the buyers that the platform knows; true when it has. */
export async function syncGovCustomer(): Promise<boolean> {
  const answer = await askPlatform('/invoice/fpGovCustomer/ajax/syncGovCustomer')
  if (answer) await alert(text('msgSynced'))
  return !!answer
}

/** The same for the goods. */
export const syncGovProduct = async (): Promise<boolean> =>
  !!(await askPlatform('/invoice/fpGovProduct/ajax/syncGovProduct'))
