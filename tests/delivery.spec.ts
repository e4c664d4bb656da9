// Clean linen goes out: a driver takes over what was packed, and confirms at the customer that it has arrived.
import { expect, test } from './fixtures'
import {
  answer,
  choosePerson,
  lay,
  readChips,
  reloadClient,
  rememberSled,
  scan,
  takeAway,
  withTray,
  workOrders,
} from './steps'

test.use(withTray)
// Two minutes a test leave room for a wait under `atDevices`, which may take one minute by itself.
test.setTimeout(120_000)
const atDevices = { timeout: 60_000 }

test.beforeEach(async ({ signInAs, page }) => {
  await signInAs('driver')
  await rememberSled(page)
})

test('packed linen is taken out once, and arrives with some pieces missing', async ({
  page,
  open,
  client,
  sandbox,
  expectError,
}) => {
  const takeOut = 'washing/workOrderInfo/addWorkSendOrderInfo'
  await open(takeOut)
  await client.locator('#btnSelectWorkOrder').click()
  await client.frameLocator('iframe').getByText('杭州钱江望潮国际大酒店').click()
  // The seven rows prove that the list was filled, so its being empty after the failed scan is a
  // change.
  await expect(client.locator('#ulProductListBox tr')).toHaveCount(7)

  // An order that isn't there takes the one before it off the screen.
  await scan(client, '1')
  await answer(client, '配货单不存在！')
  await expect(client.locator('#ulProductListBox')).toHaveCount(0)
  await expect(client.locator('#btnSave')).toHaveCount(0)

  // The failed scan has emptied the form, so the same order is chosen once more before a companion
  // is picked.
  await client.locator('#btnSelectWorkOrder').click()
  await client.frameLocator('iframe').getByText('杭州钱江望潮国际大酒店').click()
  await choosePerson(client, '#staffPicker', '马小兵')
  await expect(client.locator('#staffPicker')).toHaveValue(/马小兵/)
  // The wait is set up before the tap and awaited after it; a request sent right at the tap would
  // otherwise be gone before anybody listened.
  const sent = page.waitForRequest(/saveWorkOrderInfoFromOutOrder/)
  await client.locator('#btnSave').click()
  // The page's own request tells the order's number, which is scanned below. Its body is
  // form-encoded, so URLSearchParams can take it apart.
  const outOrderId = new URLSearchParams((await sent).postData()!).get('outOrderId')!
  await answer(client, '工单提交成功！')
  await expect(client.locator('.list-item').first()).toContainText('赵强、马小兵 · 配送中')

  await open(takeOut)
  // The number that was just sent is refused and leaves no save button, so the order can't be
  // taken out twice.
  await scan(client, outOrderId)
  await answer(client, '该配货单已经配送！')
  await expect(client.locator('#btnSave')).toHaveCount(0)

  // Two hotels' linen lies under the reader now.
  await open('washing/workOrderInfo/confirmSendWorkOrder')
  for (const hotel of ['杭州钱江望潮国际大酒店', '湖州竹外山房度假酒店']) {
    await page.locator('select[name=pile]').selectOption({ label: `${hotel} · 配送途中` })
    await page.getByText('放上').click()
  }
  await client.locator('#btnGetTagList').click()
  const orders = client.locator('#ulWorkOrderListBox .list-item')
  await expect(orders).toHaveCount(2, atDevices)
  await expect(client.locator('#batchSendBtnBox')).toBeHidden()
  const large = orders.filter({ hasText: '杭州钱江' })
  // Ticking just this order leaves the other one open for the single confirmation below.
  await large.getByRole('checkbox').check()
  // Whose each piece is that was read, only the server knows.
  await expect(client.locator('#readQty')).toHaveText('348 件')
  await client.locator('#btnBatchSend').click()
  // 348 less 10 makes 338. The same 338 is what the late pieces are counted against further down,
  // as `30 / 338`.
  await answer(client, '丢失标签数：338')

  // The other one is still to be confirmed.
  await page.getByRole('button', { name: '扣扳机' }).first().click()
  await client.locator('#btnGetTagList').click()
  // With one delivery left the form itself names the hotel, and nothing has to be ticked.
  await expect(client.locator('#addOrderBox')).toContainText('湖州竹外山房度假酒店', atDevices)
  // The left number is what was read, the right one what the order holds. The left isn't held down
  // to the order: it climbs to `121 / 111` below.
  await expect(client.locator('#readQty')).toContainText('20 / 111')

  // More lies there than was read: it must not count as lost.
  await page.locator('input[name=count]').fill('111')
  await page.getByText('放上').click()
  await page.getByRole('button', { name: '扣扳机' }).first().click()
  // 121 pieces are known to lie there and 20 are read, which leaves 101. The save is refused with
  // the same two numbers until reading goes on.
  await expect(client.getByText('还有 101 件没有读到')).toBeVisible()
  await client.locator('#btnSaveConfirm').click()
  await answer(client, '只读到 20/121 件')
  await client.locator('#btnGetTagList').click()
  await expect(client.locator('#readQty')).toContainText('121 / 111', atDevices)
  await client.locator('#btnSaveConfirm').click()
  await answer(client, '保存成功')

  // Some of the first delivery's missing pieces turn up: they join those that have arrived.
  await takeAway(page)
  // The 121 pieces from before mustn't count here, so `takeAway` goes ahead of `lay`.
  await lay(page, '杭州钱江望潮国际大酒店 · 配送途中', 30)
  await readChips(page, client, 30)
  await expect(client.locator('#readQty')).toContainText('30 / 338', atDevices)
  expectError(/ERR_|Failed to load resource/)
  // With `lost` the server does its work and only the answer goes missing, as the message about an
  // earlier save shows after the second try.
  await sandbox.breakdown({ kind: 'lost', path: 'checkLostChips' })
  await client.locator('#btnSaveConfirm').click()
  await answer(client, '请再试一次')
  await sandbox.mend()
  // Nothing joins them before they have gone out again.
  await client.locator('#btnGetTagList').click()
  await answer(client, '请先再保存一次')
  await client.locator('#btnSaveConfirm').click()
  // Two messages follow each other, first that this submission was stored already, then the usual
  // success, and each is answered in turn.
  await answer(client, '此次提交已经保存成功')
  await answer(client, '保存成功')
})

