// Clean linen that was put together for a customer: the lists of it, and who takes it out.
import type { Page } from '@playwright/test'
import type { WorkCheckOrder } from '#business/chips'
import { expect, test } from './fixtures'
import {
  answer,
  ask,
  lay,
  picker,
  post,
  rememberDesk,
  rememberSled,
  scan,
  withTray,
  workOrders,
} from './steps'

test.use(withTray)
test.setTimeout(120_000)
/**
 * Readers take far longer than the default wait allows. One such wait may use up half of the two
 * minutes that a test has.
 */
const atDevices = { timeout: 60_000 }

test('an older form orders what either reader has read, and keeps the customer for the next', async ({
  page,
  open,
  client,
  signInAs,
  sandbox,
  expectError,
}) => {
  await signInAs('storekeeper')
  await rememberSled(page)
  await rememberDesk(page)
  await open('washing/workCheckOrder/addWorkOutOrderInfoByBle')
  await client.locator('#cusComName').click()
  await picker(client).getByText('杭州西溪云舍酒店').click()
  const lines = client.locator('.read-lines li')
  // Takes a save through its three questions and returns how many chips were sent. The wait for
  // the request starts before the first tap, so it can't be missed. `tagList` is one text with
  // commas, so `a,b,c` counts as 3.
  const saveOrder = async () => {
    const sent = page.waitForRequest(/saveChipWorkOrderInfo/)
    await client.locator('#btnSave').click()
    await answer(client, '还没有上传底单照片')
    await answer(client, '确定提交该工单吗？')
    await answer(client, '今天已经有收货单', '仍然提交')
    const order = new URLSearchParams((await sent).postData()!)
    return order.get('tagList')!.split(',').length
  }
  await client.locator('#btnSave').click()
  await answer(client, '还没有上传底单照片')
  await answer(client, '还没有扫描或读取标签数据！')

  await lay(page, '杭州西溪云舍酒店 · 使用中', 20)
  // The reading is still going on when the save is tried, and it must be refused before the
  // question about the photo comes up.
  await client.locator('#btnGetTagList').click()
  // Before any question: behind it the reading would end with other linen than was asked about.
  await client.getByRole('button', { name: '停止' }).waitFor(atDevices)
  await client.locator('#btnSave').click()
  await answer(client, '正在读取标签')
  // Twenty pieces fill seven lines, so a line can stand for several pieces.
  await expect(lines).toHaveCount(7, atDevices)
  await scan(client, '30001', '#btnScanPackage')
  await expect(client.locator('tbody')).toContainText('1.8米床单')
  // The same pack a second time is refused, so its contents can't be counted twice.
  await scan(client, '30001', '#btnScanPackage')
  await answer(client, '该包已扫描')
  // The linen goes before the reader is changed, so that the desk reader doesn't find the pieces
  // the sled has already read.
  await page.getByRole('button', { name: '拿走' }).click()
  await client.getByRole('button', { name: '桌面设备' }).click()
  await expect(client.locator('#btnSetting')).toBeVisible()
  // The change of reader has kept the sled's 20 pieces. The scanned pack isn't part of `tagList`
  // and doesn't raise the number.
  expect(await saveOrder()).toBe(20)
  await expect(client.getByRole('dialog')).toContainText('浴袍')
  await client.getByRole('dialog').getByRole('button').click()
  await expect(lines).toHaveCount(0)

  // Nobody picks the customer again or taps to read: the form has kept the one, and the desk
  // reader starts by itself.
  await lay(page, '杭州西溪云舍酒店 · 使用中', 3)
  await expect(lines.first()).toBeVisible(atDevices)
  // The number alone could be right while the reading still goes on, so the note that it has ended
  // is awaited as well.
  const hasRead = async (count: number) => {
    await expect(client.locator('#tagQty')).toHaveText(String(count), atDevices)
    await expect(client.getByText('读取完成')).toBeVisible(atDevices)
  }
  await hasRead(3)
  // Who gives a save up may have more linen for it, and reads on.
  await client.locator('#btnSave').click()
  await answer(client, '还没有上传底单照片', '取消')
  await lay(page, '杭州西溪云舍酒店 · 使用中', 4)
  await client.locator('#btnGetTagList').click()
  // The count ends at 4, not at 3 + 4.
  await hasRead(4)
  // The tray is emptied before saving, so that the next reading starts with the single chip laid
  // down after it.
  await page.getByRole('button', { name: '拿走' }).click()
  expect(await saveOrder()).toBe(4)
  await lay(page, '没有登记的芯片', 1)
  await hasRead(1)

  // What got no answer stays alone until it has gone out again.
  await answer(client, '未入')
  await client.getByRole('dialog').getByRole('button').click()
  await lay(page, '杭州西溪云舍酒店 · 使用中', 1)
  // The unknown chip is still in the form, so one more piece makes 2, and the message about it
  // comes again.
  await hasRead(2)
  await answer(client, '未入')
  expectError(/ERR_/)
  // Stops short of the third question, unlike `saveOrder`, so that the breakdown can be set while
  // that question is open.
  const trySave = async () => {
    await client.locator('#btnSave').click()
    await answer(client, '还没有上传底单照片')
    await answer(client, '确定提交该工单吗？')
  }
  await trySave()
  // The breakdown waits until the question stands. Set earlier, it could hit a request that comes
  // before the save that is meant.
  await client.getByText('今天已经有收货单').waitFor()
  await sandbox.breakdown({ kind: 'lost', path: 'saveChipWorkOrderInfo' })
  await answer(client, '今天已经有收货单', '仍然提交')
  await answer(client, '请再试一次')
  await sandbox.mend()
  // The form can't know whether the order was stored. More linen would make it a different order
  // that the server wouldn't recognise, so reading is barred until the same content has been sent
  // again.
  await client.locator('#btnGetTagList').click()
  await answer(client, '请先再保存一次')
  await trySave()
  await answer(client, '已经保存成功')
  await expect(lines).toHaveCount(0)

  // The sled has seen all of it, too.
  await client.getByRole('button', { name: '扫描拍' }).click()
  await client.locator('#btnGetTagList').click()
  await expect(client.getByText('没有读到标签')).toBeVisible(atDevices)
})

