// The tax platform behind the server: now and then it wants to know again who is issuing invoices.
import { randomInt, randomUUID } from 'node:crypto'

export interface Demand {
  /** 070001 a face check, 070002 patience, 070003 and 070004 the code of a text message. */
  code: string
  /** Some demands come as failed requests. */
  asFailure?: boolean
}

/** The server passes some refusals on as failed requests: HTTP 500, with the text as its `message`. */
export class FailedRequest extends Error {}

/** To whom it sends its codes: the laundry's issuer. */
const issuer = '13800001004'

export class TaxPlatform {
  /** Holds until it is met. */
  demand: Demand | undefined
  private readonly checks = new Map<string, boolean>()

  /** What the platform says in place of an answer, if anything. */
  refusal(
    sendSms: (mobile: string, text: string, code: string) => void,
  ): { state: string; message: string } | undefined {
    if (!this.demand) return undefined
    const { code, asFailure } = this.demand
    const asksCode = code === '070003' || code === '070004'
    if (asksCode) {
      const digits = String(randomInt(100000, 1000000))
      sendSms(issuer, `【税务】登录验证码 ${digits}，请勿告诉他人。`, digits)
    }
    if (code === '070002') this.demand = undefined
    const message = asksCode ? `验证码已发送至 ${issuer}，请输入！` : '需要重新认证！'
    if (asFailure) throw new FailedRequest(`${code}---${message}`)
    return { state: code, message }
  }

  /** True for the code that it has sent. */
  takeCode(takeSmsCode: (mobile: string, code: string) => boolean, code: string): boolean {
    const isRight = takeSmsCode(issuer, code)
    if (isRight) this.demand = undefined
    return isRight
  }

  beginCheck(): string {
    const rzid = randomUUID()
    this.checks.set(rzid, false)
    return rzid
  }

  recognise(rzid: string) {
    if (!this.checks.has(rzid)) return
    this.checks.set(rzid, true)
    this.demand = undefined
  }

  isRecognised = (rzid: string): boolean => this.checks.get(rzid) === true
}
