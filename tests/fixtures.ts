// What a screen test needs around it: a sandbox of its own, a signed-in user, screens opened by their path,
// and an eye on the errors that pages leave behind.
import { test as base, expect } from '@playwright/test'
import { atRest, watchWork } from './atRest'
import { Sandbox, type Shell, type User } from './sandbox'
import type { Client } from './steps'

export { expect, type Shell }

const address = process.env.CLIENT_ADDRESS ?? ''

const hosts: Record<Shell, string> = {
  browser: 'localhost',
  wechat: 'wechat.localhost',
  handheld: 'handheld.localhost',
}

interface Fixtures {
  /** `test.use({ shell: 'wechat' })` */
  shell: Shell
  sandbox: Sandbox
  /**
   * Goes around the login screen. The page of who was there before is left first: it would lead to the home of whoever
   * comes, unless that is what a test is about.
   */
  signInAs(user: User, options?: { onThisPage?: boolean }): Promise<void>
  /**
   * `open('company/deptInfo/listDeptInfo', { comId: 7 })` opens a screen and waits until all that it asks for is there;
   * `beforeAnswers`, only until it can be used.
   */
  open(
    path: string,
    query?: Record<string, string | number>,
    options?: { beforeAnswers: boolean },
  ): Promise<void>
  /** What the user sees of the client: the page, or on the handheld its front window. */
  client: Client
  /** Names an error that the test provokes; any other error that a page leaves behind fails the test. */
  expectError(message: string | RegExp): void
}

export const test = base.extend<Fixtures>({
  shell: ['browser', { option: true }],

  baseURL: ({ shell }, use) => use(address.replace('127.0.0.1', hosts[shell])),

  // biome-ignore lint/correctness/noEmptyPattern: Playwright reads from the pattern what a fixture needs.
  sandbox: ({}, use, { testId, repeatEachIndex, retry }) =>
    use(new Sandbox(address, [testId, repeatEachIndex, retry].join('-'))),

  context: async ({ context }, use) => {
    await context.addInitScript(watchWork)
    await use(context)
  },

  extraHTTPHeaders: ({ sandbox }, use) => use({ 'sandbox-world': sandbox.world }),

  signInAs: ({ page, context, sandbox, shell, baseURL }, use) =>
    use(async (user, { onThisPage = page.url() === 'about:blank' } = {}) => {
      if (!onThisPage) {
        await atRest(page)
        await page.goto('about:blank')
      }
      await sandbox.signIn(context, user, new URL(baseURL!).origin, shell)
    }),

  open: ({ page, shell }, use) =>
    use(async (path, query = {}, options) => {
      const search = new URLSearchParams(Object.entries(query).map(([k, v]) => [k, String(v)]))
      const address = `/html/${path}.html${search.size ? `?${search}` : ''}`
      await atRest(page)
      await page.goto(
        shell === 'handheld' ? `/sandbox/handheld?open=${encodeURIComponent(address)}` : address,
        // Some screens lead on at once.
        { waitUntil: 'commit' },
      )
      await page.waitForFunction(() => {
        const front = document.querySelector<HTMLIFrameElement>('.window.front iframe')
        const { performance } = front?.contentWindow ?? window
        return performance.getEntriesByName('usable').length > 0
      })
      if (!options?.beforeAnswers) await atRest(page)
    }),

  client: ({ page, shell }, use) =>
    use(shell === 'handheld' ? page.frameLocator('.window.front iframe') : page),

  expectError: [
    async ({ context }, use) => {
      const errors: string[] = []
      // Some browsers look for the icon of a page that isn't ours.
      const expected: (string | RegExp)[] = ['favicon.ico']
      context.on('weberror', (event) => errors.push(event.error().stack ?? String(event.error())))
      context.on('console', (message) => {
        // That is how the server refuses half of the time.
        if (message.type() === 'error' && !message.text().includes('status of 500'))
          errors.push(`${message.text()} (${message.location().url})`)
      })
      await use((message) => expected.push(message))
      const left = errors.filter((error) => !expected.some((part) => error.match(part)))
      expect(left, 'errors that the pages left behind').toEqual([])
    },
    { auto: true },
  ],
})
