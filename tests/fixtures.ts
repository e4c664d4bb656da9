// What a screen test needs around it: a world of its own in the sandbox, screens opened by name, and an eye on
// the errors that pages leave behind.
import { test as base, expect } from '@playwright/test'

export { expect }

/** Where the client runs. */
export type Shell = 'browser' | 'wechat'

const phone =
  'Mozilla/5.0 (Linux; Android 10; K) AppleWebKit/537.36 (KHTML, like Gecko) Chrome/80.0.3987.162 Mobile Safari/537.36'
const userAgents: Record<Shell, string> = {
  browser: phone,
  wechat: `${phone} MicroMessenger/8.0.40`,
}

export type Query = Record<string, string | number>

interface Fixtures {
  /** `test.use({ shell: 'wechat' })` runs tests as in WeChat; by default it is a phone's ordinary browser. */
  shell: Shell
  /** Opens a screen, for example `open('company/deptInfo/listDeptInfo', { comId: 7 })`, and waits until it is usable. */
  open(screen: string, query?: Query): Promise<void>
  /** Names an error that the test provokes; any other error of a page fails the test. */
  expectError(message: string | RegExp): void
}

export const test = base.extend<Fixtures>({
  shell: ['browser', { option: true }],
  userAgent: ({ shell }, use) => use(userAgents[shell]),

  // What one test saves, no other test sees.
  // biome-ignore lint/correctness/noEmptyPattern: Playwright reads the fixtures wanted from this pattern.
  extraHTTPHeaders: ({}, use, { testId, retry, repeatEachIndex }) =>
    use({ 'sandbox-world': `${testId}-${repeatEachIndex}-${retry}` }),

  open: ({ page }, use) =>
    use(async (screen, query = {}) => {
      const search = new URLSearchParams(Object.entries(query).map(([k, v]) => [k, String(v)]))
      await page.goto(`html/${screen}.html${search.size ? `?${search}` : ''}`)
      await page.waitForFunction(() => performance.getEntriesByName('usable').length > 0)
    }),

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
