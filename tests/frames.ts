// Opens many screens at once, each in a frame of one page: pages of their own would take several times as long.
import type { Page } from '@playwright/test'
import axe from 'axe-core'
import type { Fault } from '../sandbox/server/faults'
import { watchWork } from './atRest'

interface Visit {
  address: string
  /** The login record of whoever opens it. */
  login: string
  /** What is wrong with every answer. */
  fault?: Fault['kind'] | ''
  language?: 'zh' | 'en'
}

/** How a screen stands once everything that it asked for has come. */
export interface Standing {
  /** Where it is now: some screens lead on by themselves. */
  path: string
  /** What it threw. */
  errors: string[]
  /** What it still waits for after a long while. */
  waitsFor: string
  /** What it told in alerts, or in the place of what couldn't be loaded. */
  refusals: string[]
  /** Nothing stands there but a word that there is nothing. */
  isEmpty: boolean
  /** Texts that no person wrote: "undefined", "NaN". */
  slips: string[]
  /** Buttons, links and fields that a screen reader has no name for. */
  unnamed: string[]
  /** Texts of an answer have become markup or script. */
  isHacked: boolean
  /** By how many pixels it is too wide for the narrowest phones. */
  tooWide: number
  /** Its title, if it is cut off there. */
  cutTitle: string
  /** What keeps people from using it by keyboard, by ear or with weak eyes; asked with usual answers only. */
  barriers: string[]
}

interface Notes {
  errors: string[]
}

declare global {
  interface Window {
    notes?: Notes
    /** The script that looks for barriers. */
    barrierScript?: string
    axe?: typeof axe
  }
}

/** Makes a page ready to hold frames. */
export async function holdFrames(page: Page, address: string): Promise<void> {
  await page.addInitScript(watchWork)
  await page.addInitScript(enter)
  await page.goto(address)
  await page.evaluate((script) => {
    window.barrierScript = script
  }, axe.source)
}

export const visit = (page: Page, options: Visit): Promise<Standing> =>
  page.evaluate(openFrame, options)

/** Runs first in every frame: gives it a storage of its own with the login in it, and notes what happens. */
function enter() {
  let frame = window.frameElement as HTMLElement | null
  const above = frame && window.parent.notes
  // A picker belongs to the screen that holds it.
  if (above) frame = window.parent.frameElement as HTMLElement
  const dataset = frame?.dataset
  if (dataset?.login === undefined) return
  const storage = (items: Record<string, string>) => {
    const kept = new Map(Object.entries(items))
    return {
      getItem: (key: string) => kept.get(key) ?? null,
      setItem: (key: string, value: unknown) => void kept.set(key, String(value)),
      removeItem: (key: string) => void kept.delete(key),
      clear: () => kept.clear(),
    }
  }
  const local = above
    ? window.parent.localStorage
    : storage({ loginInfo: dataset.login, lng: dataset.language! })
  Object.defineProperty(window, 'localStorage', { value: local })
  Object.defineProperty(window, 'sessionStorage', { value: storage({}) })

  const notes: Notes = { errors: above?.errors ?? [] }
  window.notes = notes
  const note = (error: unknown) =>
    notes.errors.push(String((error as Error | undefined)?.stack ?? error))
  window.addEventListener('error', ({ error, message }) => note(error ?? message))
  window.addEventListener('unhandledrejection', ({ reason }) => note(reason))
  const { send } = XMLHttpRequest.prototype
  XMLHttpRequest.prototype.send = function (body) {
    if (dataset.fault) this.setRequestHeader('sandbox-fault', dataset.fault)
    send.call(this, body)
  }
}

