// A company's storages: who sees what there, how they are kept, and what becomes of their linen when one is given up.
import { expect, test } from './fixtures'
import type { User } from './sandbox'
import { answer, ask, picker, pickerOk } from './steps'

/**
 * The entries are joined by spaces and split again in the test below, so no entry may contain a
 * space, and their order here is the order expected on the screen.
 */
const stock = '仓库管理 收货管理 客户库存 调拨出库 调拨入库 库存盘点'
const reports = '出入库统计 标签跟踪 标签统计 频率统计 使用统计 空闲统计 滞留统计'
const maker = '库存管理 调拨出库 调拨入库 出入库统计 标签统计'

/**
 * One user may stand here with several screens, since the entries depend on both: the
 * administrator gets 补货, 修改标签, 回厂校验 and 厂区滞留 on index but not on index3.
 */
const menus: [user: User, screen: string, entries: string][] = [
  ['storekeeper', 'index', `${stock} 补货 修改标签 ${reports} 厂区滞留`],
  ['driver', 'index', `${stock} 补货 修改标签 ${reports} 厂区滞留`],
  ['administrator', 'index', `${stock} 补货 标签报废 修改标签 回厂校验 ${reports} 厂区滞留`],
  ['administrator', 'index3', `${stock} 标签报废 ${reports}`],
  ['hotelStorekeeper', 'index', '标签统计 滞留统计 厂区滞留'],
  ['makerStorekeeper', 'index_fac', maker],
  ['makerOwner', 'index_fac3', maker],
]

// The title is put together from screen and user. That pair has to stay unique, because Playwright
// refuses two tests of the same title in one file.
for (const [user, screen, entries] of menus) {
  test(`on ${screen} the ${user} sees what their kind of company does in storages`, async ({
    signInAs,
    open,
    page,
  }) => {
    await signInAs(user)
    await open(`storage/${screen}`)
    // allTextContents reads once and doesn't wait, so the menu must be complete when open returns.
    // The comparison covers length and order too: an entry too many fails the test just as a
    // missing one does.
    const texts = await page.locator('.menu-group button span').allTextContents()
    expect(texts).toEqual(entries.split(' '))
  })
}

test.describe('in the app', () => {
  test.use({ shell: 'handheld' })
  test('a chip can be given a QR code', async ({ signInAs, open, client }) => {
    await signInAs('hotelStorekeeper')
    await open('storage/index')
    // The table above expects no such entry for the same user on the same screen, so it is the
    // shell that brings it.
    await expect(client.getByRole('button', { name: '标签绑定二维码' })).toBeVisible()
  })
})

