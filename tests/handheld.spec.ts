// The simulated handheld treats pages as the installed app does; every screen test there relies on it.
import type { Frame, Page } from '@playwright/test'
import { expect, test } from './fixtures'

test.use({ shell: 'handheld' })

/** The page in the window with this id, once the window is in front and the page usable. */
async function pageIn(page: Page, id: string): Promise<Frame> {
  await expect(page.locator('.window.front iframe')).toHaveAttribute('name', id)
  const frame = page.frame({ name: id })!
  await frame.waitForFunction(() => performance.getEntriesByName('usable').length > 0)
  return frame
}

async function openWindow(page: Page, from: Frame, id: string, query = ''): Promise<Frame> {
  await from.evaluate(
    ([id, url]) => {
      window.appRuntime!.windows.open(id!, url!, { extras: { gps: '120.1,30.2' } })
    },
    [id, `/html/privacy.html?${query}`],
  )
  return pageIn(page, id)
}

test('windows are known by id, lie over each other and tell their opener', async ({
  page,
  open,
}) => {
  await open('privacy')
  const first = await pageIn(page, 'start')
  const list = await openWindow(page, first, 'list')
  expect(
    await list.evaluate(() => {
      const { windows } = window.appRuntime!
      return [windows.current().id, windows.current().opener?.id, windows.current().extras]
    }),
  ).toEqual(['list', 'start', { gps: '120.1,30.2' }])

  const detail = await openWindow(page, list, 'detail')
  const again = await openWindow(page, detail, 'list', 'again')
  expect(again.url()).toContain('again')
  await expect(page.locator('.window')).toHaveCount(3)

  await first.evaluate(() =>
    window.addEventListener('reloadList', () => {
      document.title = 'told'
    }),
  )
  await again.evaluate(() => {
    const { windows } = window.appRuntime!
    windows.current().opener!.fire('reloadList')
    windows.current().close()
  })
  await pageIn(page, 'detail')
  expect(await first.title()).toBe('told')
})

test('the back key belongs to a notice, then to the page, then closes the window', async ({
  page,
  open,
}) => {
  await open('privacy')
  const list = await openWindow(page, await pageIn(page, 'start'), 'list')
  await list.evaluate(() => {
    const { windows, notices } = window.appRuntime!
    let asked = 0
    windows.onBack(() => ++asked > 1)
    notices.waiting('下载中', { backKey: 'close' })
  })
  const back = page.locator('.key-back')
  await expect(page.getByText('下载中')).toBeVisible()
  await back.click()
  await expect(page.getByText('下载中')).toBeHidden()
  await back.click()
  await pageIn(page, 'list')
  await back.click()
  await pageIn(page, 'start')
})

test('a page has the app services after each navigation, a dialog frame has those of its page', async ({
  page,
  open,
}) => {
  await open('privacy')
  await (await pageIn(page, 'start')).evaluate(() => {
    window.appRuntime!.windows.onBack(() => false)
    location.href = '/html/privacy.html?next'
  })
  await page.waitForFunction(() => frames[0]?.location.search === '?next')
  const next = await pageIn(page, 'start')
  const services = () => [
    window.appRuntime?.windows.current().id,
    typeof window.nativeBridge?.call,
    /; wv\)/.test(navigator.userAgent),
  ]
  expect(await next.evaluate(services)).toEqual(['start', 'function', true])

  await next.evaluate(() => {
    const dialog = document.createElement('iframe')
    dialog.name = 'dialog'
    dialog.src = '/html/privacy.html'
    document.body.append(dialog)
    return new Promise((loaded) => dialog.addEventListener('load', loaded))
  })
  const inDialog = page.frame({ name: 'dialog' })!
  expect(await inDialog.evaluate(services)).toEqual([undefined, 'undefined', true])

  // The page that was left no longer holds the back key. The app is closed from its first screen only.
  await page.locator('.key-back').click()
  await page.waitForFunction(() => frames[0]?.location.pathname.endsWith('/login.html'))
  await pageIn(page, 'start')
  await page.locator('.key-back').click()
  await expect(page.locator('.window')).toHaveCount(0)
})
