// The tax platform refuses with a code that says what it wants.
import { alert, html, nothing, showProgress, type TemplateResult } from '#kit'
import { type Answer, getWorker, isCode, isOk, refusal, t } from '#runtime'
import { FaceCheck } from './faceCheck'
import { requestPlatform } from './request'
import { SmsCodeDialog } from './smsCodeDialog'

const text = (key: string) => t(`taxPlatform.${key}`)

const FACE = 70001
const PATIENCE = 70002
const demands = [FACE, PATIENCE, 70003, 70004]

/** Whoever asks the platform anything while it wants a code makes it send another one, so all screens know of it. */
interface Unmet {
  code: number
  message: string
  /** Somebody else may have met it by then, and a code that was lost has to be replaced. */
  until: number
  /** Another login's demands are others. */
  worker: string
}

const UNMET = 'taxDemand'
const MINUTE = 60_000
const forget = () => localStorage.removeItem(UNMET)

function unmetDemand(): Unmet | undefined {
  const kept: Unmet | null = JSON.parse(localStorage.getItem(UNMET) ?? 'null')
  return kept && kept.worker === getWorker() && kept.until > Date.now() ? kept : undefined
}

/**
 * Stands in the place of an answer until the platform has got what it wants. Nobody can do anything about patience. What
 * else it wants can have been met at another device, of which nobody hears here: `again` asks anew when the user wants it.
 * `instead` is for those who can't meet anything.
 */
export function wanted(again: () => unknown, instead?: string): TemplateResult | undefined {
  const demand = unmetDemand()
  if (!demand) return undefined
  const { code, message } = demand
  if (code === PATIENCE) return html`${instead ?? message}`
  const button = (label: string, tap: () => unknown) =>
    html`<button type="button" class="btn btn-small" @click=${tap}>${label}</button>`
  const retry = () => {
    forget()
    again()
  }
  const isFace = code === FACE
  const meet = () => {
    // What was refused meanwhile is asked for anew.
    if (!unmetDemand()) again()
    else if (isFace) faceCheck.getAuthQrCode()
    else smsCode.open(message)
  }
  const meetButton = instead ? nothing : button(text(isFace ? 'dlgFaceCheck' : 'dlgSmsCode'), meet)
  return html`${instead ?? message}<p>${meetButton} ${button(t('kit.retry'), retry)}</p>`
}

let askAgain: (() => unknown) | undefined

/** Users repeat by themselves what was refused. What a screen asks without them is asked again once a demand is met. */
export const whenMet = (ask: () => unknown): void => void (askAgain = ask)

const isMet = () => {
  forget()
  askAgain?.()
}

const smsCode = new SmsCodeDialog((message, answer) => {
  // It came late, or never: the next question makes the platform send another one.
  forget()
  return dealError(answer?.state, message)
}, isMet)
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
  if (demand) {
    const isPatience = demand === PATIENCE
    const unmet: Unmet = {
      code: demand,
      message: isPatience ? text('msgTooOften') : message,
      until: Date.now() + (isPatience ? 1 : 5) * MINUTE,
      worker: getWorker(),
    }
    localStorage.setItem(UNMET, JSON.stringify(unmet))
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
