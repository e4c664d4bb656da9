// A manager decides on submitted work orders: one after the other, by ticks, or by a swipe.
import { expect, test } from './fixtures'
import { answer, approve, ask, numberOn } from './steps'

test.beforeEach(async ({ signInAs, open }) => {
  await signInAs('manager')
  await open('washing/workOrderInfo/listCheckWorkOrderInfo')
})

test('orders are decided, shown as decided, and leave the list', async ({ page }) => {
  const badge = page.locator('#uncheckWorkOrderCount')
  // The badge is read before anything is decided. The tests compare with this number, so they
  // don't depend on how many orders the sandbox holds.
  const before = await numberOn(badge)
  // Names are taken while the list is still showing, because the order that is opened leaves it
  // once decided. The part before the first space is what the order's own screen must repeat.
  const names = await page.locator('#ulUnCheckListBox h2').allInnerTexts()
  const name = page.locator('#cusComName')
  await page.locator('#ulUnCheckListBox .list-item').first().click()
  await expect(name).toContainText(names[0]!.split(' ')[0]!)

  // The wait begins before the click, as the request may leave as soon as the question has been
  // answered.
  const decided = page.waitForRequest(/saveCheckWorkResult\?/)
  await page.locator('#checkNote').fill('数量不对')
  await page.getByRole('button', { name: '不同意' }).click()
  await answer(page, '确定不同意该工单吗？', '不同意')
  const { searchParams } = new URL((await decided).url())
  // 0 stands for a refusal here; an approval sends 1, as the call in a colleague's name further
  // down does.
  expect(searchParams.get('checkState')).toBe('0')
  expect(searchParams.get('checkNote')).toBe('数量不对')

  // The screen stays on the order after the decision, and shows the note in place of the buttons.
  await expect(page.locator('#checkNoteBox')).toContainText('数量不对')
  await expect(name).toContainText(names[0]!.split(' ')[0]!)
  await expect(page.locator('#btnCheckOrder')).toBeHidden()

  await page.locator('.title-back').click()
  await expect(badge).toHaveText(String(before - 1))
  await page.locator('#btnShowSearch').click()
  await page.locator('#btnSearch').click()
  await page.getByText('已审批').click()
  const done = page.locator('#ulCheckedListBox .list-item').first()
  await expect(done).toContainText('不同意')
  await done.click()
  await expect(page.locator('#checkNoteBox')).toContainText('数量不对')
})

test('a decision whose answer got lost is there all the same', async ({
  page,
  sandbox,
  expectError,
}) => {
  await page.locator('#ulUnCheckListBox .list-item').first().click()
  expectError(/ERR_/)
  // The server receives the decision and carries it out, but its answer never arrives. The user
  // reads of a network error although the order is decided.
  await sandbox.breakdown({ kind: 'lost', path: 'saveCheckWorkResult' })
  await approve(page)
  await answer(page, '网络错误')
  await sandbox.mend()
  // Loading again must bring the server's state: the decision is shown, and can't be made a second
  // time.
  await page.reload()
  await expect(page.locator('#checkNoteBox')).toBeVisible()
  await expect(page.locator('#btnCheckOrder')).toBeHidden()
})

