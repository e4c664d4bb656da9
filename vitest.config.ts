// Unit tests lie beside what they test: those of the client run in a real browser, the others in Node.
import { playwright } from '@vitest/browser-playwright'
import { defineConfig } from 'vitest/config'
import { findChromium } from './scripts/chromium.js'
import client from './vite.config.ts'

export default defineConfig({
  cacheDir: client.cacheDir,
  test: {
    projects: [
      {
        ...client,
        test: {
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
        test: { name: 'node', include: ['{build,sandbox,scripts}/**/*.test.ts'] },
      },
    ],
    // Generous, for busy machines: only what fails takes so long.
    testTimeout: 60_000,
    retry: process.env.CI ? 1 : 0,
    onConsoleLog: (text) => !text.startsWith('Lit is in dev mode'),
  },
})