test('without a reader the number of the order does; what is shown is what is confirmed', async ({
  page,
  open,
  client,
  sandbox,
  expectError,
}) => {
  await open('washing/workOrderInfo/confirmSendWorkOrder')
  const deliveries = await workOrders(page, { orderType: 1 })
  // Numbers are looked up by hotel. If a hotel has no delivery, `find` gives undefined and the
  // test stops right here.
  const numberFor = (hotel: string) =>
    String(deliveries.find(({ cusComName }) => cusComName === hotel)!.orderId)
  const [first, second] = [numberFor('紫金学术交流中心'), numberFor('临平南苑宾馆')]

  // A colleague confirms an order while the phone is locked: its note isn't the next one's.
  const third = numberFor('北高峰精品酒店')
  await scan(client, third)
  await client.locator('#note').fill('交前台李姐')
  const colleague = await sandbox.elsewhere('manager')
  // The order is confirmed in another session while this page still holds it with a typed note;
  // the reload has to notice.
  await colleague('/storage/productChipWashingLog/ajax/checkLostChips', { workOrderId: third })
  await reloadClient(page)
  await answer(client, '该工单已经送达')

  await scan(client, first)
  await expect(client.locator('#cusComName')).toHaveText('紫金学术交流中心')
  await expect(client.locator('#note')).toHaveValue('')
  await client.locator('#note').fill('交前台')
  await scan(client, '1')
  await answer(client, '工单不存在！')
  // After an unknown number nothing can be confirmed, so a tap can't hit the order shown before.
  await expect(client.locator('#btnSaveConfirm')).toBeHidden()

  await scan(client, second)
  await expect(client.locator('#cusComName')).toHaveText('临平南苑宾馆')
  // This note could have survived in another way: it was typed for the first order, and a failed
  // scan came in between.
  await expect(client.locator('#note')).toHaveValue('')
  await client.locator('#note').fill('交保安')

  expectError(/ERR_|Failed to load resource/)
  await sandbox.breakdown({ kind: 'lost', path: 'checkLostChips' })
  await client.locator('#btnSaveConfirm').click()
  await answer(client, '请再试一次')
  await sandbox.mend()
  await client.locator('#btnSaveConfirm').click()
  await answer(client, '已经保存成功')
  await answer(client, '保存成功')

  // Whether or not the server can tell whose linen is read: the order that was scanned arrives with all of it.
  const last = numberFor('湖州竹外山房度假酒店')
  await scan(client, last)
  await expect(client.locator('#cusComName')).toHaveText('湖州竹外山房度假酒店')
  // Just the lookup by chips fails. The order was named by its number before, so the pieces can
  // still be counted for it.
  await sandbox.breakdown({ kind: 'offline', path: 'loadByChipCodes' })
  await lay(page, '湖州竹外山房度假酒店 · 配送途中', 111)
  await client.locator('#btnGetTagList').click()
  // Reading comes before the lookup that fails, hence the long timeout for this message.
  await client.getByText('网络错误').waitFor(atDevices)
  await answer(client)
  await expect(client.locator('#readQty')).toContainText('111 / 111')
  const sent = page.waitForRequest(/checkLostChips/)
  await client.locator('#btnSaveConfirm').click()
  const { workOrderId, chipIds } = Object.fromEntries(new URLSearchParams((await sent).postData()!))
  // What was sent is checked, not just what is shown: the scanned order's number and 111 chip ids,
  // separated by commas.
  expect([workOrderId, chipIds?.split(',').length]).toEqual([last, 111])
  await answer(client, '保存成功')
})

