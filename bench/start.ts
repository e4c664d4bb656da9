// How long a slow phone needs until a screen can be used, against the same markup and style without any script.
import { copyFileSync, writeFileSync } from 'node:fs'
import { join } from 'node:path'
import type { Page } from '@playwright/test'
import { type Figure, type Kind, kinds, type Stage, screens, typical } from './stage'

const slowness = 6
const runs = 61

/** What has rows or fields to draw may take longer: a few lines of script that put in finished markup need 1.2. */
const budgets: Record<Kind, number> = { list: 1.7, form: 1.7, menu: 1.4, report: 1.4 }

/**
 * Runs first in each page: tells when the first frame with all of the content is there.
 * It says so on the console, since anything asked of the page meanwhile would cost it time.
 */
function watch() {
  /** Some screens can be used before their records are there. */
  const waits = () => document.querySelector('.state-box .spinner, #dlgProgress:not([hidden])')
  const shown = () =>
    requestAnimationFrame(() =>
      setTimeout(() => (waits() ? shown() : console.debug('shown', performance.now()))),
    )
  if (location.pathname.endsWith('still.htm')) document.addEventListener('DOMContentLoaded', shown)
  else {
    // A browser tells of marks when it finds the time. Woken by the one before, `plusReady`, it does so at once.
    const isUsable = (list: PerformanceObserverEntryList) => list.getEntriesByName('usable').length
    new PerformanceObserver((list) => isUsable(list) && shown()).observe({ type: 'mark' })
  }
}

async function timeToShow(page: Page, path: string): Promise<number> {
  const [message] = await Promise.all([
    page.waitForEvent('console', (each) => each.text().startsWith('shown')),
    page.goto(path),
  ])
  return Number(message.text().split(' ')[1])
}

async function ratio(stage: Stage, kind: Kind): Promise<number> {
  const page = await stage.newPage()
  await page.addInitScript(watch)
  // Copies, since the sandbox puts a script of its own into what is called .html.
  const screen = screens[kind].replace('.html', '-live.htm')
  const still = screens[kind].replace('.html', '-still.htm')
  copyFileSync(join(stage.folder, screens[kind]), join(stage.folder, screen))
  await timeToShow(page, screen)
  const markup = await page.evaluate(() => {
    const copy = document.documentElement.cloneNode(true) as HTMLElement
    for (const element of copy.querySelectorAll('script, [rel=modulepreload]')) element.remove()
    return `<!doctype html>${copy.outerHTML}`
  })
  writeFileSync(join(stage.folder, still), markup)

  const session = await page.context().newCDPSession(page)
  await session.send('Emulation.setCPUThrottlingRate', { rate: slowness })
  const times: number[] = []
  const stillTimes: number[] = []
  for (let run = 0; run < runs; run++) {
    times.push(await timeToShow(page, screen))
    stillTimes.push(await timeToShow(page, still))
  }
  await page.close()
  return typical(times) / typical(stillTimes)
}

export const figures: Figure[] = kinds.map((kind) => ({
  name: `time to a usable ${kind} on a slow phone, against a page without script`,
  // The whole way counts: scripts being read, texts arriving, the first rows.
  budget: budgets[kind],
  measure: (stage) => ratio(stage, kind),
}))