test('a storage is added, changed and merged into another one, which takes over its linen', async ({
  signInAs,
  open,
  page,
  sandbox,
  expectError,
}) => {
  expectError(/ERR_/)
  // Adds up systemQty over the storage's products. The sum starts at 0, so a storage without
  // products counts as 0 instead of making reduce throw.
  const quantity = async (storageId: number) => {
    const call = '/washing/companyProductInfo/ajax/loadStorageProductInfoList'
    const { data } = await ask(page, call, { storageId })
    return data.reduce((sum: number, { systemQty }: { systemQty: number }) => sum + systemQty, 0)
  }
  await signInAs('manager')
  await open('storage/index')
  await expect(page.getByRole('button', { name: '调拨入库' }).locator('.badge')).toHaveText('2')
  await page.getByRole('button', { name: '仓库管理' }).click()
  const rows = page.locator('.list > li')
  // An array makes toHaveText check number and order as well. The later counts build on these
  // three: one added makes 4, one merged away makes 3 again.
  await expect(rows.locator('h2')).toHaveText(['主仓库', '二号库', '报废库'])

  await page.getByRole('button', { name: '添加' }).click()
  const save = page.getByRole('button', { name: '保存' })
  await page.getByLabel('仓库名称').fill('城西分库')
  await save.click()
  await answer(page, '仓库地址不能为空')
  await page.getByLabel('仓库地址').fill('余杭区澜汀路20号')
  await save.click()
  await expect(rows).toHaveCount(4)
  // A locator is looked up anew whenever it is used. Once the storage is renamed to 城西库 this one
  // matches nothing, which is why a new filter follows after the second save.
  const added = rows.filter({ hasText: '城西分库' })
  await added.getByRole('button', { name: '修改' }).click()
  await expect(page.getByLabel('仓库地址')).toHaveValue('余杭区澜汀路20号')
  await page.getByLabel('仓库名称').fill('城西库')
  await save.click()
  await expect(rows.filter({ hasText: '城西库' })).toBeVisible()

  const [main] = (await ask(page, '/storage/storageInfo/ajax/loadStorageInfoList')).data.entities
  const held = await quantity(main.storageId)
  // With nothing in the storage, the comparison at the end would hold even if no linen had moved.
  expect(held).toBeGreaterThan(0)
  await rows.filter({ hasText: '主仓库' }).getByRole('button', { name: '删除' }).click()
  const choices = page.getByRole('dialog').getByRole('radio')
  // Four storages but three choices: the one that is being deleted can't take over its own linen.
  await expect(choices).toHaveCount(3)
  const ok = page.locator('#btnTake')
  await ok.click()
  await answer(page, '请选择一个仓库')
  await page.getByRole('radio', { name: '城西库' }).check()
  // A refusal must change nothing: four rows remain, and the dialog keeps its chosen storage, so
  // that the next tap on the button needs no new choice.
  await sandbox.fault({ kind: 'refuse', path: 'updateState', message: '仓库正在盘点！' })
  await ok.click()
  await answer(page, '确定要删除吗')
  await answer(page, '仓库正在盘点！')
  await expect(rows).toHaveCount(4)
  // The next try deletes it, but its answer gets lost.
  await sandbox.fault({ kind: 'lost', path: 'updateState' })
  await ok.click()
  await answer(page, '确定要删除吗')
  // The test taps just once. The page finds out by itself that the deletion went through, says so,
  // and then goes on as after an ordinary success.
  await answer(page, '此次提交')
  await answer(page, '删除成功')
  await expect(rows.locator('h2')).toHaveText(['二号库', '报废库', '城西库'])
  const { data } = await ask(page, '/storage/storageInfo/ajax/loadStorageInfoList')
  // The third entity is 城西库, as in the headings. Being new, it must now hold exactly what 主仓库
  // held; more would mean that the linen was moved twice.
  expect(await quantity(data.entities[2].storageId)).toBe(held)
})

test('who tries again with another storage learns that the linen may have gone to the first', async ({
  signInAs,
  open,
  page,
  sandbox,
  expectError,
}) => {
  expectError(/ERR_/)
  await signInAs('manager')
  await open('storage/storageInfo/listStorageInfo')
  const rows = page.locator('.list > li')
  await rows.filter({ hasText: '二号库' }).getByRole('button', { name: '删除' }).click()
  await page.getByRole('radio', { name: '主仓库' }).check()
  // Unlike a single fault, the breakdown goes on until mend, so the page can't settle the matter
  // by itself and has to ask the user to try again.
  await sandbox.breakdown({ kind: 'lost', path: 'updateState' })
  await page.locator('#btnTake').click()
  await answer(page, '确定要删除吗')
  await answer(page, '请再试一次')
  await sandbox.mend()
  // Another storage makes this a different request from the lost one, so it can't be reported as
  // already done. The user is told what may have happened, and the list then shows that 二号库 is
  // gone.
  await page.getByRole('radio', { name: '报废库' }).check()
  await page.locator('#btnTake').click()
  await answer(page, '确定要删除吗')
  await answer(page, '先前提交的内容可能已经保存')
  await page.getByRole('button', { name: '关闭' }).click()
  await expect(rows.locator('h2')).toHaveText(['主仓库', '报废库'])
})

test('the last storage stays', async ({ signInAs, open, page }) => {
  await signInAs('hotelOwner')
  await open('storage/storageInfo/listStorageInfo')
  // A click needs exactly one match, so this line also fails if the hotel has a second storage.
  await page.getByRole('button', { name: '删除' }).click()
  await answer(page, '必须保留一个仓库')
  await expect(page.getByRole('dialog')).toHaveCount(0)
})

