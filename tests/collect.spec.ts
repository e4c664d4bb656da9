// The first road of the business: linen read at three hotels becomes an order and a receipt for each.
import { expect, test } from './fixtures'
import { answer, lay, picker, reloadClient, rememberSled, withTray, workOrders } from './steps'

// The sled hands its codes over one by one, and photos are large.
test.setTimeout(120_000)
const atDevices = { timeout: 60_000 }

test.describe('with a reader', () => {
  test.use(withTray)

  test.beforeEach(async ({ signInAs, open, page }) => {
    await signInAs('driver')
    await rememberSled(page)
    await open('washing/workOrderInfo/addWorkOrderInfoByBle')
    // Each test of this group starts with the same 300 pieces under the reader but not yet read.
    await page.getByText('三家酒店的 300 件布草').click()
  })

  test('300 pieces of three customers are read, saved, printed and found again', async ({
    page,
    open,
    client,
  }) => {
    await client.locator('#btnGetTagList').click()
    // The load is 100 pieces for each of three hotels, which is why the receipts and the rows in
    // the list are looked for by 100.
    await expect(client.locator('#chosenQty')).toHaveText('300 件 3 个客户', atDevices)
    await client.locator('#imgPicker').click()
    await client.getByRole('button', { name: '拍照' }).last().click()
    // The app's own button opens the camera, and the one that takes the picture is found in
    // `page`. The image must be visible before the save, or the order could go out without it.
    await page.getByRole('button', { name: '拍照', exact: true }).click()
    await expect(client.locator('#imgImgBox img')).toBeVisible(atDevices)

    await client.locator('#btnSave').click()
    await answer(client)
    await answer(client, '今天已经有收货单', '仍然提交')
    await client.getByText('MPT-II').click()
    await client.locator('#btnSavePrinter').click()
    const receipts = page.locator('.paper')
    await expect(receipts).toHaveCount(3, atDevices)
    await expect(receipts.getByText('合计：100')).toHaveCount(3)
    await expect(client.getByText('保存成功，是否继续填单？')).toBeVisible()

    await open('washing/workOrderInfo/listWorkOrderInfo')
    const rows = client.locator('.list-item').filter({ hasText: '100 件' })
    await expect(rows).toHaveCount(3)
    await rows.filter({ hasText: '杭州西溪云舍酒店' }).click()
    await expect(client.locator('#detailCountBox')).toContainText('100')
    await expect(client.locator('#ulListBox tr')).toHaveCount(7)
    await expect(client.locator('#logBox')).toContainText('提交收货单')
    await expect(client.locator('.imgBox img')).toHaveCount(1)
  })

  test('only a complete reading is saved, and who was left out stays so', async ({
    page,
    client,
  }) => {
    const read = client.locator('#btnGetTagList')
    await read.click()
    // Waits for a reading that has begun but isn't complete: 0/300 doesn't match because of the
    // leading digit, and a finished reading shows no slash. The second tap then stops it.
    await expect(client.locator('#tagQty')).toHaveText(/^[1-9]\d*\/300$/, atDevices)
    await read.click()
    await client.locator('#note').fill('两袋')
    await client.locator('#btnSave').click()
    // Where the reading stops differs from run to run, so the number is left open.
    await answer(client, /只读到 \d+\/300 件/)
    await read.click()
    await expect(client.locator('#chosenQty')).toHaveText('300 件 3 个客户', atDevices)
    const westLake = client.getByRole('checkbox', { name: '杭州西溪云舍酒店' })
    await westLake.uncheck()

    // Of these 110 pieces 100 have been read before, so ten are new and the total is 310. They
    // belong to the hotel that was left out, hence the choice stays at 200 pieces for two
    // customers.
    await page.locator('input[name=count]').fill('110')
    await page.getByRole('button', { name: '放上' }).click()
    await page.getByRole('button', { name: '扣扳机' }).first().click()
    await expect(client.getByText('还有 10 件没有读到')).toBeVisible()
    await read.click()
    await expect(client.locator('#tagQty')).toHaveText('310', atDevices)
    await expect(client.locator('#chosenQty')).toHaveText('200 件 2 个客户')

    // The reader's own key empties the reader alone, and whoever has missed that can still see it later.
    await page.getByRole('button', { name: '清空' }).first().click()
    const notice = client.getByText('其中 310 件是之前读的，已不在读卡器里')
    await expect(notice).toBeVisible()
    await reloadClient(page)
    // The choice, the note and the pieces must outlive a reload, even though the reader no longer
    // holds them.
    await expect(client.locator('#chosenQty')).toHaveText('200 件 2 个客户', atDevices)
    await expect(notice).toBeVisible()
    await expect(westLake).not.toBeChecked()
    await expect(client.locator('#note')).toHaveValue('两袋')

    // Pieces that nobody knows go to one customer, in one order with the rest of its linen.
    await lay(page, '没有登记的芯片', 9)
    await page.getByRole('button', { name: '扣扳机' }).first().click()
    await read.click()
    await expect(client.locator('#tagQty')).toHaveText('319', atDevices)
    // Gives the nine unknown pieces to one hotel. A later call moves them to another, so they
    // count for one customer at a time.
    const giveTo = async (hotel: string) => {
      await client.locator('#cusComName').click()
      await client.getByRole('button', { name: hotel }).click()
      await expect(client.locator('#cusComName')).toHaveValue(hotel)
    }
    await giveTo('杭州西溪云舍酒店')
    // Choosing the hotel for unknown pieces also ticks it again, and its own linen comes along:
    // 200 + 110 + 9 = 319.
    await expect(westLake).toBeChecked()
    await expect(client.locator('#chosenQty')).toHaveText('319 件 3 个客户')
    // Chosen by mistake: its own linen stays left out, as the user wanted.
    await giveTo('杭州钱江望潮国际大酒店')
    await expect(westLake).not.toBeChecked()
    // The nine have moved to a hotel that was chosen anyway, and the other is left out as before:
    // 200 + 9 = 209.
    await expect(client.locator('#chosenQty')).toHaveText('209 件 2 个客户')
    await giveTo('杭州西溪云舍酒店')
    // Leaving out the hotel that holds the unknown pieces also empties the field, so the nine
    // belong to nobody and 200 remain.
    await westLake.uncheck()
    await expect(client.locator('#cusComName')).toHaveValue('')
    await expect(client.locator('#chosenQty')).toHaveText('200 件 2 个客户')
  })

  test('a reader that is emptied half way names what has to be scanned again', async ({
    page,
    client,
  }) => {
    const read = client.locator('#btnGetTagList')
    await read.click()
    await expect(client.locator('#tagQty')).toHaveText(/^[1-9]\d*\/300$/, atDevices)
    await read.click()
    await page.getByRole('button', { name: '清空' }).first().click()
    await answer(client, /还有 \d+ 件没有读到，请重新扫描/)
    await page.getByRole('button', { name: '扣扳机' }).first().click()
    await read.click()
    await expect(client.getByText('读取完成')).toBeVisible(atDevices)
    // Pieces that were read before the reader was emptied are scanned a second time but counted
    // once.
    await expect(client.locator('#tagQty')).toHaveText('300')
  })

  test('what a colleague with a second reader has collected meanwhile is told of, and is on no receipt', async ({
    page,
    client,
    sandbox,
  }) => {
    // Starts listening before the tap and is awaited later; otherwise the request could pass
    // before anybody looked for it.
    const asked = page.waitForRequest(/findCusAndProductByChipCode/, atDevices)
    await client.locator('#btnGetTagList').click()
    // The colleague has to save exactly the pieces that the app has read, so the codes are taken
    // from its own request.
    const tagList = new URLSearchParams((await asked).postData()!).get('chipCode')!
    await expect(client.locator('#chosenQty')).toHaveText('300 件 3 个客户')
    const group = client.locator('.linen-group', { hasText: '杭州西溪云舍酒店' })
    const cusComIds = await group.getByRole('checkbox').getAttribute('value')
    // This has to happen after the app has looked up its pieces and before it saves, so that the
    // app learns of it only from the answer to its save.
    const colleague = await sandbox.elsewhere('manager')
    await colleague('/washing/workOrderInfo/ajax/saveChipWorkOrderInfo', {
      ...{ tagList, cusComIds: cusComIds!, newChipCusComId: '', confirmFlag: 1 },
    })
    await client.locator('#btnSave').click()
    await answer(client)
    await answer(client, '今天已经有收货单', '仍然提交')
    await answer(client, '有 100 件刚刚已由同事回收')
    await answer(client, '是否继续填单', '不填了')
    // Of the 300 pieces 100 are gone, which leaves two orders of 100 for this save.
    await expect(client.locator('.list-item').filter({ hasText: '100 件' })).toHaveCount(2)
    await expect(page.locator('.paper')).toHaveCount(0)
  })

  test('a lost connection costs neither what was read nor a second order', async ({
    page,
    client,
    sandbox,
    expectError,
  }) => {
    expectError(/ERR_|Failed to load resource/)
    await sandbox.breakdown({ kind: 'offline', path: 'findCusAndProductByChipCode' })
    await client.locator('#btnGetTagList').click()
    await client.getByText('网络错误').waitFor(atDevices)
    await sandbox.mend()
    await answer(client)
    // Repeats the lookup alone. The 300 pieces are not read again.
    await client.getByRole('button', { name: '重试' }).click()
    await expect(client.locator('#chosenQty')).toHaveText('300 件 3 个客户')

    await client.locator('#btnSave').click()
    await answer(client)
    // The first request is answered with this question. The connection may break only after that,
    // so that the confirmed save is the one whose answer gets lost.
    await client.getByText('今天已经有收货单').waitFor()
    await sandbox.breakdown({ kind: 'lost', path: 'saveChipWorkOrderInfo' })
    await answer(client, '', '仍然提交')
    await answer(client, '请再试一次')
    await sandbox.mend()
    await reloadClient(page)
    await expect(client.locator('#chosenQty')).toHaveText('300 件 3 个客户')

    await client.locator('#btnSave').click()
    await answer(client)
    await answer(client, '已经保存成功')
    await expect(client.getByRole('dialog', { name: '选择打印机' })).toBeVisible()
    // The server's own list decides: three orders of 100 are right, and six would mean that the
    // repeated save stored them again.
    const stored = (await workOrders(page)).filter(({ totalQty }) => totalQty === 100)
    expect(stored).toHaveLength(3)
  })

  test('what is read with the handheld’s own key during a save begins the next order', async ({
    page,
    client,
  }) => {
    await page.locator('select[name=reader]').selectOption('Pda')
    const read = client.locator('#btnGetTagList')
    await read.filter({ hasText: '开始读取' }).click()
    await expect(client.locator('#tagQty')).toHaveText('300')
    await read.click()
    const chosen = client.locator('#chosenQty')
    await expect(chosen).toHaveText('300 件 3 个客户')
    await client.locator('#btnSave').click()
    await expect(client.getByRole('alertdialog')).toContainText('确定要提交')
    await lay(page, '杭州西溪云舍酒店 · 使用中', 110)
    // Runs inside the client's own document, because the bridge to the reader is an object on that
    // window.
    const pressKey = (method: string) =>
      client.locator('body').evaluate(
        (_, name) =>
          new Promise((done) => {
            // The half second after the callback gives the app time to deal with what was read,
            // before the test checks that the count has not changed.
            window.nativeBridge!.call(name, '', () => setTimeout(done, 500))
          }),
        method,
      )
    await pressKey('reader.startRead')
    // The new pieces must not slip into the order that the user is just being asked to confirm.
    await expect(chosen).toHaveText('300 件 3 个客户')
    await answer(client)
    await answer(client, '今天已经有收货单', '仍然提交')
    await client.getByText('MPT-II').waitFor()
    await pressKey('reader.stopRead')
    await client.getByText('MPT-II').click()
    await client.locator('#btnSavePrinter').click()
    await answer(client, '是否继续填单', '不填了')
    // The ten pieces read meanwhile are not saved yet, so leaving raises this question, and
    // cancelling keeps them on the screen.
    await answer(client, '还没有保存', '取消')
    await expect(page.locator('.paper')).toHaveCount(3, atDevices)
    // Of the 110 pieces laid down during the save, 100 belong to the order just saved, which
    // leaves ten for the next.
    await expect(client.locator('#tagQty')).toHaveText('10')
    await expect(chosen).toHaveText('10 件 1 个客户')
  })
})

