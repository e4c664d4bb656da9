// Paying online: by WeChat in its browser, by the phone's payment apps in the installed app, nowhere else.
import { appRuntime, type PaymentChannel, payInWeixin } from '#host'
import { actionSheet, alert, showProgress } from '#kit'
import {
  type AjaxOptions,
  type Answer,
  ajax,
  forget,
  getLoginInfo,
  isCode,
  isOk,
  isRepeated,
  isWeiXin,
  networkError,
  signInWithWeixin,
  submissionOf,
  t,
} from '#runtime'

/** Whether payments can be made where the client runs. */
const canPayOnline = (): boolean => !!appRuntime() || isWeiXin()

/** How a payment ended. Where it wasn't paid, the user has been told why. */
interface PaymentEnd {
  /** The server's answer, once the payment service reports success. */
  paid?: Answer
  /** The server didn't answer: one more tap is all that it takes. */
  isUnanswered?: boolean
}

class NotPaid {
  constructor(readonly isUnanswered = false) {}
}

interface PayOptions {
  /** Can call the payment off until it is in the payer's hands. */
  signal?: AbortSignal
  /**
   * Nothing else can be tapped while the payment is being prepared: another one would come up over it. Not for a sheet,
   * whose buttons can call it off.
   */
  covers?: boolean
}

async function giveUp(message: string, isUnanswered = false): Promise<never> {
  await alert(message)
  throw new NotPaid(isUnanswered)
}

/**
 * Has the server prepare a payment and leads the user through it; see `whileLocked` for the button. Only the server knows
 * what is paid: load again what the screen shows.
 */
export async function startPay(
  reqUrl: string,
  params: object,
  options: PayOptions = {},
): Promise<PaymentEnd> {
  try {
    return { paid: await pay(reqUrl, params, options) }
  } catch (end) {
    if (end instanceof NotPaid) return end
    throw end
  }
}

async function pay(
  reqUrl: string,
  params: object,
  { signal, covers }: PayOptions,
): Promise<Answer> {
  // First of all: nothing is to be prepared that can't be paid.
  if (!canPayOnline()) await giveUp(t('pay.notSupported'))
  // The app's payment needs no user of WeChat's browser, and couldn't sign one in.
  if (isWeiXin() && !getLoginInfo().openId) await askWeixin()
  const channel = appRuntime() && (await chooseChannel())
  const preparing = requestPayment(reqUrl, params, signal)
  const answer = await (covers ? showProgress(preparing, t('pay.waiting')) : preparing)
  const { payJson } = answer.extra
  if (channel) await plusPay(channel, payJson)
  else await weixinPay(payJson)
  return answer
}

const ASKED = 'payAskedWeixin'

/** WeChat names the user and comes back to this page. When that doesn't help, asking again would not either. */
async function askWeixin(): Promise<never> {
  if (sessionStorage.getItem(ASKED)) return giveUp(t('pay.stillUnknown'))
  sessionStorage.setItem(ASKED, '1')
  await alert(t('pay.notFollowing'))
  signInWithWeixin()
  throw new NotPaid()
}

/**
 * Has the server prepare a payment. Without an answer the next try is the same payment, whatever else is paid in between.
 * If that is refused, the lost one may have prepared it; how to pay is told only to a new one.
 */
export async function preparePayment({
  signal,
  ...request
}: Pick<AjaxOptions, 'url' | 'type' | 'error'> & {
  data: object
  signal?: AbortSignal
}): Promise<Answer | undefined> {
  const submission = submissionOf(request.url, request.data)
  const answer = await ajax({ ...request, submission, mayBeLeft: true })
  if (!answer || isOk(answer) || signal?.aborted || !submission.isInDoubt) return answer
  forget(submission)
  return preparePayment({ ...request, signal })
}

async function requestPayment(url: string, data: object, signal?: AbortSignal): Promise<Answer> {
  let failure: string | undefined
  const answer = await preparePayment({
    url,
    data,
    type: 'post',
    signal,
    error: ({ statusText }) => {
      failure = networkError(statusText)
    },
  })
  if (signal?.aborted) throw new NotPaid()
  if (failure) return giveUp(failure, true)
  if (!answer) throw new NotPaid() // the login has ended
  // How to pay was told in an answer that got lost.
  if (isRepeated(answer)) return giveUp(t('pay.noBill'))
  if (!isOk(answer)) return giveUp(answer.message || t('pay.notStarted'))
  if (answer.extra?.payJson) return answer
  return giveUp(t('pay.notStarted'))
}

/** The app's errors say nothing when they are written as JSON. */
const describe = (error: unknown): { code?: unknown; message: string } => {
  const { code, message } = Object(error) as { code?: unknown; message?: unknown }
  return { code, message: String(message ?? error) }
}

/** The ready payment apps of the phone that the server can make payment requests for. */
export let myPayChannels: PaymentChannel[] = []

export async function getPayChannels(): Promise<void> {
  const payment = appRuntime()?.payment
  if (!payment) return
  try {
    const channels = await payment.channels()
    myPayChannels = channels.filter(({ id, serviceReady }) => id === 'wxpay' && serviceReady)
  } catch (error) {
    await giveUp(t('pay.channelsFailed') + JSON.stringify(describe(error)))
  }
}

async function chooseChannel(): Promise<PaymentChannel> {
  if (!myPayChannels.length) await getPayChannels()
  const id = await actionSheet(
    [
      ...myPayChannels.map(({ id, description }) => ({ value: id, text: description })),
      { value: '', text: t('common.btnCancel') },
    ],
    { title: t('pay.chooseChannel') },
  )
  const channel = myPayChannels.find((each) => each.id === id)
  if (!channel) throw new NotPaid()
  return channel
}

async function plusPay(channel: PaymentChannel, payJson: unknown): Promise<void> {
  const { notices, payment } = appRuntime()!
  const waiting = notices.waiting(t('pay.waiting'))
  try {
    await payment.request(channel, payJson)
  } catch (error) {
    const failure = describe(error)
    waiting.close()
    await giveUp(
      isCode(failure.code, -2) ? t('pay.cancelled') : t('pay.failed') + JSON.stringify(failure),
    )
  }
  waiting.close()
  alert(t('pay.done'))
}

async function weixinPay(payJson: unknown): Promise<void> {
  const result = await payInWeixin(payJson)
  if (result === 'cancel') await giveUp(t('pay.cancelled'))
  if (result !== 'ok') await giveUp(t('pay.error') + result)
}
