// One running sample world, with what a server remembers besides its records.
import { randomInt } from 'node:crypto'
import type { OrderInfo } from '#business/payments'
import { makeWorld, type World, type WorldOptions } from '../world'
import { now } from '../world/calendar'
import { amountDue } from '../world/paying'
import type { Person } from '../world/people'
import { Faults } from './faults'
import { Logins } from './logins'
import { TaxPlatform } from './taxPlatform'

/** What WeChat knows of a payment request. */
interface Prepaid {
  order: OrderInfo
  payer: Person
  isPaid: boolean
}

/** A bank transfer, for what was due when it was begun. */
interface Transfer extends Omit<Prepaid, 'isPaid'> {
  amount: number
}

export class Site {
  readonly world: World
  readonly logins = new Logins()
  readonly faults = new Faults()
  readonly taxPlatform = new TaxPlatform()
  /** What was saved, by address, person and request id. */
  readonly stored = new Set<string>()
  /** Requests whose answer was lost, by address and request id. */
  readonly unheard = new Set<string>()
  /** The text messages sent so far, the newest first. A `code` is emptied once it has been used. */
  readonly smsMessages: { mobile: string; text: string; time: string; code: string }[] = []
  /** Codes that WeChat's sign-in gave out, with the WeChat id each stands for. */
  readonly wechatCodes = new Map<string, string>()
  /** Uploaded pictures by their number; a removed one leaves its place empty. */
  readonly pictures: (Blob | undefined)[] = []
  /** Pictures on WeChat's own server, by the id that WeChat gave them. */
  readonly wechatMedia = new Map<string, Blob>()
  /** Payment requests by the id that WeChat gave them. */
  readonly prepaid = new Map<string, Prepaid>()
  /** Bank transfers that were begun, by their number at the provider. */
  readonly transfers = new Map<string, Transfer>()
  /** The server's cache: values by database and key. */
  readonly cache = new Map<string, string>()
  /** The record of the development pages. */
  sampleRecord: Record<string, string> = {}

  constructor(options?: WorldOptions) {
    this.world = makeWorld(options)
    // One has been begun, so that its page has something to show.
    const { payables, people, cast } = this.world
    const order = payables.find(({ comId, payState }) => comId === cast.large.comId && !payState)!
    const payer = people.find(({ comId }) => comId === order.comId)!
    this.transfers.set('B2B650010', { order, payer, amount: amountDue(order) })
  }

  sendSms(mobile: string, text: string, code = '') {
    this.smsMessages.unshift({ mobile, text, time: now(), code })
  }

  sendSmsCode(mobile: string) {
    const code = String(randomInt(100000, 1000000))
    this.sendSms(mobile, `您的验证码是 ${code}，请勿告诉他人。`, code)
    console.info(`[sandbox] SMS code for ${mobile}: ${code}`)
  }

  /** True once for a code that was sent to this number. */
  takeSmsCode(mobile: string, code: string): boolean {
    const sent = this.smsMessages.find((each) => each.mobile === mobile && each.code === code)
    if (!sent?.code) return false
    sent.code = ''
    return true
  }
}

/** A request names its world by header or cookie; without one it is the world that people try things in. */
export const worldOf = (header: string | string[] | undefined, cookie: string | undefined) =>
  String(header ?? cookie ?? '')

const sites = new Map<string, Site>()
const sitesAtMost = 40

/** Tests run side by side, each in a world of its own, which its name calls into being. */
export const siteNamed = (name: string): Site => keep(name, sites.get(name) ?? new Site())

export const beginAfresh = (name: string, options?: WorldOptions): Site =>
  keep(name, new Site(options))

/** The worlds stand in the order of their last use: a long test keeps its own while many short ones come and go. */
function keep(name: string, site: Site): Site {
  sites.delete(name)
  sites.set(name, site)
  if (sites.size > sitesAtMost) {
    const [oldest] = [...sites.keys()].filter((each) => each !== '')
    sites.delete(oldest!)
  }
  return site
}