test('linen without chips needs a note, a customer and one of its departments', async ({
  page,
  signInAs,
  open,
  sandbox,
  expectError,
}) => {
  await signInAs('driver')
  await open('washing/workOrderInfo/addWorkOrderInfoByBle')
  await page.locator('#btnSave').click()
  await answer(page, '没有扫描到有效标签')
  // The note is what makes an order without any piece acceptable; from here on the app asks for
  // the customer instead of tags.
  await page.locator('#note').fill('一车旧布草')
  await page.locator('#btnSave').click()
  await answer(page, '请至少选择一个客户')
  expectError(/ERR_|Failed to load resource/)
  // Choosing the customer loads its departments, so this is the request that has to fail. Once the
  // connection is back, the next save asks for the department and offers the list after all.
  await sandbox.breakdown({ kind: 'offline', path: 'loadDeptInfoListForPicker' })
  await picker(page).getByText('杭州钱江望潮国际大酒店').click()
  await answer(page, '网络错误')
  await sandbox.mend()
  await page.locator('#btnSave').click()
  await answer(page, '请选择客户部门')
  await page.getByRole('button', { name: '客房部' }).click()
  await expect(page.locator('#cusDeptPicker')).toHaveValue('客房部')
  await page.locator('#btnSave').click()
  await answer(page)
  await answer(page, '今天已经有收货单', '仍然提交')
  await answer(page, '保存成功', '不填了')
  await page.locator('.list-item').first().click()
  await expect(page.getByText('一车旧布草')).toBeVisible()
})