/**
 * Asks the server which packs still wait, so a test can see whether an order has taken a pack or
 * given it back.
 */
const waitingPacks = async (page: Page): Promise<WorkCheckOrder[]> =>
  (await ask(page, 'workCheckOrder/ajax/loadWorkCheckOrderList', { orderState: 0 })).data.entities

/** How many sheets that go round lie at the laundry, and how many the hotel is still owed. */
async function sheets(page: Page, cusComId: number) {
  const inventory = '/storage/storageProductInventory/ajax/loadStorageProductInventoryList'
  const stock = await ask(page, inventory, { storageId: 81 })
  const owed = await ask(page, 'productInfo/ajax/loadProductInfoList', { cusComId, cusDeptId: 0 })
  // Stock and debts come from different lists, but the rows of both carry `productName`, so one
  // test finds the sheet in either.
  const isSheet = ({ productName }: { productName: string }) => productName === '1.8米床单'
  return {
    stock: stock.data.entities.find(isSheet).workCheckQty,
    owed: owed.data.entities.find(isSheet).oweCount,
  }
}

test('orders are merged, deleted, taken over and delivered; stock and what is owed follow', async ({
  page,
  open,
  client,
  signInAs,
  sandbox,
  expectError,
}) => {
  const [hotel, other] = ['杭州西溪云舍酒店', '杭州钱江望潮国际大酒店']
  await signInAs('driver')
  await open('washing/workCheckOrder/listWorkOutOrderInfo')
  const orders = await workOrders(page, { showAll: 1 })
  // The customer's id is taken from an order that exists already, so the sample data must have one
  // for this hotel.
  const { cusComId } = orders.find(({ cusComName }) => cusComName === hotel)!
  const packs = (await waitingPacks(page)).filter(({ productName }) => productName === '1.8米床单')
  const before = await sheets(page, cusComId)
  // Makes an order of a single pack, whose `id` goes out as `checkOrderId`. It skips the screens,
  // as the test is about what happens to orders afterwards.
  const dispatch = ({ id: checkOrderId }: WorkCheckOrder) => {
    const workOutOrderDetailList = [{ checkOrderId }]
    const call = 'workOutOrderInfo/ajax/saveWorkOutOrderInfo'
    return post(page, call, { cusComId, workOutOrderDetailList })
  }
  for (const pack of packs.slice(0, 3)) await dispatch(pack)

  await open('washing/workCheckOrder/listWorkOutOrderInfo')
  const rows = client.locator('.list-item')
  const own = rows.filter({ hasText: hotel })
  // Choices outlast a refusal: the hotel's first order stays ticked through the next three tries,
  // and just the other customer's is taken out again.
  const merge = async (message: string) => {
    await client.locator('#btnMerge').click()
    await answer(client, message)
  }
  await merge('请先选择')
  await own.first().getByRole('checkbox').check()
  await merge('至少选择两张')
  await rows.filter({ hasText: other }).getByRole('checkbox').check()
  await merge('同一个客户')
  await rows.filter({ hasText: other }).getByRole('checkbox').uncheck()
  await own.nth(1).getByRole('checkbox').check()
  await merge('确定要合并')
  await answer(client, '合并成功')
  await expect(own).toHaveCount(2)
  // The newest order stands first. Packs 0, 1 and 2 were sent in that order, so the two upper rows
  // that were merged hold packs 2 and 1, and the last row holds pack 0.
  const counts = packs.slice(1, 3).map(({ totalQty }) => totalQty)
  const sum = counts[0]! + counts[1]!
  await expect(own.first()).toContainText(`件数${sum}`)

  // The button lies beside the row in their common parent. A dispatched event skips Playwright's
  // checks of whether it can be seen and reached.
  await own.last().locator('..').getByRole('button', { name: '删除' }).dispatchEvent('click')
  await answer(client, '确定要删除吗')
  await answer(client, '删除成功')
  await expect(own).toHaveCount(1)
  // An order with two packs still stands, yet both figures are what they were at the start.
  // Putting orders together, merging and deleting them moves neither.
  expect(await sheets(page, cusComId)).toEqual(before)
  expect((await waitingPacks(page)).map(({ id }) => id)).toContain(packs[0]!.id)

  // The order arrives two seconds late, so printer and print button can be tapped before it is
  // there. The slip must show the full sum all the same.
  await sandbox.fault({ kind: 'slow', path: 'loadWorkOutOrderInfo', delay: 2000 })
  await own.click()
  await client.getByText('MPT-II').click()
  await client.getByRole('dialog').getByRole('button', { name: '确定' }).click()
  await client.locator('#btnPrint').click()
  await expect(page.locator('.paper')).toContainText(`合计：${sum}`)
  await client.locator('#btnShowMergedBox').click()
  // There is one footer for each merged order, with that order's own count instead of the sum.
  await expect(client.getByRole('dialog').locator('tfoot')).toHaveText(
    counts.map((count) => `合计 ${count}`),
  )
  await expect(client.locator('#btnSave')).toHaveCount(0)

  await open('washing/workCheckOrder/listWorkOutOrderInfoForSend')
  await own.getByRole('checkbox').check()
  // One order has its own button, so the one for several appears with the second tick.
  await expect(client.locator('#btnBatchSend')).toBeHidden()
  await rows.filter({ hasText: other }).getByRole('checkbox').check()
  await expect(client.locator('#btnBatchSend')).toBeVisible()
  expectError(/ERR_|Failed to load resource/)
  await sandbox.breakdown({ kind: 'lost', path: 'saveWorkOrderInfoFromOutOrder' })
  await own.getByRole('button', { name: '领单' }).click()
  await answer(client, '网络错误')
  await sandbox.mend()
  // The first try was stored though its answer was lost. The second is recognised and ends like a
  // success, so the row goes away.
  await own.getByRole('button', { name: '领单' }).click()
  await answer(client, '已经保存成功')
  await answer(client, '领单成功')
  await expect(own).toHaveCount(0)
  // Both figures fall once although it was sent twice: packs of 20 and 30 sheets would take off
  // 50, not 100.
  const after = { stock: before.stock - sum, owed: before.owed - sum }
  expect(await sheets(page, cusComId)).toEqual(after)

  const [delivery] = await workOrders(page, { orderType: 1 })
  await open('washing/workOrderInfo/confirmSendWorkOrder')
  // The slip's code carries `orderId`, not the `id` by which records are loaded.
  await scan(client, String(delivery!.orderId))
  await expect(client.locator('#cusComName')).toHaveText(hotel)
  await client.locator('#btnSaveConfirm').click()
  await answer(client, '保存成功')
  // The linen was booked out when the driver took it over, so the hotel's confirmation must not
  // take it off again.
  expect(await sheets(page, cusComId)).toEqual(after)
  await open('washing/workCheckOrder/listWorkOutOrderInfo')
  await client.getByRole('button', { name: '已送出' }).click()
  await expect(own.first()).toContainText(`件数${sum}`)
  // What is searched for on one tab holds on the other, too.
  await client.getByRole('button', { name: '未送出' }).click()
  await client.locator('#btnShowSearch').click()
  await client.locator('#cusComName').click()
  await picker(client).getByText(other).click()
  await client.locator('#btnSearch').click()
  await client.getByRole('button', { name: '已送出' }).click()
  // Rows of the tab in the background may still be in the page, so only visible ones are
  // considered.
  await expect(rows.filter({ hasText: other, visible: true }).first()).toBeVisible()
  await expect(own).toHaveCount(0)

  // Pack 0 became free when its order was deleted and can go out again. With the other customer's
  // order there are two to send.
  await dispatch(packs[0]!)
  await open('washing/workCheckOrder/listWorkOutOrderInfoForSend')
  await client.getByRole('button', { name: '全选' }).click()
  const sendBoth = () => client.locator('#btnBatchSend').click()
  await sandbox.fault({ kind: 'refuse', path: 'FromOutOrderBatch', message: '仓库正在盘点' })
  await sendBoth()
  await answer(client, '仓库正在盘点')
  await expect(own.getByRole('button', { name: '领单' })).toBeEnabled()
  // The refusal met one request and left the ticks in place, so a second tap sends both orders
  // without choosing them again.
  await sendBoth()
  await answer(client, '领单成功')
  await expect(rows).toHaveCount(0)
})

test('what was to top up a hotel is packed anew once its order is deleted', async ({
  page,
  open,
  client,
  signInAs,
}) => {
  await signInAs('storekeeper')
  await open('washing/workRepairOrderInfo/listRepairOrderInfo')
  const rows = client.locator('.list-item')
  await expect(rows).toHaveCount(2)
  // Answers the first question and leaves the second to the caller, who either declines or agrees.
  const remove = async () => {
    await rows.first().locator('..').getByRole('button', { name: '删除' }).dispatchEvent('click')
    await answer(client, '确定要删除吗？')
  }
  const packs = (await waitingPacks(page)).length
  await remove()
  await answer(client, '2包布草会退回待配货', '取消')
  // Declining at the second question must leave the order whole, although the first was agreed to.
  await expect(rows).toHaveCount(2)
  await remove()
  await answer(client, '2包布草会退回待配货')
  await answer(client, '删除成功')
  await expect(rows).toHaveCount(1)
  // The two packs of the deleted order wait again, on top of those counted before.
  expect(await waitingPacks(page)).toHaveLength(packs + 2)
  // A click needs a single match, which holds now that one order is left.
  await rows.click()
  await expect(client.locator('#ulListBox tr')).toHaveCount(2)
})
