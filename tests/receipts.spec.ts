// Linen comes into a storage: the lists of what came, and what a deletion does to the stock.
import type { Page } from '@playwright/test'
import { expect, test } from './fixtures'
import {
  answer,
  ask,
  lay,
  picker,
  pickerOk,
  readChips,
  reloadClient,
  rememberSled,
  takeAway,
  withTray,
  workOrders,
} from './steps'

/** How many pieces of a product lie in a storage. */
const stockOf = async (page: Page, storageId: number, productName: string) => {
  const call = '/storage/storageProductInventory/ajax/loadStorageProductInventoryList'
  const { data } = await ask(page, call, { storageId, pageSize: -1 })
  // The name has to match exactly, and a storage without such an entry gives undefined, not 0. A
  // caller that expects nothing to be left has to accept both.
  return data.entities.find((each: { productName: string }) => each.productName === productName)
    ?.totalQty
}

test('a receipt is found, read and taken back; linen that is in use stays', async ({
  signInAs,
  open,
  page,
  sandbox,
  expectError,
}) => {
  expectError(/ERR_/)
  await signInAs('storekeeper')
  await open('storage/productInOrder/listProductInOrder', { storageId: 81 })
  // A locator is looked up anew at each use, so after a deletion rows.first() is whatever then
  // heads the list. The deletions below rely on the order of the rows.
  const rows = page.locator('.list > li')
  await expect(rows.first()).toContainText('餐厅布草')
  // The stock equals the 200 pieces that the receipt itself lists below. Taking this receipt back
  // therefore has to leave nothing of the product: 200 - 200.
  expect(await stockOf(page, 81, '台布')).toBe(200)
  await rows.first().locator('.list-item').click()
  await expect(page.locator('tbody tr')).toHaveText([/台布.*200/, /口布/, /椅套/, /毛毯/, /工作服/])
  await page.goBack()

  // The second receipt is refused after the question has been confirmed, so two messages have to
  // be answered in this order. Nothing leaves the list here, and rows.first() is still the receipt
  // that was looked at above.
  await rows.nth(1).getByRole('button', { name: '删除' }).click()
  await answer(page, '确定要删除吗')
  await answer(page, '已经使用，不能删除')
  // It stops after the confirmation, because what follows differs: a network error the first time,
  // a receipt that no longer exists the second time.
  const remove = async () => {
    await rows.first().getByRole('button', { name: '删除' }).click()
    await answer(page, '确定要删除吗')
  }
  // A breakdown lasts until mend(), so the user gets to see the error. The deletion itself has
  // reached the server, which is why the second attempt finds no receipt any more.
  await sandbox.breakdown({ kind: 'lost', path: 'productInOrder/ajax/updateState' })
  await remove()
  await answer(page, '网络错误')
  await sandbox.mend()
  // Who tries again isn’t left with a mere refusal.
  await remove()
  await answer(page, /不存在.*可能已经保存/s)
  await expect(page.getByText('餐厅布草')).toHaveCount(0)
  expect(await stockOf(page, 81, '台布')).toBeFalsy()
})

