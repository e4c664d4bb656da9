// The tax platform refuses with a code that says what it wants.
import { alert, showProgress } from '#kit'
import { type Answer, isCode, isOk, refusal, t } from '#runtime'
import { FaceCheck } from './faceCheck'
import { requestPlatform } from './request'
import { SmsCodeDialog } from './smsCodeDialog'

const text = (key: string) => t(`taxPlatform.${key}`)

const FACE = 70001
const PATIENCE = 70002
const demands = [FACE, PATIENCE, 70003, 70004]

interface Unmet {
  message: string
  /** Opens the dialog again in which it is met; nobody can do anything about patience. */
  meet?: { text: string; tap: () => unknown }
}

let unmet: Unmet | undefined
const forget = () => void (unmet = undefined)
// It may have been met on another screen.
window.addEventListener('reloadList', forget)

/** What the platform has asked for and not got yet: whoever asks it anything before makes it send another code. */
export const unmetDemand = (): Unmet | undefined => unmet

let askAgain: (() => unknown) | undefined

/** Users repeat by themselves what was refused. What a screen asks without them is asked again once a demand is met. */
export const whenMet = (ask: () => unknown): void => void (askAgain = ask)

const isMet = () => {
  forget()
  askAgain?.()
}

const smsCode = new SmsCodeDialog((message, answer) => dealError(answer?.state, message), isMet)
const faceCheck = new FaceCheck(askPlatform, dealError, isMet)

/** Asks the platform by way of the server. Nothing comes back from a refusal: the user has been told then. */
export async function askPlatform(url: string): Promise<Answer | undefined> {
  return answerIn(await showProgress(requestPlatform(url)))
}

/** The same for what nobody waits for. */
export async function askPlatformQuietly(url: string): Promise<Answer | undefined> {
  return answerIn(await requestPlatform(url))
}

async function answerIn(answer: Answer | string): Promise<Answer | undefined> {
  if (typeof answer === 'string') await alert(answer)
  else if (isOk(answer)) return answer
  else await dealError(answer.state, refusal(answer))
  return undefined
}

/** Tells which demand a refusal is, if it is one. */
export function noteDemand(code: unknown, message: string): number | undefined {
  const demand = demands.find((each) => isCode(code, each))
  if (demand === PATIENCE) {
    const patience = { message: text('msgTooOften') }
    unmet = patience
    setTimeout(() => unmet === patience && forget(), 60_000)
  } else if (demand === FACE) {
    unmet = { message, meet: { text: text('dlgFaceCheck'), tap: () => faceCheck.getAuthQrCode() } }
  } else if (demand) {
    unmet = { message, meet: { text: text('dlgSmsCode'), tap: () => smsCode.open() } }
  }
  return demand
}

/** Meets a demand; any other code is a plain refusal. */
export async function dealError(code: unknown, message: string): Promise<void> {
  if (!(await meetDemand({ state: code }, message))) await alert(message)
}

/** The same for what is saved, where other refusals are told in the usual way. */
export async function meetDemand({ state }: { state: unknown }, message: string) {
  const demand = noteDemand(state, message)
  if (demand === FACE) await faceCheck.getAuthQrCode()
  else if (demand === PATIENCE) await alert(text('msgTooOften'))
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
