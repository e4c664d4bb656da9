// Without a signal, or after an update: the page itself, or a part of it, doesn't come. Nothing typed is lost by that, and
// the user learns what to do.
import { expect, test } from './fixtures'
import { answer, countDozen, picker, picture, upload } from './steps'

const order = 'washing/workOrderInfo/addWorkOrderInfo'

// These tests make requests and imports fail on purpose, so both kinds of error are announced
// before each.
test.beforeEach(({ expectError }) => {
  expectError(/ERR_/)
  expectError(/dynamically imported/)
})

// A browser can remember a failed dynamic import for as long as the page lives, so trying again
// may not help and the page has to be loaded anew.
test.describe('a calendar that the browser never asks for again', () => {
  test.beforeEach(async ({ page, signInAs, open }) => {
    await signInAs('driver')
    await open(order)
    await countDozen(page)
    // Blocked only after the order is open and filled in, since the calendar is fetched when the
    // date is clicked.
    await page.route(/assets\/calendar/, (route) => route.abort())
  })
  const day = '#orderDate'

  test('comes with the page that is loaded anew, which keeps what was typed', async ({ page }) => {
    await page.locator(day).click()
    await answer(page, '没有加载出来', '取消')
    await page.locator(day).click()
    // Lifted before the reload is accepted, so that the new page can fetch the calendar.
    await page.unroute(/assets\/calendar/)
    await answer(page, '没有加载出来', '重新加载')
    await expect(page.locator('#totalQty')).toHaveText('12')
    await page.locator(day).click()
    await expect(page.locator('.months')).toBeVisible()
  })

  test('waits for a signal', async ({ page, context }) => {
    await context.setOffline(true)
    await page.locator(day).click()
    await answer(page, '网络错误')
    // Loading the page anew would fail too without a signal, so it mustn't be offered here.
    await expect(page.getByRole('alertdialog')).toHaveCount(0)
  })
})

test('a photo that can’t be made smaller goes up as it is', async ({ page, signInAs, open }) => {
  await signInAs('driver')
  await open('company/staffInfo/editSelfInfo')
  // Without this script the picture can't be made smaller, yet the upload must go through without
  // an alert.
  await page.route(/assets\/smallPicture/, (route) => route.abort())
  await upload(page, '修改', picture('face'))
  await expect(page.locator('.portrait img')).toHaveAttribute('src', /upload\/picture/)
  await expect(page.getByRole('alertdialog')).toHaveCount(0)
})

test('what was typed outlasts a page that was loaded anew without a signal, and a form opened anew is empty', async ({
  page,
  context,
  signInAs,
  open,
}) => {
  page.on('dialog', (dialog) => dialog.accept())
  await signInAs('driver')
  await open('member/ucenter')
  await open(order)
  await countDozen(page)
  // What was typed has to be in the history entry before the reload, or there would be nothing to
  // restore.
  await page.waitForFunction(() => JSON.stringify(history.state).includes('unsaved'))
  await context.setOffline(true)
  // Offline this reload fails, and the error is swallowed because the failure is wanted. The next
  // one has the signal back.
  await page.reload().catch(() => undefined)
  await context.setOffline(false)
  await page.reload()
  await expect(page.locator('#totalQty')).toHaveText('12')
  // Going elsewhere and opening the form again makes a new visit, which mustn't take over the
  // dozen.
  await open('member/ucenter')
  await open(order)
  await expect(page.locator('#totalQty')).not.toHaveText('12')
})

test('a picker without a signal closes by itself', async ({ page, context, signInAs, open }) => {
  await signInAs('driver')
  await open(order)
  await context.setOffline(true)
  await page.locator('.choice').first().click()
  await answer(page, '网络错误')
  await expect(page.locator('.picker-dialog')).toHaveCount(0)
  await context.setOffline(false)
  // The failed attempt mustn't keep the picker from opening once the signal is back.
  await page.getByText('客户名称').click()
  await expect(picker(page).getByRole('radio').first()).toBeVisible()
})

test('a page whose own script doesn’t come says so, and loads it again', async ({
  page,
  signInAs,
}) => {
  await signInAs('manager')
  // Blocks the script of this one page, so the rest of the application still runs and can show the
  // message and the button.
  await page.route(/assets\/listDeptInfo/, (route) => route.abort())
  await page.goto('/html/company/deptInfo/listDeptInfo.html')
  await expect(page.getByText('页面没有打开，请重试')).toBeVisible()
  await page.unroute(/assets\/listDeptInfo/)
  await page.getByRole('button', { name: '重试' }).click()
  await expect(page.locator('.list-item').first()).toBeVisible()
})