test('ticked orders are decided together, also those without a price', async ({
  page,
  expectError,
}) => {
  const badge = page.locator('#uncheckWorkOrderCount')
  const before = await numberOn(badge)
  await page.locator('#showdlgApplyChange').click()
  await answer(page, '请先选择要审批的工单！')

  // What is ticked in the other tab stays out of it.
  await page.getByText('已审批').click()
  // If this tick counted, the number of ids sent at the end would be eleven instead of ten.
  await page.locator('#ulCheckedListBox .tick').first().click()
  await page.getByText('待审批').first().click()
  await page.locator('#ulUnCheckListBox .tick').first().click()
  await page.locator('#showdlgApplyChange').click()
  await page.locator('#dlgApplyChange textarea').fill('核对无误')
  // The others have been forgotten.
  await page.getByRole('button', { name: '关闭' }).click()
  // This ticks the ten rows that are loaded, not all that wait: the badge drops by 10 at the end,
  // whatever it began with.
  await page.locator('#bntCheckedAll').click()
  await page.locator('#showdlgApplyChange').click()
  const agree = page.locator('#dlgApplyChange').getByRole('button', { name: '同意', exact: true })

  expectError(/status of 500/)
  const broken = { status: 500, json: { message: '系统维护中' } }
  // With `times: 1` the route answers a single request and then steps aside, so the next attempt
  // reaches the sandbox.
  await page.route(/saveCheckWorkResults/, (route) => route.fulfill(broken), { times: 1 })
  await agree.click()
  await answer(page, '', '同意')
  await answer(page, '系统维护中')
  // A failed attempt must leave the sheet open with its note, so that nothing has to be typed
  // twice.
  await expect(page.locator('#dlgApplyChange textarea')).toHaveValue('核对无误')

  // Two requests to the same address follow each other. This one makes the server ask back about a
  // product without a price; the one awaited below goes out after the user has agreed to go on,
  // and carries `confirmFlag` 1.
  const asked = page.waitForRequest(/saveCheckWorkResults\?/)
  await agree.click()
  await answer(page, '', '同意')
  await answer(page, '产品数：1', '继续审批')
  // Started any earlier, this wait would catch the first request again, and the comparison of the
  // two would be with itself.
  const sent = page.waitForRequest(/saveCheckWorkResults\?/)
  await answer(page, '确定同意这 10 张工单吗？', '同意')
  // For a server that remembers what it has answered, the same request would be a repeat.
  expect((await sent).headers().traceid).not.toBe((await asked).headers().traceid)
  const { searchParams } = new URL((await sent).url())
  expect(searchParams.get('submitIds')!.split(',')).toHaveLength(10)
  expect(searchParams.get('checkNote')).toBe('核对无误')
  expect(searchParams.get('confirmFlag')).toBe('1')
  await expect(badge).toHaveText(String(before - 10))
  await expect(page.locator('#showdlgApplyChange')).toBeVisible()
})

test('a refused row that the server asks back about is sent again alone', async ({ page }) => {
  await page.locator('#bntCheckedAll').click()
  // What is typed for the ticked ones has nothing to do with it.
  await page.locator('#showdlgApplyChange').click()
  await page.locator('#dlgApplyChange textarea').fill('核对无误')
  await page.getByRole('button', { name: '关闭' }).click()
  // The row is one of those just ticked, so a mistake would show: either the others would be sent
  // along, or the row would carry their note.
  const unpriced = page.locator('.swipe-row').filter({ hasText: '紫金学术交流中心' }).first()
  await unpriced.locator('.btn-reject').click()
  await answer(page, '', '不同意')
  await answer(page, '产品数：1', '继续审批')
  const sent = page.waitForRequest(/saveCheckWorkResult\?/)
  await answer(page, '确定不同意该工单吗？', '不同意')
  const { searchParams } = new URL((await sent).url())
  // A swipe asks for no note and sends 不同意 as its own. The text typed into the sheet, 核对无误, must
  // not turn up here.
  expect(searchParams.get('checkNote')).toBe('不同意')
  await expect(unpriced).toBeHidden()
  await page.getByText('已审批').click()
  // The row was ticked when it was refused. Its tick must not follow it into the list of decided
  // orders.
  await expect(page.locator('#ulCheckedListBox :checked')).toHaveCount(0)
})

test('what a colleague has decided meanwhile is shown, not overruled', async ({ page }) => {
  // The submit id is found only in the address that a row leads to, so it is cut out of there.
  const submitOf = async (index: number) => {
    const link = await page.locator('#ulUnCheckListBox .list-item').nth(index).getAttribute('url')
    return /submitId=(\d+)/.exec(link!)![1]
  }
  // The second row is approved behind the page's back. `confirmFlag` is sent at once, because
  // nobody is there to answer if the server asks back.
  const agree = { submitId: await submitOf(1), checkState: 1, confirmFlag: 1 }
  await ask(page, 'workOrderInfo/ajax/saveCheckWorkResult', agree)

  const badge = page.locator('#uncheckWorkOrderCount')
  // The page hasn't been reloaded, so its badge still counts the order that the colleague has
  // decided.
  const before = await numberOn(badge)
  // One row that is still open and the decided one are ticked together. The refusal must be stored
  // for neither: the badge falls by one, for the colleague's decision alone.
  for (const index of [0, 1]) {
    await page.locator('#ulUnCheckListBox').getByRole('checkbox').nth(index).check()
  }
  await page.locator('#showdlgApplyChange').click()
  await page.locator('#dlgApplyChange').getByRole('button', { name: '不同意' }).click()
  await answer(page, '确定不同意', '不同意')
  await answer(page, /审批结果 无 → .*已同意/)
  // The other one still waits.
  await expect(badge).toHaveText(String(before - 1))
})