test('a delivery takes what the handheld reads to its end, and nothing that comes later', async ({
  page,
  open,
  client,
  sandbox,
}) => {
  await open('washing/workOrderInfo/confirmSendWorkOrder')
  await page.locator('select[name=reader]').selectOption('Pda')
  await lay(page, '湖州竹外山房度假酒店 · 配送途中', 10)
  const read = client.locator('#btnGetTagList')
  // One button starts and stops the reader. Waiting for the label that offers a start makes sure
  // that this tap isn't the one that stops.
  await read.filter({ hasText: '开始读取' }).click()
  await expect(client.locator('#tagQty')).toHaveText('10', atDevices)
  // Right after the first tap a second one counts as the same.
  await page.waitForTimeout(1000)
  await read.click()
  await expect(client.locator('#readQty')).toContainText('10 / 111', atDevices)
  // The save takes two and a half seconds, time enough to lay down the whole pile and start the
  // reader before the answer comes.
  await sandbox.fault({ kind: 'slow', path: 'checkLostChips', delay: 2500 })
  const sent = page.waitForRequest(/checkLostChips/)
  await client.locator('#btnSaveConfirm').click()
  const { chipIds } = Object.fromEntries(new URLSearchParams((await sent).postData()!))
  await lay(page, '湖州竹外山房度假酒店 · 配送途中', 111)
  // By its own key.
  await page.evaluate(() => {
    // The call goes through the bridge of the front window's frame, past the page's button, so the
    // page hasn't asked for this reading.
    const front = document.querySelector<HTMLIFrameElement>('.window.front iframe')!.contentWindow!
    front.nativeBridge!.call('reader.startRead', '', () => {})
  })
  await expect(client.locator('#readQty')).toContainText('10 / 111')
  // 111 pieces less the 10 that were sent leave 101 lost, although all of them lie there by now.
  await answer(client, '丢失标签数：101')
  expect(chipIds?.split(',')).toHaveLength(10)
})
