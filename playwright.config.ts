// Screen tests: what the built client does in a phone's browser, with the sandbox as its server.
import { defineConfig } from '@playwright/test'
import { findChromium } from './scripts/chromium.js'
import type { Shell } from './tests/fixtures'

// The sandbox's days and the browser's are the same, wherever the tests run.
process.env.TZ = 'Asia/Shanghai'

export default defineConfig<{ shell: Shell }>({
  testDir: 'tests',
  testMatch: '**/*.spec.ts',
  globalSetup: './tests/serve.ts',
  fullyParallel: true,
  forbidOnly: !!process.env.CI,
  retries: process.env.CI ? 2 : 0,
  workers: process.env.CI ? '75%' : undefined,
  reporter: process.env.CI ? 'dot' : 'line',
  // Generous, for busy machines: only what fails takes so long.
  timeout: 60_000,
  expect: { timeout: 15_000 },
  use: {
    viewport: { width: 390, height: 844 },
    hasTouch: true,
    isMobile: true,
    locale: 'zh-CN',
    // A tap lands beside what is still on its way in.
    reducedMotion: 'reduce',
    screenshot: 'only-on-failure',
    // A quarter of the work, so only where it helps: `npx playwright test NAME --trace on` asks for it.
    trace: 'on-first-retry',
    launchOptions: { executablePath: findChromium() },
  },
})