async function openFrame(visit: Visit): Promise<Standing> {
  const { address, login, fault = '', language = 'zh' } = visit
  const width = 360
  const frame = document.createElement('iframe')
  Object.assign(frame.dataset, { login, fault, language })
  frame.style.cssText = `position:fixed;width:${width}px;height:740px;border:0;visibility:hidden`
  frame.src = address
  document.body.append(frame)
  const page = () => frame.contentWindow!
  const find = (selector: string) =>
    [...frame.contentDocument!.querySelectorAll<HTMLElement>(selector)].filter(
      (element) => element.getClientRects().length,
    )
  const textOf = (element: HTMLElement) => element.textContent.trim().replace(/\s+/g, ' ')
  const refusals: string[] = []

  /** On another site, which is none of ours to look into. */
  const hasLeft = () => !frame.contentDocument

  const waitsFor = () => {
    if (hasLeft()) return ''
    const { location, notes, performance, underWay } = page()
    const isLoaded = notes && frame.contentDocument!.readyState === 'complete'
    if (location.href === 'about:blank' || !isLoaded) return 'its files'
    // Some pages are only passed through on the way to another site.
    if (!location.pathname.startsWith('/html/')) return ''
    const [alert] = find('[role=alertdialog]')
    if (alert) {
      refusals.push(textOf(alert))
      alert.dispatchEvent(new KeyboardEvent('keydown', { key: 'Escape', bubbles: true }))
      return 'what follows its alert'
    }
    if (underWay) return 'an answer'
    if (find('#dlgProgress').length) return 'the end of its progress'
    if (find('.state-box .spinner').length) return 'what it loads'
    return performance.getEntriesByName('usable').length ? '' : 'its start'
  }
  const end = performance.now() + 20_000
  const settle = async () => {
    let thing = 'its files'
    while (thing && performance.now() < end) {
      await new Promise((resolve) => setTimeout(resolve, 20))
      thing = waitsFor()
    }
    return thing
  }

  let waiting = await settle()
  if (hasLeft()) {
    frame.remove()
    const lists = { errors: [], refusals: [], slips: [], unnamed: [], barriers: [] }
    const rest = { waitsFor: '', isEmpty: false, isHacked: false, tooWide: 0, cutTitle: '' }
    return { ...lists, ...rest, path: 'another site' }
  }
  const retries = find('.state-box button')
  for (const retry of retries) refusals.push(textOf(retry.parentElement!))
  const isEmpty = find('.state-box').length > 0
  if (fault === 'absent') {
    // Asked again, the records are there, with nothing in them.
    frame.dataset.fault = 'hollow'
    frame.contentDocument!.dispatchEvent(new Event('reloadList', { bubbles: true }))
    for (const retry of retries) retry.click()
    waiting ||= await settle()
  }

  const isNamed = (element: HTMLElement) => {
    const { labels = null, placeholder = '', value = '' } = element as HTMLInputElement
    const names = ['aria-label', 'aria-labelledby', 'title'].map((one) => element.getAttribute(one))
    const texts = [element, ...(labels ?? [])].map(({ textContent }) => textContent.trim())
    return [...names, ...texts, placeholder, element.matches('button') && value].some(Boolean)
  }
  const unnamed = find('button, a, [url], input, select, textarea, [role=dialog]').filter(
    (element) => !isNamed(element),
  )

  /** Who was led elsewhere, or told that there is nothing for them, sees nothing of the screen. */
  const findBarriers = async () => {
    if (fault || refusals.length || !address.includes(page().location.pathname)) return []
    page().document.head.append(
      Object.assign(page().document.createElement('script'), { text: window.barrierScript! }),
    )
    const { violations } = await page().axe!.run(frame.contentDocument!, {
      runOnly: ['wcag2a', 'wcag2aa', 'wcag21a', 'wcag21aa'],
      resultTypes: ['violations'],
      preload: false,
    })
    return violations.map(({ help, nodes }) => `${help}: ${nodes[0]!.html.slice(0, 200)}`)
  }

  const { body, documentElement } = frame.contentDocument!
  const [title] = find('.title-bar h1')
  const standing = {
    path: page().location.pathname,
    errors: page().notes?.errors ?? [],
    waitsFor: waiting,
    refusals,
    isEmpty,
    slips: body.textContent.match(/.{0,9}(\b(undefined|null|NaN|Invalid Date)\b|\[object )/g) ?? [],
    unnamed: unnamed.map(({ outerHTML }) => outerHTML.slice(0, 200)),
    // An article may have pictures, but no script.
    isHacked: 'hacked' in page() || body.querySelector('img[src=x]:not(article *)') !== null,
    tooWide: documentElement.scrollWidth - width,
    cutTitle: title && title.scrollHeight > title.clientHeight + 2 ? textOf(title) : '',
    barriers: await findBarriers(),
  }
  frame.remove()
  return standing
}
