// What everybody may read: articles, and the slide show about the platform.
import type { Page } from '@playwright/test'
import { expect, type Shell, test } from './fixtures'

test('an article with hostile markup shows its text and runs nothing', async ({ open, page }) => {
  const picture = '/static/images/logo.png'
  // The pieces that could run a script write different numbers into window.hacked, from 1 for the
  // script element to 6 for the link's address, so the value in a failed run tells which of them
  // ran last.
  const content = `<h2>洗涤 <b>须知</b></h2>
    <script>window.hacked = 1</script>
    <img src="${picture}" onload="window.hacked = 2">
    <svg onload="window.hacked = 3"></svg>
    <iframe srcdoc="<script>parent.hacked = 4</script>"></iframe>
    <form action="https://example.com"><p url="javascript:window.hacked=5">点我</p></form>
    <a href="javascript:window.hacked=6">也点我</a>
    <div style="width:760px">这一段写在宽屏上</div>
    <div style="position:fixed;top:0;right:0;bottom:0;left:0;z-index:9999">盖住一切</div>`
  const data = { articleId: 51, title: '须知 <i>一</i>', summary: '', url: '', content }
  await page.route('**/loadArticleInfo?*', (route) => route.fulfill({ json: { state: 0, data } }))
  await open('cms/articleInfo/showArticleInfo', { articleId: 51 })

  // The tags in the title have to stand there as characters: the title is plain text, unlike the
  // content, whose heading is found below as real markup.
  await expect(page).toHaveTitle(data.title)
  await expect(page.getByRole('heading', { name: '洗涤 须知' })).toBeVisible()
  // `complete` turns true once loading is over. Asked earlier, window.hacked could be unset merely
  // because the picture had not come yet.
  await expect(page.locator('article img')).toHaveJSProperty('complete', true)
  for (const text of ['点我', '也点我']) {
    // The click goes straight to the element, whatever lies on top of it at that point of the
    // screen. `exact` is needed because 点我 is also a part of 也点我.
    await page.getByText(text, { exact: true }).dispatchEvent('click')
  }
  expect(await page.evaluate(() => (window as { hacked?: number }).hacked)).toBeUndefined()
  const wide = await page.getByText('这一段写在宽屏上').boundingBox()
  expect(wide!.x + wide!.width).toBeLessThan(390)
  // What wants to lie over the page stays in the article: the way back can be tapped.
  await page.getByRole('button', { name: '返回' }).click({ trial: true })
  await page.locator('article img').dispatchEvent('click')
  await expect(page.locator('.pswp img').first()).toHaveAttribute('src', new RegExp(picture))
})

test('guests find the articles, and one that leads elsewhere', async ({ open, page }) => {
  await open('member/login')
  await page.getByText('帮助与分享').click()
  const row = page.getByRole('link', { name: '怎样让配货数量不出错' })
  await expect(row).toContainText(
    '洗净的布草按捆入库，配货时扫描整捆，系统会核对合同数、欠数和推荐数。...',
  )
  await row.click()
  await expect(page.getByText('每捆不超过十件')).toBeVisible()
  await page.goBack()
  await page.getByText('认识一下我们').click()
  await page.waitForURL('**/cms/intro.html?*')
})

test('the way back from a shared article leads a guest to the sign-in', async ({ open, page }) => {
  await open('cms/articleInfo/showArticleInfo', { articleId: 52 })
  await page.getByRole('button', { name: '返回' }).click()
  await page.waitForURL('**/member/login.html*')
})

/** A finger comes down, moves and lifts. */
async function swipe(page: Page, by: number) {
  // Playwright's own touchscreen can tap but not drag, so the touches go through Chromium's
  // protocol, and the swipes need a Chromium browser.
  const session = await page.context().newCDPSession(page)
  const touch = (type: 'touchStart' | 'touchMove' | 'touchEnd', y?: number) =>
    session.send('Input.dispatchTouchEvent', {
      type,
      touchPoints: y === undefined ? [] : [{ x: 200, y }],
    })
  await touch('touchStart', 400)
  // With `by` at -75 the finger goes from 400 to 377.5, 347.5 and 325: a negative number means
  // upwards.
  for (const part of [0.3, 0.7, 1]) await touch('touchMove', 400 + by * part)
  await touch('touchEnd')
  await session.detach()
}

