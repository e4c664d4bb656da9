// Linen is moved between storages and counted: what every screen says of it has to agree.
import type { Page } from '@playwright/test'
import { expect, test } from './fixtures'
import {
  answer,
  ask,
  lay,
  nameTwoSizesAlike,
  numberOn,
  picker,
  pickerOk,
  readChips,
  reloadClient,
  rememberSled,
  withTray,
} from './steps'

/** How many pieces of a product can leave a storage, as each screen that names it is told. */
async function stockOf(page: Page, storageId: number, name: string): Promise<number> {
  const inventory = '/storage/storageProductInventory/ajax/loadStorageProductInventoryList'
  // The three answers are fetched side by side and differ in shape: two carry their rows directly
  // in `data`, the inventory carries them in `data.entities`.
  const [chips, goods, choice] = await Promise.all([
    ask(page, '/storage/productChipInfo/countStorageData', { storageId }),
    ask(page, inventory, { storageId }),
    ask(page, 'companyProductInfo/ajax/loadStorageProductInfoList', { storageId }),
  ])
  const isIt = (row: { productName?: string; product_name?: string }) =>
    (row.productName ?? row.product_name) === name
  // A product that an answer leaves out counts as 0, so a storage without it agrees with one that
  // lists it at zero.
  const told = [
    chips.data.find(isIt)?.notoutcnt ?? 0,
    goods.data.entities.find(isIt)?.systemQty ?? 0,
    choice.data.find(isIt)?.systemQty ?? 0,
  ]
  // Equal numbers collapse in the set: 35, 35, 35 leaves one, while 35, 60, 35 leaves two and
  // fails with the product's name and all three numbers.
  expect(new Set(told).size, `${name}: ${told}`).toBe(1)
  return told[0]
}

test('linen moves to another storage, and is in neither on its way', async ({
  signInAs,
  open,
  page,
  sandbox,
  expectError,
}) => {
  expectError(/ERR_/)
  const names = ['浴袍', '台布']
  const stock = async () => {
    // Storage first, then product: bathrobes and tablecloths in 81, then the same two in 82. Every
    // array compared below follows this order.
    const all = [81, 82].flatMap((storage) => names.map((name) => stockOf(page, storage, name)))
    return Promise.all(all)
  }
  await signInAs('storekeeper')
  await open('storage/index')
  const before = await stock()
  expect(before).toEqual([60, 200, 0, 0])

  await page.getByRole('button', { name: '调拨出库' }).click()
  await page.getByRole('button', { name: '添加' }).click()
  const add = page.getByRole('button', { name: '新增品类' })
  await add.click()
  // Without a storage to take from there is nothing to choose. Once the message is answered, the
  // picker for that storage is expected to open without another tap.
  await answer(page, '请先选择出库仓库')
  await picker(page).getByText('二号库').click()
  const lines = page.locator('.entry-lines li')
  const choose = async (...wanted: string[]) => {
    await add.click()
    for (const name of wanted) await picker(page).getByRole('checkbox', { name }).check()
    await pickerOk(page).click()
    // Waits for the lines, because the quantities below are addressed by their position.
    await expect(lines).toHaveCount(wanted.length)
  }
  await page.locator('#outStorageName').click()
  await picker(page).getByText('主仓库').click()
  await choose(...names)
  const quantity = (index: number) => lines.nth(index).getByLabel('数量')
  const types = async (index: number, text: string) => {
    await quantity(index).fill(text)
    // The stock is checked against a finished entry, so the field has to be left before the
    // message can be expected.
    await quantity(index).blur()
  }
  // One more than the 200 in stock is refused and the field emptied; exactly 200 is accepted,
  // which later leaves 0.
  await types(1, '201')
  await answer(page, '数量不能大于库存')
  await expect(quantity(1)).toHaveValue('')
  await types(1, '200')
  await types(0, '25')
  const save = page.getByRole('button', { name: '保存' })
  await page.locator('#inStorageName').click()
  await picker(page).getByText('主仓库').click()
  await save.click()
  await answer(page, '出库仓库和入库仓库不能相同')
  await page.locator('#inStorageName').click()
  await picker(page).getByText('二号库').click()
  await save.click()

  const first = page.locator('.list > li .list-item').first()
  await expect(first).toContainText('待调出')
  // 25 bathrobes and 200 tablecloths. Saving alone takes nothing from the stock; only sending out
  // does.
  await expect(first).toContainText('225')
  expect(await stock()).toEqual(before)
  await first.click()
  const sendOut = page.getByRole('button', { name: '确定调出' })
  // A hasty double tap must lead to one question and one deduction. Two such dialogs at once would
  // make the locator in `answer` ambiguous, and a second deduction would show in the stock.
  await sendOut.dblclick()
  await answer(page, '确定要调出数据吗')
  await answer(page, '调出成功，库存已扣减')
  await expect(page.getByText('待入库')).toBeVisible()
  await expect(sendOut).toBeHidden()
  // 60 − 25 = 35 and 200 − 200 = 0, while the receiving storage still has nothing: the linen is on
  // its way.
  expect(await stock()).toEqual([35, 0, 0, 0])

  await open('storage/index')
  await page.getByRole('button', { name: '调拨入库' }).click()
  // The locator is looked up anew at each use, so here it finds the first row of the incoming
  // list.
  await first.click()
  const bookIn = page.getByRole('button', { name: '入库' })
  // Has to be set before the tap that sends the call. The extra message is answered before success
  // is reported, and the stock afterwards shows that the transfer was booked once: 25 and 200, not
  // 50 and 400.
  await sandbox.fault({ kind: 'lost', path: 'saveFromTransferOrder' })
  await bookIn.click()
  await answer(page, '确定要入库吗')
  await answer(page, '此次提交')
  await answer(page, '入库成功')
  await expect(bookIn).toBeHidden()
  expect(await stock()).toEqual([35, 0, 25, 200])
  await open('storage/storageProductInventory', { storageId: 82 })
  await expect(page.getByRole('row', { name: '台布' })).toHaveText(/台布\s*200\s*200\s*0\s*0/)
})