test('pieces that were not found are named by their chips', async ({ page }) => {
  const short = page.locator('.list-item', { hasText: '少件' })
  // Rows come ten at a time, and reaching the tenth fetches the next ones. The twentieth exists
  // only after that, so the two steps can't be swapped or merged.
  await page.locator('#ulUnCheckListBox > li').nth(9).scrollIntoViewIfNeeded()
  await page.locator('#ulUnCheckListBox > li').nth(19).scrollIntoViewIfNeeded()
  await short.click()
  // The number of missing pieces and the number of chips listed in the dialog have to agree, three
  // in both places.
  await expect(page.locator('#detailCountBox .bad')).toHaveText('3')
  await page.locator('#btnCompareChips').click()
  await expect(page.locator('#dlgCompareChips .chip-code')).toHaveCount(3)
  await expect(page.locator('#dlgCompareChips .chip-code').first()).toHaveAttribute(
    'url',
    /chipCode=E2/,
  )
})

test('a list that couldn’t be renewed offers nothing until it is, nor does the bar below it', async ({
  page,
  sandbox,
  expectError,
}) => {
  const batch = page.getByRole('button', { name: '批量审批' })
  await page.getByRole('checkbox').first().check()
  // Until it has come, some of its rows may be decided on already.
  await sandbox.fault({ kind: 'slow', path: 'List', delay: 2000 })
  await page.evaluate(() => dispatchEvent(new Event('reloadList')))
  await expect(batch).toBeDisabled()
  await expect(batch).toBeEnabled()
  expectError(/ERR_/)
  await sandbox.breakdown({ kind: 'offline', path: 'List' })
  await page.evaluate(() => dispatchEvent(new Event('reloadList')))
  // Declining another attempt leaves the old rows without a valid state. The button is then gone
  // altogether, not just disabled as during loading.
  await answer(page, '列表没有更新', '取消')
  await expect(batch).toBeHidden()
  await sandbox.mend()
  await page.locator('#pullrefreshUnCheck').click()
  await expect(batch).toBeVisible()
  // The tick set at the beginning has survived both the slow and the failed renewal.
  await expect(page.getByText('已选 1')).toBeVisible()
})

test('orders of which the server tells only the least are decided all the same', async ({
  page,
  open,
}) => {
  // Anchored at both ends, the pattern hits these four names and no longer ones that contain them.
  const untold = /^(totalQty|realQty|workOrderDetailList|logList)$/
  await page.route(/loadCheckWorkOrderInfoList|loadWorkOrderInfoForCheck/, async (route) => {
    const response = await route.fetch()
    // A reviver that returns undefined removes the property, and it is called at every depth, so
    // the names also vanish from rows within rows.
    const told = JSON.parse(await response.text(), (name, value) =>
      untold.test(name) ? undefined : value,
    )
    // Handing over the original response keeps its status and headers; only the body is replaced.
    await route.fulfill({ response, json: told })
  })
  // The list was already loaded before the route existed, so it has to be opened again to come
  // without these values.
  await open('washing/workOrderInfo/listCheckWorkOrderInfo')
  await page.locator('[name=WorkOrderInfo]').first().check()
  await page.locator('#showdlgApplyChange').click()
  const sheet = page.locator('#dlgApplyChange')
  await expect(sheet).toContainText('工单数')
  // Adding up quantities that are missing would give NaN, which must not reach the sheet.
  await expect(sheet).not.toContainText('NaN')
  await approve(page, sheet)
  await expect(page.getByText('审批成功')).toBeVisible()

  await page.locator('#ulUnCheckListBox .list-item').first().click()
  await page.locator('#btnShowLogDlg').click()
  // `logList` is among the names taken out above, and yet the log must show at least one entry.
  await expect(page.locator('#logBoxForDlg li').first()).toBeVisible()
})