test('keepers are added once each, and taken away', async ({
  signInAs,
  open,
  page,
  sandbox,
  expectError,
}) => {
  expectError(/ERR_/)
  await signInAs('manager')
  await open('storage/storageInfo/listStorageStaff', { storageId: 81 })
  const rows = page.locator('.list > li')
  await expect(rows).toHaveCount(2)
  await expect(rows.first()).toContainText('吴大海(13800001006)')
  await page.getByRole('button', { name: '添加' }).click()
  const tick = (name: string) => picker(page).getByRole('checkbox', { name }).check()
  // 吴大海 is in the list already and is turned down. The picker stays open for 孙丽, and three rows at
  // the end, 2 + 1, show that he wasn't added a second time.
  await tick('吴大海')
  await pickerOk(page).click()
  await answer(page, '还不是仓管员')

  await tick('孙丽')
  await sandbox.fault({ kind: 'refuse', path: 'saveStaffStorageRefList', message: '人数已满！' })
  await pickerOk(page).click()
  await answer(page, '人数已满！')
  await expect(rows).toHaveCount(2)
  // The next one is stored, but its answer gets lost.
  await sandbox.fault({ kind: 'lost', path: 'saveStaffStorageRefList' })
  await pickerOk(page).click()
  await answer(page, '此次提交')
  await answer(page, '保存成功')
  await expect(rows).toHaveCount(3)
  await expect(picker(page).locator('body')).toHaveCount(0)

  const deletion = rows.filter({ hasText: '吴大海' }).getByRole('button', { name: '删除' })
  await sandbox.fault({ kind: 'refuse', path: 'updateState', message: '仓库正在盘点！' })
  await deletion.click()
  await answer(page, '确定要删除吗')
  // After the refusal the list is loaded again, which is done only when the next question is open.
  const call = 'loadStaffStorageRefList'
  await sandbox.fault({ kind: 'slow', path: call, delay: 1000 })
  // The wait begins before the refusal is confirmed, which sets off the loading. Begun later, it
  // could miss the response and run into its timeout.
  const loaded = page.waitForResponse((response) => response.url().includes(call))
  await answer(page, '仓库正在盘点！')
  await deletion.click()
  await loaded
  // The list has been drawn anew beneath the open question, still with all three. The question has
  // to survive that and still delete the right keeper.
  await expect(rows).toHaveCount(3)
  await answer(page, '确定要删除吗')
  await expect(rows).toHaveCount(2)
})

test('the linen of a hotel is counted by department where it has any', async ({
  signInAs,
  open,
  page,
}) => {
  await signInAs('storekeeper')
  await open('storage/productOutOrder/showCusInventory')
  await picker(page).getByText('钱江望潮').click()
  const rooms = page.getByRole('button', { name: '客房部' })
  await expect(rooms).toBeVisible()
  // Leaving without a department must show no figures, rather than those of some department or of
  // the whole hotel.
  await page.keyboard.press('Escape')
  await expect(page.getByRole('table')).toHaveCount(0)
  const chooseDept = page.getByRole('button', { name: '选择部门' })
  await chooseDept.click()
  await rooms.click()
  await expect(page.getByText('钱江望潮国际大酒店 客房部')).toBeVisible()
  // Takes the last cell of every matching row. It doesn't wait for rows, hence the check for a
  // visible first row before it is used.
  const numbers = async (row: string) =>
    (await page.locator(`${row} td:last-child`).allTextContents()).map(Number)
  await expect(page.locator('tbody tr').first()).toBeVisible()
  const [sum] = await numbers('tfoot')
  expect((await numbers('tbody')).reduce((all, each) => all + each, 0)).toBe(sum)

  // The picker's own button to close it lies where this one was.
  await page.getByRole('button', { name: '选择客户' }).dblclick({ delay: 50 })
  await picker(page).getByText('西溪云舍').click()
  await expect(page.getByText('钱江望潮')).toHaveCount(0)
  await expect(page.locator('tbody tr').first()).toBeVisible()
  // Another total shows that the table was loaded for the second hotel and isn't left over from
  // the first. This hotel has no departments, so the button to choose one goes too.
  expect(await numbers('tfoot')).not.toEqual([sum])
  await expect(chooseDept).toHaveCount(0)
})
