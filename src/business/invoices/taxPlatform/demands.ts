// The tax platform refuses with a code that says what it wants.
import { alert, html, nothing, showProgress, type TemplateResult, until } from '#kit'
import { type Answer, isCode, isOk, refusal, t, wait } from '#runtime'
import { FaceCheck } from './faceCheck'
import { askAgain, FACE, MINUTE, noteDemand, openDemand, PATIENCE, waits } from './openDemand'
import { requestPlatform } from './request'
import { SmsCodeDialog } from './smsCodeDialog'

const text = (key: string) => t(`taxPlatform.${key}`)
const demands = [FACE, PATIENCE, 70003, 70004]
const smsCode = new SmsCodeDialog(dealError)
const faceCheck = new FaceCheck(answerIn)

/**
 * Stands in the place of an answer until the platform has got what it wants, which may happen at another device: `again`
 * asks anew when the user wants it, and once it is met here. `instead` is for those who can't meet anything.
 */
export function wanted(again: () => unknown, instead?: string): TemplateResult | undefined {
  const demand = openDemand()
  if (!demand) return undefined
  waits(again)
  const { code, message, since } = demand
  const button = (label: string, tap: () => unknown) =>
    html`<button type="button" class="btn btn-small" @click=${tap}>${label}</button>`
  const retry = button(t('kit.retry'), askAgain)
  if (instead || code === PATIENCE) {
    // Each question sends somebody else another code, or makes the platform wait for longer.
    const later = wait(since + MINUTE - Date.now()).then(() => retry)
    return html`${instead ?? message}<p>${until(later, nothing)}</p>`
  }
  const isFace = code === FACE
  const meet = () => {
    // What was refused meanwhile is asked for anew.
    if (!openDemand()) askAgain()
    else if (isFace) faceCheck.getAuthQrCode()
    else smsCode.open(message)
  }
  return html`${message}<p>${button(text(isFace ? 'dlgFaceCheck' : 'dlgSmsCode'), meet)} ${retry}</p>`
}

/** Asks the platform by way of the server. Nothing comes back from a refusal: the user has been told then. */
async function askPlatform(url: string): Promise<Answer | undefined> {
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
export function demandIn(code: unknown, message: string): number | undefined {
  const demand = demands.find((each) => isCode(code, each))
  if (demand) noteDemand(demand, demand === PATIENCE ? text('msgTooOften') : message)
  return demand
}

/** Meets a demand; any other code is a plain refusal. */
export async function dealError(code: unknown, message: string): Promise<void> {
  if (!(await meetDemand({ state: code }, message))) await alert(message)
}

/** The same for what is saved, where other refusals are told in the usual way. */
export async function meetDemand({ state }: { state: unknown }, message: string) {
  const demand = demandIn(state, message)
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