test('linen that was bought is written down by hand, each product once', async ({
  signInAs,
  open,
  page,
  sandbox,
  expectError,
}) => {
  expectError(/ERR_/)
  await signInAs('storekeeper')
  await open('storage/productInOrder/listProductInOrder', { storageId: 82 })
  await page.getByRole('button', { name: '更多' }).click()
  await page.getByText('采购入库（手工填写）').click()
  const save = page.getByRole('button', { name: '保存' })
  await save.click()
  await answer(page, '仓库名称不能为空')
  await page.getByLabel('仓库名称').click()
  await picker(page).getByText('二号库').click()
  // All names are ticked within one opening of the picker and confirmed together. Calling it twice
  // therefore tests adding to lines that are already there.
  const add = async (...names: string[]) => {
    await page.getByRole('button', { name: '新增品类' }).click()
    for (const name of names) await picker(page).getByRole('checkbox', { name }).check()
    await pickerOk(page).click()
  }
  await add('台布', '口布', '毛毯')
  // 毛毯 is picked a second time. Three picks and then two must give four lines, with the new
  // product at the end.
  await add('毛毯', '椅套')
  const lines = page.locator('.entry-lines li')
  await expect(lines).toHaveText([/台布/, /口布/, /毛毯/, /椅套/])
  // Removing the second line moves the later ones up. The counts 12, 7 and 5 filled in by index
  // below thus belong to 台布, 毛毯 and 椅套, the order in which the stock is compared at the end.
  await lines.nth(1).getByRole('button', { name: '删除' }).click()
  await answer(page, '确定要删除吗')
  for (const [index, count] of ['12', '7', '5'].entries()) {
    await lines.nth(index).getByLabel('数量').fill(count)
  }
  // As a Chinese keyboard writes it.
  await lines.first().getByLabel('单价').fill('75。5')

  await sandbox.fault({ kind: 'refuse', path: 'saveManualOrder', message: '仓库正在盘点！' })
  await save.click()
  await answer(page, '仓库正在盘点！')
  // What was typed has to outlive both the refusal and a reload. The price comes back with an
  // ordinary point, 75.5, so it is the corrected number that is kept.
  await page.reload()
  await expect(lines.first().getByLabel('单价')).toHaveValue('75.5')
  await expect(lines.nth(1).getByLabel('数量')).toHaveValue('7')
  // Unlike a breakdown, a fault strikes once and needs no mend(). One click is enough here: the
  // message about this submission comes without the user saving again, and success follows.
  await sandbox.fault({ kind: 'lost', path: 'saveManualOrder' })
  await save.click()
  await answer(page, '此次提交')
  await answer(page, '保存成功')
  await expect(page.locator('.list > li').first()).toContainText('24')
  // The receipt shows 12 + 7 + 5 = 24 pieces, and the stock must agree product by product. Had the
  // submission with the lost answer been booked twice, it would be 24, 14 and 10.
  expect(
    await Promise.all(['台布', '毛毯', '椅套'].map((name) => stockOf(page, 82, name))),
  ).toEqual([12, 7, 5])
})

