// Where measurements take place: the built client, its sandbox, and a browser with somebody signed in.
import { mkdtempSync, rmSync } from 'node:fs'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import { chromium, type Page } from '@playwright/test'
import { build, preview } from 'vite'
import type { WorldOptions } from '../sandbox/world'
import { findChromium } from '../scripts/chromium.js'
import { Sandbox } from '../tests/sandbox'

/** One measured value and the most that it may be. */
export interface Figure {
  name: string
  budget: number
  measure(stage: Stage): Promise<number>
}

/** Typical screens, below the client's address, and the report that takes longest. */
export const screens = {
  list: 'html/washing/workOrderInfo/listWorkOrderInfo.html',
  form: 'html/washing/workOrderInfo/addWorkOrderInfo.html',
  menu: 'html/member/ucenter.html',
  report: 'html/report/report/showCustomerWashingCountReport.html',
}
export type Kind = keyof typeof screens
export const kinds = Object.keys(screens) as Kind[]

export interface Stage {
  /** Folder of the built client. */
  folder: string
  /** A page of a phone's size at the client's address, signed in; with options for a sample world of its own. */
  newPage(options?: WorldOptions): Promise<Page>
  close(): Promise<void>
}

export async function makeStage(): Promise<Stage> {
  const folder = mkdtempSync(join(tmpdir(), 'bench-'))
  process.env.OUT_DIR = folder
  // What loaded this file has said "development", which would bring the libraries' slow versions.
  process.env.NODE_ENV = 'production'
  await build({ mode: 'bench', logLevel: 'warn' })
  const server = await preview({ preview: { port: 0, host: '127.0.0.1' }, logLevel: 'warn' })
  const baseURL = server.resolvedUrls!.local[0]!
  const browser = await chromium.launch({ executablePath: findChromium() })

  return {
    folder,
    async newPage(options) {
      const sandbox = new Sandbox(baseURL, options && JSON.stringify(options))
      if (options) await sandbox.reset(options)
      const page = await browser.newPage({
        baseURL,
        viewport: { width: 390, height: 844 },
        locale: 'zh-CN',
        extraHTTPHeaders: { 'sandbox-world': sandbox.world },
      })
      await sandbox.signIn(page.context(), 'manager', new URL(baseURL).origin)
      return page
    },
    async close() {
      await browser.close()
      await server.close()
      rmSync(folder, { recursive: true })
    },
  }
}

/** The mean of the middle half: a single value of frames, 16 ms apart each, would jump. */
export function typical(values: number[]): number {
  const quarter = Math.floor(values.length / 4)
  const middle = values.toSorted((a, b) => a - b).slice(quarter, values.length - quarter)
  return middle.reduce((sum, value) => sum + value, 0) / middle.length
}

declare global {
  interface Window {
    longest: number
  }
}

/** Notes for how long the page doesn't react, in `window.longest`. */
export function watchTasks(): void {
  window.longest = 0
  new PerformanceObserver((list) => {
    for (const { duration } of list.getEntries()) {
      window.longest = Math.max(window.longest, duration)
    }
  }).observe({ type: 'longtask' })
}

/** The best of several runs: other work on the machine only ever adds to what is measured. */
export async function leastOf(runs: number, measure: () => Promise<number>): Promise<number> {
  const values: number[] = []
  for (let run = 0; run < runs; run++) values.push(await measure())
  return Math.min(...values)
}
