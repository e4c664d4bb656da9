// Screen tests: what the built client does in a phone's browser, with the sandbox as its server.
import { defineConfig } from '@playwright/test'
import { findChromium } from './scripts/chromium.js'
import type { Shell } from './tests/fixtures'

export default defineConfig<{ shell: Shell }>({
  testDir: 'tests',
  testMatch: '**/*.spec.ts',
  globalSetup: './tests/serve.ts',
  fullyParallel: true,
  forbidOnly: !!process.env.CI,
  retries: process.env.CI ? 1 : 0,
  reporter: process.env.CI ? 'dot' : 'line',
  timeout: 30_000,
  expect: { timeout: 5_000 },
  use: {
    baseURL: process.env.CLIENT_ADDRESS,
    viewport: { width: 390, height: 844 },
    hasTouch: true,
    isMobile: true,
    locale: 'zh-CN',
    timezoneId: 'Asia/Shanghai',
    screenshot: 'only-on-failure',
    trace: 'retain-on-failure',
    launchOptions: { executablePath: findChromium() },
  },
})
