// Unit tests lie beside what they test: those of the client run in a real browser, the others in Node.
import { playwright } from '@vitest/browser-playwright'
import { defineConfig } from 'vitest/config'
import { findChromium } from './scripts/chromium.js'
import { ON_RETRY } from './scripts/retries.js'
import client from './vite.config.ts'

/** Of both kinds. Generous, for busy machines: only what fails takes so long. */
const patience = { testTimeout: 60_000, retry: process.env.CI ? 1 : 0 }

export default defineConfig({
  cacheDir: client.cacheDir,
  test: {
    projects: [
      {
        ...client,
        // Found anew for each run: what a cache of yesterday lacks would load the tests again half way.
        optimizeDeps: { ...client.optimizeDeps, force: true },
        test: {
          ...patience,
          name: 'browser',
          include: ['**/*.test.ts'],
          browser: {
            enabled: true,
            headless: true,
            connectTimeout: 180_000,
            provider: playwright({ launchOptions: { executablePath: findChromium() } }),
            instances: [{ browser: 'chromium' }],
            viewport: { width: 390, height: 844 },
            screenshotFailures: false,
          },
        },
      },
      {
        cacheDir: client.cacheDir,
        test: { ...patience, name: 'node', include: ['{build,sandbox,scripts}/**/*.test.ts'] },
      },
    ],
    reporters: [
      'default',
      {
        onTestCaseResult(test) {
          if (test.diagnostic()?.flaky)
            console.log(`${ON_RETRY}${test.module.relativeModuleId} ${test.fullName}`)
        },
      },
    ],
    onConsoleLog: (text) => !text.startsWith('Lit is in dev mode'),
  },
})
