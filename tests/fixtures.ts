// What a screen test needs around it: a sandbox of its own, a signed-in user, screens opened by their path,
// and an eye on the errors that pages leave behind.
import { test as base, expect, type FrameLocator, type Page } from '@playwright/test'
import { md5 } from 'js-md5'
import type { SampleUsers, SmsMessage } from '../sandbox/client'
import type { Fault } from '../sandbox/server/faults'
import type { WorldOptions } from '../sandbox/world'

export { expect }

/** Where the client runs: in a phone's browser, in WeChat, or as the app on the simulated handheld. */
export type Shell = 'browser' | 'wechat' | 'handheld'

const hosts: Record<Shell, string> = {
  browser: 'localhost',
  wechat: 'wechat.localhost',
  handheld: 'handheld.localhost',
}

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
}
export type User = keyof typeof people
export const mobileOf = (user: User) => `1380000${people[user]}`

/** The stand-in server as one test has it for itself. */
class Sandbox {
  constructor(readonly world: string) {}

  private async ask<T>(path: string, body?: object): Promise<T> {
    const headers = { 'sandbox-world': this.world, 'content-type': 'application/json' }
    const request = body && { method: 'POST', body: JSON.stringify(body) }
    return (await fetch(process.env.CLIENT_ADDRESS + path, { headers, ...request })).json()
  }

  /** The next request meets this fault: `fault({ kind: 'lost', path: 'saveDept' })`. */
  fault = (fault: Fault) => this.ask('sandbox/faults', fault)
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
}

interface Fixtures {
  /** `test.use({ shell: 'wechat' })` */
  shell: Shell
  sandbox: Sandbox
  /** Goes around the login screen. */
  signInAs(user: User): Promise<void>
  /** `open('company/deptInfo/listDeptInfo', { comId: 7 })` opens a screen and waits until it is usable. */
  open(path: string, query?: Record<string, string | number>): Promise<void>
  /** What the user sees of the client: the page, or on the handheld its front window. */
  client: Page | FrameLocator
  /** Names an error that the test provokes; any other error that a page leaves behind fails the test. */
  expectError(message: string | RegExp): void
}

export const test = base.extend<Fixtures>({
  shell: ['browser', { option: true }],

  baseURL: ({ shell }, use) => use(process.env.CLIENT_ADDRESS?.replace('127.0.0.1', hosts[shell])),

  // biome-ignore lint/correctness/noEmptyPattern: Playwright reads from the pattern what a fixture needs.
  sandbox: ({}, use, { testId, repeatEachIndex, retry }) =>
    use(new Sandbox([testId, repeatEachIndex, retry].join('-'))),

  extraHTTPHeaders: ({ sandbox }, use) => use({ 'sandbox-world': sandbox.world }),

  signInAs: ({ context, sandbox, shell, baseURL }, use) =>
    use(async (user) => {
      const value = await sandbox.login(user)
      const { origin, hostname: domain } = new URL(baseURL!)
      const cookie = { name: 'loginInfo', value: encodeURIComponent(value), domain, path: '/' }
      const item = { name: 'loginInfo', value }
      await context.setStorageState({
        cookies:
          shell === 'handheld'
            ? []
            : [{ ...cookie, expires: -1, httpOnly: false, secure: false, sameSite: 'Lax' }],
        origins: shell === 'wechat' ? [] : [{ origin, localStorage: [item] }],
      })
    }),

  open: ({ page, shell }, use) =>
    use(async (path, query = {}) => {
      const search = new URLSearchParams(Object.entries(query).map(([k, v]) => [k, String(v)]))
      const address = `/html/${path}.html${search.size ? `?${search}` : ''}`
      await page.goto(
        shell === 'handheld' ? `/sandbox/handheld?open=${encodeURIComponent(address)}` : address,
      )
      await page.waitForFunction(() => {
        const front = document.querySelector<HTMLIFrameElement>('.window.front iframe')
        const { performance } = front?.contentWindow ?? window
        return performance.getEntriesByName('usable').length > 0
      })
    }),

  client: ({ page, shell }, use) =>
    use(shell === 'handheld' ? page.frameLocator('.window.front iframe') : page),

  expectError: [
    async ({ context }, use) => {
      const errors: string[] = []
      const expected: (string | RegExp)[] = []
      context.on('weberror', (event) => errors.push(event.error().stack ?? String(event.error())))
      context.on('console', (message) => {
        if (message.type() === 'error') errors.push(`${message.text()} (${message.location().url})`)
      })
      await use((message) => expected.push(message))
      const left = errors.filter((error) => !expected.some((part) => error.match(part)))
      expect(left, 'errors that the pages left behind').toEqual([])
    },
    { auto: true },
  ],
})