test.describe('on the handheld', () => {
  test.use(withTray)
  test.setTimeout(120_000)
  // For waits that hang on a reading or a save at the device. It has to stay below the 120 seconds
  // that a whole test gets, or the test would time out before the wait can say what it missed.
  const atDevices = { timeout: 60_000 }
  test.beforeEach(({ page }) => rememberSled(page))

  test('the chips of new linen are registered; those that are known stay what they are', async ({
    signInAs,
    open,
    page,
    client,
  }) => {
    await signInAs('storekeeper')
    await open('storage/productInOrder/listProductInOrder', { storageId: 82 })
    // Noted before anything is scanned and compared at the very end, so the test depends on no
    // fixed number, only on this stock not changing.
    const before = await stockOf(page, 81, '浴袍')
    // Opens a new receipt by scanning and chooses its product. The exact match keeps out products
    // whose names merely contain the one asked for.
    const begin = async (product: string) => {
      await client.getByRole('button', { name: '更多' }).click()
      await client.getByText('采购入库（扫描标签）').click()
      await client.locator('#productName').click()
      await picker(client).getByText('共享单品类').click()
      await picker(client).getByText(product, { exact: true }).click()
    }
    // The sled still holds the pieces of a receipt that is given up, and the next one says so.
    await begin('浴巾')
    await lay(page, '杭州西溪云舍酒店 · 使用中', 4)
    await readChips(page, client, 4)
    await client.getByRole('button', { name: '返回' }).click()
    await answer(client, '还没有保存')
    // This empties the tray, not the memory of the sled: the four pieces turn up again in the next
    // reading.
    await page.getByRole('button', { name: '拿走' }).click()
    await begin('浴袍')
    await lay(page, '没有登记的芯片', 10)
    await lay(page, '杭州净澜布草洗涤有限公司 · 主仓库', 3)
    // 4 pieces remembered from the abandoned receipt, 10 without registration and 3 from the main
    // storage make 17. The page has to tell the user about those 4.
    await readChips(page, client, 17)
    await expect(client.getByText('其中 4 件之前读过')).toBeVisible()
    await client.locator('#btnClearTags').click()
    // After clearing, pulling the trigger reads what lies on the tray now. The first four are no
    // longer there, so 10 + 3 = 13 remain.
    await page.getByRole('button', { name: '扣扳机' }).first().click()
    await readChips(page, client, 13)
    // The phone is locked in between.
    await reloadClient(page)
    await expect(client.locator('#tagQty')).toHaveText('13')
    await client.locator('#btnSave').click()
    // Of the 13 pieces the 3 that were already registered are left out and reported, and 10 are
    // booked.
    await answer(client, '未添加到入库信息中：3')
    await expect(client.locator('.list > li').first()).toContainText('10')
    expect(await stockOf(page, 82, '浴袍')).toBe(10)
    expect(await stockOf(page, 81, '浴袍')).toBe(before)
  })

  test('what was scanned while the phone was locked comes with the next reading', async ({
    signInAs,
    open,
    page,
    client,
  }) => {
    await signInAs('storekeeper')
    await open('storage/productInOrder/addProductInOrderByBle', { storageId: 82 })
    await client.locator('#productName').click()
    await picker(client).getByText('共享单品类').click()
    await picker(client).getByText('1.8米床单', { exact: true }).click()
    await lay(page, '杭州净澜布草洗涤有限公司 · 主仓库', 1)
    await readChips(page, client, 1)
    await reloadClient(page)
    await lay(page, '杭州净澜布草洗涤有限公司 · 主仓库', 3)
    await readChips(page, client, 3)
    // One piece before the reload and three of the same group after it have to show as 3, not as
    // 4.
    await expect(client.locator('#tagQty')).toHaveText('3')
  })

  test('a maker books in one batch after the other, also when an answer gets lost', async ({
    signInAs,
    open,
    page,
    client,
    sandbox,
    expectError,
  }) => {
    expectError(/ERR_/)
    await signInAs('makerStorekeeper')
    await open('storage/productInOrder/addProductInOrderFacByBle', { storageId: 87 })
    await client.locator('#productName').click()
    await picker(client).getByText('浴巾', { exact: true }).click()
    await client.locator('#price').fill('31')
    // Product and price are set once, before the loop, because both have to last from one batch to
    // the next. The first batch loses the answer to its save, the second goes through undisturbed.
    for (const count of [4, 6]) {
      await lay(page, '没有登记的芯片', count)
      await readChips(page, client, count)
      await expect(client.locator('#tagQty')).toHaveText(String(count))
      if (count === 4) {
        await sandbox.breakdown({ kind: 'lost', path: 'saveProductInOrderFac' })
      }
      await client.locator('#btnSave').click()
      if (count === 4) {
        await answer(client, '请再试一次')
        // This must come before the second click, otherwise that save would lose its answer too.
        await sandbox.mend()
        // The same once more: the server knows it again.
        await client.locator('#btnSave').click()
        await answer(client, '已经保存成功')
      }
      await client.getByText('保存成功').waitFor(atDevices)
      await expect(client.locator('#tagQty')).toHaveText('0')
      // The saved pieces have to leave the tray, or the next reading would mix them with the six
      // new ones.
      await takeAway(page)
      // The phone is locked between two batches.
      await reloadClient(page)
      await expect(client.locator('#productName')).toHaveValue('浴巾')
      await expect(client.locator('#price')).toHaveValue('31')
    }
    // 4 + 6 pieces. A first batch booked once per click would make it 14.
    expect(await stockOf(page, 87, '浴巾')).toBe(10)
  })

  test('linen that a maker doesn’t know yet comes in as what the user says', async ({
    signInAs,
    open,
    page,
    client,
  }) => {
    await signInAs('makerStorekeeper')
    await open('storage/productInOrder/addProductInOrderFacRepeatByBle')
    await client.locator('#storageName').click()
    await picker(client).getByText('成品库').click()
    await lay(page, '没有登记的芯片', 4)
    await client.locator('#btnGetTagList').click()
    // The message about unknown pieces has to be answered first; after that the user can choose
    // the product they are to come in as.
    await client.getByText('存在未入总库的标签').waitFor(atDevices)
    await answer(client)
    await client.getByRole('button', { name: '选择入库品类' }).click()
    await picker(client).getByText('系统品类').click()
    await picker(client).getByText('泳池巾').click()
    await client.locator('#btnSave').click()
    // No message of success is awaited here, so a single query might overtake the save. Polling
    // asks again until the four pieces are there.
    await expect.poll(() => stockOf(page, 86, '泳池巾')).toBe(4)
  })

  test('what a customer gives back lies in the storage, unless some of it is unknown', async ({
    signInAs,
    open,
    page,
    client,
    sandbox,
    expectError,
  }) => {
    expectError(/ERR_/)
    await signInAs('storekeeper')
    await open('storage/productInOrder/addProductInOrderFromHotel')
    await client.locator('#storageName').click()
    await picker(client).getByText('二号库').click()
    await client.locator('#cusComName').click()
    await picker(client).getByText('钱江望潮').click()
    await client.locator('#cusDeptName').click()
    await client.getByRole('button', { name: '客房部' }).click()
    await lay(page, '没有登记的芯片', 1)
    await client.locator('#btnGetTagList').click()
    await client.getByText('存在未入库的标签').waitFor(atDevices)
    await answer(client)
    // One unknown piece is enough for the whole reading to be dropped. The count stays at 0, and
    // saving is turned down for want of pieces.
    await expect(client.locator('#tagQty')).toHaveText('0')
    await client.locator('#btnSave').click()
    await answer(client, '请先扫描标签')

    // The unknown piece has to go first, as it would spoil the next reading as well. Then 7 pieces
    // of the chosen customer and 1 of another make 8.
    await takeAway(page)
    await lay(page, '杭州钱江望潮国际大酒店 · 使用中', 7)
    await lay(page, '杭州西溪云舍酒店 · 使用中', 1)
    await readChips(page, client, 8)
    // Ticked before saving, as the work order checked at the end is asked for here. It must hold
    // all 8 pieces, the other customer's included.
    await client.getByLabel('收货工单').check()
    await sandbox.breakdown({ kind: 'lost', path: 'saveProductInOrderFromHotel' })
    await client.locator('#btnSave').click()
    await answer(client, '请再试一次')
    await sandbox.mend()
    await client.locator('#btnSave').click()
    await answer(client, '已经保存成功')
    // The next reading has none of it.
    await answer(client, '保存成功')
    await expect(page.getByText('0 个标签')).toHaveCount(2)
    const orders = await workOrders(page, { showAll: 1 })
    expect(
      orders.some(({ totalQty, cusDeptName }) => totalQty === 8 && cusDeptName === '客房部'),
    ).toBe(true)
    expect(await stockOf(page, 82, '浴袍')).toBe(1)
  })
  test('worn linen is written off, and is unknown from then on', async ({
    signInAs,
    open,
    page,
    client,
    sandbox,
  }) => {
    await signInAs('administrator')
    await open('storage/productChipInfo/disableChips')
    const save = async (question: string | RegExp = '确定要报废这些标签吗') => {
      // Two quick taps ask once.
      await client.locator('#btnSave').evaluate((button: HTMLElement) => {
        button.click()
        button.click()
      })
      await answer(client, question)
    }
    await save()
    await answer(client, '没有获取到标签')
    await lay(page, '杭州净澜布草洗涤有限公司 · 报废库', 21)
    await lay(page, '没有登记的芯片', 2)
    const lines = client.locator('.read-lines li')
    // Waits for some line instead of a number of lines, since the two readings below end with
    // different numbers.
    const read = async () => {
      await client.locator('#btnGetTagList').click()
      await expect(lines.last()).toBeVisible(atDevices)
    }
    await read()
    // The 21 + 2 pieces are grouped by product, and the unknown ones share a line of their own.
    await expect(lines).toHaveCount(8)
    await client.getByLabel('备注').fill('破损')
    await sandbox.fault({ kind: 'refuse', path: 'updateStateByChipCodes', message: '没有权限！' })
    await save()
    await answer(client, '没有权限！')
    // The refused save has lost nothing: without another reading, the question still names 23
    // pieces, with 3 and 2 of them under the products given here.
    await save(/共 23 件.*浴袍\(3\).*未知品类\(2\)/s)
    await client.getByText('保存成功').waitFor()
    await expect(lines).toHaveCount(0)
    await expect(client.getByLabel('备注')).toHaveValue('')
    // The pieces still lie on the tray and are read again. The 21 written off now count as unknown
    // like the other 2, hence a single line with 23.
    await page.getByRole('button', { name: '扣扳机' }).first().click()
    await read()
    await expect(lines).toHaveText(['未知品类(23)'])
  })
  test('a printed QR code stands for the piece whose chip is read', async ({
    signInAs,
    open,
    page,
    client,
  }) => {
    await signInAs('storekeeper')
    await open('sys/sysQrCode/bindSysQrCode')
    // Enters a code through the simulated camera and saves. Waiting until the code stands in the
    // field keeps the save from going out without it; the outcome is left to the caller.
    const bind = async (code: string) => {
      await client.locator('#id').click()
      await client.getByLabel('摄像头看到的编码').fill(code)
      await client.getByRole('button', { name: '对准摄像头' }).click()
      await expect(client.locator('#id')).toHaveValue(code)
      await client.locator('#btnSave').click()
    }
    await lay(page, '杭州净澜布草洗涤有限公司 · 报废库', 1)
    await client.locator('#btnGetTagList').click()
    await expect(client.locator('#chipCode')).toHaveValue(/^E2806894\w{16}$/, atDevices)
    await bind('nobody issued this')
    await answer(client, '二维码不存在')
    // The phone is locked in between.
    await reloadClient(page)
    await expect(client.locator('#tagQty')).toHaveText('1')
    await bind('QR00000009')
    await client.getByText('绑定成功').waitFor()
    await expect(client.locator('#chipCode')).toHaveValue('')
    await expect(client.locator('#id')).toHaveValue('')
    const { data } = await ask(page, '/sys/sysQrCode/ajax/loadSysQrCode', { id: 'QR00000009' })
    expect(data.chipCode).toMatch(/^E2806894/)
    // A code that no reader knows is the server's to judge.
    await client.locator('#chipCode').fill('A-17')
    // The wait is set up before the save and awaited after it, otherwise the request could pass
    // unnoticed. Its form data shows that the typed code is sent as it stands.
    const typed = page.waitForRequest(/bindChipCode/)
    await bind('QR00000010')
    expect(new URLSearchParams((await typed).postData()!).get('chipCode')).toBe('A-17')
    await client.getByText('绑定成功').waitFor()
    await page.getByRole('button', { name: '拿走' }).click()
    await lay(page, '没有登记的芯片', 1)
    await client.locator('#btnGetTagList').click()
    await expect(client.locator('#chipCode')).toHaveValue(/^E2806894\w{16}$/, atDevices)

    await client.getByRole('button', { name: '申请编码' }).click()
    // 1001 is turned down and 1000 accepted, so the limit itself is still allowed. The form stays
    // open after the refusal and only the number is changed.
    await client.locator('#qty').fill('1001')
    await client.getByRole('button', { name: '确定' }).click()
    await answer(client, '不能超过1000')
    await client.locator('#qty').fill('1000')
    await client.getByRole('button', { name: '确定' }).click()
    await expect(page.getByRole('link', { name: '二维码.xlsx' })).toBeVisible()
  })
})
