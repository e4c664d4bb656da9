// The simulated handheld treats pages as the installed app does; every screen test there relies on it.
import type { Frame, Page } from '@playwright/test'
import { expect, test } from './fixtures'

test.use({ shell: 'handheld' })

/** The page in the window with this id, once the window is in front and the page usable. */
async function pageIn(page: Page, id: string): Promise<Frame> {
  // Waits for the window to be in front first: a frame with the right name may also lie behind
  // another one.
  await expect(page.locator('.window.front iframe')).toHaveAttribute('name', id)
  const frame = page.frame({ name: id })!
  // Pages set this performance mark themselves. Before it, a test could call on services or
  // handlers that aren't ready.
  await frame.waitForFunction(() => performance.getEntriesByName('usable').length > 0)
  return frame
}

async function openWindow(page: Page, from: Frame, id: string, query = ''): Promise<Frame> {
  // evaluate hands over a single argument, so id and address travel as an array. The window is
  // opened by the page itself, which puts the new one over it.
  await from.evaluate(
    ([id, url]) => {
      window.appRuntime!.windows.open(id!, url!, { extras: { gps: '120.1,30.2' } })
    },
    [id, `/html/privacy.html?${query}`],
  )
  return pageIn(page, id)
}

test('windows are known by id, lie over each other and hear when they are in front again', async ({
  page,
  open,
}) => {
  await open('privacy')
  const list = await openWindow(page, await pageIn(page, 'start'), 'list')
  // Runs inside the page. It follows the windows downwards, and where there is none below, the
  // optional chaining yields undefined.
  const standing = () => {
    const { id, below, extras } = window.appRuntime!.windows.current()
    return [id, below?.id, below?.below?.id, extras]
  }
  expect(await list.evaluate(standing)).toEqual(['list', 'start', undefined, { gps: '120.1,30.2' }])

  const detail = await openWindow(page, list, 'detail')
  await detail.evaluate(() => {
    document.title = 'was left'
    window.appRuntime!.windows.onReturn(() => {
      document.title += ' once'
    })
  })
  // Opened a second time it loads again, and comes to the front.
  const again = await openWindow(page, detail, 'list', 'again')
  expect(again.url()).toContain('again')
  // The window has moved to the top and isn't there twice: the order was detail, list, start
  // before.
  expect((await again.evaluate(standing)).slice(0, 3)).toEqual(['list', 'detail', 'start'])
  await again.evaluate(() => window.appRuntime!.windows.current().close())
  await pageIn(page, 'detail')
  // The title set by hand is still there, so this page wasn't loaded again, and the one addition
  // shows that it was told of its return a single time.
  expect(await detail.title()).toBe('was left once')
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
    // Returns false at the first call, which keeps the window, and true at the second, which lets
    // it close.
    windows.onBack(() => ++asked > 1)
    notices.waiting('下载中', { backKey: 'close' })
  })
  const back = page.locator('.key-back')
  await expect(page.getByText('下载中')).toBeVisible()
  await back.click()
  // The page's handler must not have been asked for this press. Had it counted, the next press
  // would be its second and close the window too early.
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
  // The evaluate above can end before the new page is there, and the old one has the same window
  // id. The address tells them apart.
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
  // The dialog gets neither service of its own, yet it still shows the user agent of the app.
  expect(await inDialog.evaluate(services)).toEqual([undefined, 'undefined', true])

  // The page that was left no longer holds the back key. The app is closed from its first screen only.
  await page.locator('.key-back').click()
  // The handler of the page that was left would have refused this press. Instead the first screen
  // gives way to the login, and the next press there closes the app.
  await page.waitForFunction(() => frames[0]?.location.pathname.endsWith('/login.html'))
  await pageIn(page, 'start')
  await page.locator('.key-back').click()
  await expect(page.locator('.window')).toHaveCount(0)
})
