// The stand-in server as tests and measurements use it, and who can sign in there.
import type { BrowserContext } from '@playwright/test'
import { md5 } from 'js-md5'
import type { Answer } from '#runtime'
import type { SampleUsers, SmsMessage } from '../sandbox/client'
import type { Fault } from '../sandbox/server/faults'
import type { Demand } from '../sandbox/server/taxPlatform'
import type { WorldOptions } from '../sandbox/world'

/** Where the client runs: in a phone's browser, in WeChat, or as the app on the simulated handheld. */
export type Shell = 'browser' | 'wechat' | 'handheld'

/** The sample users by what they are; the sandbox's first page tells more of each. */
const people = {
  owner: 1001,
  manager: 1002,
  office: 1003,
  accountant: 1004,
  sales: 1005,
  storekeeper: 1006,
  packer: 1007,
  driver: 1008,
  departmentHead: 1009,
  employee: 1010,
  inTwoCompanies: 1011,
  hotelOwner: 2001,
  hotelEmployee: 2002,
  hotelManager: 2011,
  hotelDepartmentHead: 2012,
  hotelStorekeeper: 2013,
  hotelReceiver: 2014,
  prepaidHotelOwner: 2021,
  makerOwner: 3001,
  makerStorekeeper: 3002,
  withoutCompany: 4001,
  administrator: 9001,
  support: 9002,
}
export type User = keyof typeof people
export const mobileOf = (user: User) => `1380000${people[user]}`

/** The stand-in server as one test has it for itself. */
export class Sandbox {
  constructor(
    private readonly address: string,
    readonly world = '',
  ) {}

  private async ask<T>(path: string, body?: object, more?: object): Promise<T> {
    const headers = {
      'sandbox-world': this.world,
      'sandbox-plain': '1',
      'content-type': 'application/json',
      ...more,
    }
    const request = body && { method: 'POST', body: JSON.stringify(body) }
    return (await fetch(this.address + path, { headers, ...request })).json()
  }

  /** The next request meets this fault: `fault({ kind: 'lost', path: 'saveDept' })`. */
  fault = (fault: Fault) => this.ask('sandbox/faults', fault)
  /**
   * A fault that lasts until `mend`: the client and the browser try again by themselves,
   * and how often the browser does so depends on its connections.
   */
  breakdown = (fault: Fault) => this.fault({ ...fault, times: 0 })
  mend = () => this.ask('sandbox/faults/mend', {})
  /** The tax platform wants this before it answers anything else. */
  taxDemand = (demand: Demand) => this.ask('sandbox/tax-demand', demand)
  reset = (options: WorldOptions) => this.ask('sandbox/reset', options)
  /** Text messages that the server sent, the newest first. */
  messages = () => this.ask<SmsMessage[]>('sandbox/sms')

  /** The record that a login leaves on the device. */
  async login(user: User): Promise<string> {
    const { password } = await this.ask<SampleUsers>('sandbox/users')
    const query = new URLSearchParams({ loginName: mobileOf(user), pwd: md5(password) })
    const answer = await this.ask<Record<string, unknown>>(`ajax/checkLogin?${query}`)
    const { state, message, staffInfo, ...record } = answer
    if (state !== 0) throw new Error(`${user} can't sign in: ${message}`)
    return JSON.stringify({ ...record, ...(staffInfo as object) })
  }

  /** For what somebody does at another device meanwhile: `await (await elsewhere('driver'))('/washing/…', { id: 7 })`. */
  async elsewhere(user: User) {
    const { token } = JSON.parse(await this.login(user))
    return async (path: string, query: Record<string, string | number> = {}) => {
      const search = new URLSearchParams(Object.entries(query).map(([k, v]) => [k, String(v)]))
      const answer = await this.ask<Answer>(`${path.slice(1)}?${search}`, undefined, { token })
      if (answer.state !== 0) throw new Error(`${path}: ${answer.message}`)
      return answer.data
    }
  }

  /** Leaves in a browser what a login would, for the client at `origin`. */
  async signIn(context: BrowserContext, user: User, origin: string, shell: Shell = 'browser') {
    const value = await this.login(user)
    const cookie = {
      name: 'loginInfo',
      value: encodeURIComponent(value),
      domain: new URL(origin).hostname,
      path: '/',
      expires: -1,
      httpOnly: false,
      secure: false,
      sameSite: 'Lax' as const,
    }
    await context.setStorageState({
      cookies: shell === 'handheld' ? [] : [cookie],
      origins: shell === 'wechat' ? [] : [{ origin, localStorage: [{ name: 'loginInfo', value }] }],
    })
  }
}