for (const shell of ['browser', 'wechat', 'handheld'] satisfies Shell[]) {
  test.describe(shell, () => {
    test.use({ shell })

    test('the slide show is turned by touch', async ({ open, page, client }) => {
      await open('cms/intro')
      const heading = client.getByRole('heading')
      const hint = client.locator('#hint')
      await expect(heading).toHaveText('布草洗涤管理系统')
      // The rows build on each other and can't change places. A way of 75 pixels turns nothing,
      // one of 90 does. Backwards from the first slide comes the last, which has no hint, and the
      // hint is still missing when the first slide is reached again from there.
      for (const [by, shown, hasHint] of [
        [-75, '布草洗涤管理系统', true],
        [-90, '扫一扫，数得清', true],
        [90, '布草洗涤管理系统', true],
        [90, '关注我们', false],
        [-90, '布草洗涤管理系统', false],
        [-90, '扫一扫，数得清', true],
      ] as const) {
        await swipe(page, by)
        await expect(heading).toHaveText(shown)
        await expect(hint).toBeVisible({ visible: hasHint })
      }
    })
  })
}

test('music begins with the first touch, and its button stops it', async ({ open, page }) => {
  await page.addInitScript(() => {
    const { AudioContext } = window
    // The page's sound can't be reached from outside, so this subclass leaves the context on
    // window as soon as one is made. It has to be in place before the page's own scripts run.
    window.AudioContext = class extends AudioContext {
      constructor() {
        super()
        Object.assign(window, { sound: this })
      }
    }
  })
  const sound = () => page.evaluate(() => (window as { sound?: AudioContext }).sound?.state)
  await open('cms/intro')
  expect(await sound()).toBeUndefined()
  // Twenty pixels are too few to turn a slide, but they are a touch.
  await swipe(page, -20)
  await expect.poll(sound).toBe('running')
  const button = page.getByRole('button', { name: '音乐' })
  await button.tap()
  await expect.poll(sound).toBe('suspended')
  await button.tap()
  await expect.poll(sound).toBe('running')
})

test.describe('in WeChat', () => {
  test.use({ shell: 'wechat' })

  test('pages are shared with their words, and name who shares them', async ({
    signInAs,
    open,
    page,
    sandbox,
  }) => {
    const card = async (words: string[]) => {
      const shown = page.getByText('分享给朋友')
      await expect(async () => {
        // Both steps are repeated together: the call throws while the bridge is missing, and it
        // may come before the page is ready for it. The short wait of 200 ms lets the next try
        // follow soon.
        await page.evaluate(() => (window.WeixinJSBridge as unknown as { share(): void }).share())
        await expect(shown).toBeVisible({ timeout: 200 })
      }).toPass()
      await expect(shown).toHaveText(['分享给朋友', ...words].join('\n'))
    }
    await signInAs('manager')
    await sandbox.fault({ kind: 'slow', path: 'loadArticleInfo', delay: 1500 })
    await open('cms/articleInfo/showArticleInfo', { articleId: 52 }, { beforeAnswers: true })
    await card([
      '怎样让配货数量不出错 - 布草洗涤管理系统',
      '洗净的布草按捆入库，配货时扫描整捆，系统会核对合同数、欠数和推荐数。',
      page.url(),
    ])
    await open('cms/intro')
    // Unlike the article's card, this one adds to the address who shares it. The same 7002 has to
    // be in the picture of the code below.
    await card(['平台介绍', '布草洗涤管理平台介绍', `${page.url()}?stfid=7002&comid=101`])
    await expect(page.locator('#imgQrCode')).toHaveAttribute('src', /7002/)
  })
})