test.describe('on the handheld', () => {
  test.use(withTray)
  // Single steps in here may wait up to 60 seconds, so the whole test needs more than that.
  test.setTimeout(120_000)

  test('the linen of a hotel is counted and corrected, which changes no stock', async ({
    signInAs,
    open,
    page,
    client,
    sandbox,
  }) => {
    // It takes effect only in pages that load afterwards, hence before signing in.
    await rememberSled(page)
    await signInAs('storekeeper')
    await open('storage/stgCheckOrderInfo/listStgCheckOrderInfo')
    const hotel = '杭州钱江望潮国际大酒店'
    const [before] = (await ask(page, '/storage/stgCheckOrderInfo/loadStgCheckOrderInfoList')).data
      .entities
    const { cusComId, cusDeptId } = before
    const inventory = () =>
      ask(page, '/storage/storageProductInventory/ajax/loadCustomerInventory', {
        cusComId,
        cusDeptId,
      })
    const has = await inventory()
    // Two empty inventories would be equal as well, and the comparison at the end would prove
    // nothing.
    expect(has.data.length).toBeGreaterThan(0)

    await client.getByRole('button', { name: '添加' }).click()
    await lay(page, `${hotel} · 使用中`, 9)
    // From here on two products share the name 浴巾, so only the size tells their lines apart. They
    // must not be merged into one.
    await nameTwoSizesAlike(sandbox)
    await client.locator('#btnGetTagList').click()
    const lines = client.locator('.entry-lines li')
    await expect(lines).toHaveCount(7, { timeout: 60_000 })
    await expect(lines.filter({ hasText: '浴巾 35×75cm 白' })).toHaveCount(1)
    const counted = lines.first().getByLabel('盘点数')
    await expect(counted).toHaveValue('2')
    await counted.fill('')
    await client.locator('#btnSave').click()
    // Both omissions are named in a single message.
    await answer(client, /客户名称不能为空\s*盘点数不能为空/)
    await client.locator('#cusComName').click()
    await picker(client).getByText(hotel).click()
    await client.locator('#cusDeptName').click()
    await client.getByRole('button', { name: '客房部' }).click()
    await counted.fill('5')
    // The phone is locked in between, and the reading is looked up again.
    await reloadClient(page)
    await expect(client.locator('#tagQty')).toHaveText('9')
    // The typed 5 has to survive the reload, not fall back to the 2 that was read.
    await expect(counted).toHaveValue('5')
    // Another count is found in that line.
    await lay(page, '杭州西溪云舍酒店 · 使用中', 1)
    await readChips(page, client, 10)
    // The tenth piece belongs to the first line: 2 + 1 = 3. A new reading replaces the typed 5,
    // which is therefore typed again.
    await expect(counted).toHaveValue('3')
    await counted.fill('5')
    await client.locator('#btnSave').click()
    await answer(client, '保存成功')

    const rows = client.locator('.list > li')
    const row = rows.first()
    await expect(row).toContainText(`${hotel} 客房部`)
    // Ten pieces were read, and the first line was corrected from 3 to 5: 10 − 3 + 5 = 12.
    await expect(row).toContainText('盘点总数：12')
    await sandbox.fault({ kind: 'refuse', path: 'updateCheckState', message: '没有权限！' })
    const approve = row.getByRole('button', { name: '审核' })
    // The refused approval has to leave the button in place, so that the second round can succeed
    // with it.
    for (const message of ['没有权限！', '审批成功']) {
      await approve.click()
      await answer(client, '确定要审核')
      await answer(client, message)
    }
    await expect(row.getByRole('button')).toHaveCount(0)
    await row.locator('.list-item').click()
    // What was read stands beside what was entered.
    await expect(client.locator('tbody tr').first()).toHaveText(/3\s*5/)
    await expect(client.getByRole('button', { name: '审核' })).toHaveCount(0)
    expect(await inventory()).toEqual(has)
  })

  test('a transfer that somebody else has deleted leads back to those that wait, and counts no more', async ({
    signInAs,
    open,
    page,
    client,
  }) => {
    await signInAs('storekeeper')
    await open('storage/index')
    const entry = client.getByRole('button', { name: '调拨入库' })
    const count = await numberOn(entry.locator('.badge'))
    await entry.click()
    const rows = client.locator('.list > li')
    await expect(rows).toHaveCount(count)
    await rows.first().locator('.list-item').click()
    const bookIn = client.getByRole('button', { name: '入库' })
    // The transfer has to be open on the screen before it is deleted behind its back.
    await expect(bookIn).toBeVisible()
    const calls = '/storage/storageTransferOrderInfo'
    const waiting = await ask(page, `${calls}/loadStorageTransferOrderInfoList`, {
      orderState: 1,
      self: 1,
    })
    // This goes straight to the server, so the screen still offers the button. The first entity
    // has to be the transfer opened from the first row.
    await ask(page, `${calls}/updateState`, { id: waiting.data.entities[0].id, state: 3 })
    await bookIn.click()
    await answer(client, '确定要入库吗')
    await answer(client, '调拨单不存在')
    await expect(rows).toHaveCount(count - 1)
    await page.locator('.key-back').click()
    // The text has to match in full: with 3 waiting before, the entry ends in 2; with only 1, the
    // number disappears instead of showing 0.
    await expect(entry).toHaveText(count > 1 ? `调拨入库${count - 1}` : '调拨入库')
  })
})
