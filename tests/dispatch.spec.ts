// Clean linen goes out: a customer's packs are found by their chips and put on an order.
import type { Page } from '@playwright/test'
import type { WorkCheckOrder } from '#business/chips'
import type { WorkOutOrderDetail } from '#business/dispatch'
import type { ProductToPack } from '#business/products'
import { expect, test } from './fixtures'
import {
  answer,
  ask,
  type Client,
  lay,
  picker,
  pickerOk,
  post,
  reloadClient,
  rememberSled,
  takeAway,
  withTray,
  workOrders,
} from './steps'

test.use(withTray)
test.setTimeout(120_000)
const atDevices = { timeout: 60_000 }
const hotel = '杭州西溪云舍酒店'
/**
 * The tray names its piles by hotel and place or state; the soiled pile below has the same hotel
 * with another ending.
 */
const packs = `${hotel} · 主仓库`

test.beforeEach(async ({ signInAs, page }) => {
  await signInAs('manager')
  await rememberSled(page)
})

/** What the server knows of a customer's linen, all products together. */
async function figures(page: Page, cusComId: number) {
  const query = { cusComId, forOut: 1, pageSize: -1 }
  const { data } = await ask(page, 'productInfo/ajax/loadProductInfoList', query)
  const sum = (name: 'oweCount' | 'outedQty' | 'commendQty') =>
    data.entities.reduce((all: number, product: ProductToPack) => all + product[name], 0)
  // Packing moves pieces from `toPack` to `packed` and leaves `owed` alone, whereas a delivery
  // lowers `owed`. The tests take these sums before and after to tell the two apart.
  return { owed: sum('oweCount'), packed: sum('outedQty'), toPack: sum('commendQty') }
}

const customerId = async (page: Page, name: string): Promise<number> => {
  const { data } = await ask(page, '/company/companyInfo/ajax/listCustomer', { pageSize: -1 })
  // The answer holds the customers in groups, which are merged before the search. An unknown name
  // stops the test at `comId`.
  const customers = Object.values(data).flat() as { comId: number; comName: string }[]
  return customers.find(({ comName }) => comName === name)!.comId
}

const choose = (client: Client, name: string) => picker(client).getByText(name).click()
/**
 * The totals are seven cells once the products are loaded. The last one is the number of pieces on
 * the order being filled.
 */
const sums = (client: Client) => client.locator('.pack-table tfoot td')

/** Gives the number of pieces that are packed then. */
async function read(page: Page, client: Client, pile = packs, count = 999) {
  // `count` is only what is asked of the tray. Callers go by the returned number, which adds up
  // the packs that the page recognised.
  await lay(page, pile, count)
  await client.locator('#btnGetTagList').click()
  await client.locator('.packed').first().waitFor(atDevices)
  // `allInnerTexts` doesn't wait for anything, so the first row has to be there before the amounts
  // are taken.
  const amounts = await client.locator('.packed td:last-child').allInnerTexts()
  return amounts.reduce((sum, amount) => sum + Number(amount), 0)
}

test('what a hotel is owed is packed with a slip, and the next order begins with nothing', async ({
  page,
  open,
  client,
}) => {
  await open('washing/workCheckOrder/addWorkOutOrderInfo')
  await expect(picker(client).locator('.list-item', { hasText: hotel })).toContainText('待配货')
  await choose(client, hotel)
  const id = await customerId(page, hotel)
  const before = await figures(page, id)
  // Nothing is packed at first, so what is to be packed equals what is owed; the sums after the
  // save build on that.
  expect(before).toMatchObject({ packed: 0, toPack: before.owed })
  await expect(sums(client).nth(5)).toHaveText(String(before.owed))

  // Some soiled linen lies there, too.
  await lay(page, `${hotel} · 待洗`, 3)
  const packed = await read(page, client)
  expect(packed).toBeGreaterThan(100)
  // The three soiled pieces are read along with the packs. They count as tags but belong to no
  // pack, hence the difference of 3.
  await expect(client.locator('#tagQty')).toHaveText(String(packed + 3))
  await client.locator('#btnSave').click()
  await answer(client, '确定提交该出库单吗？')
  // No printer is known yet: it is chosen, and the slip comes all the same.
  await expect(client.getByText('MPT-II')).toBeVisible()
  await expect(client.getByRole('dialog')).toHaveCount(1)
  // Meanwhile others are scanned for the next order.
  await takeAway(page)
  await lay(page, packs, 5)
  // The new pieces are noticed while the printer's dialog is still open. They mustn't get onto the
  // order or the slip that is under way.
  await client.getByText('还有 5 件没有读到').waitFor(atDevices)
  await client.getByText('MPT-II').click()
  await client.locator('#btnSavePrinter').click()
  await answer(client, '是否继续填单', '继续填单')
  const slip = page.locator('.paper')
  await expect(slip).toContainText(hotel)
  await expect(slip).toContainText(`合计：${packed}`)
  // Nothing has been delivered yet, so the debt stays. Of 300 owed pieces with 120 packed, 180
  // would still be to pack.
  expect(await figures(page, id)).toEqual({
    owed: before.owed,
    packed,
    toPack: before.owed - packed,
  })

  await choose(client, hotel)
  // The five pieces come from the pile whose packs are on the stored order, so there is nothing to
  // pack, and the save after it has nothing to send.
  await client.locator('#btnGetTagList').click()
  await answer(client, '没有找到待配货的布草包')
  await client.locator('#btnSave').click()
  await answer(client, '没有获取到标签')
})

test('whoever packs linen that the sled has just been used for is told that some may be missing', async ({
  page,
  open,
  client,
  sandbox,
}) => {
  await open('washing/workCheckOrder/addWorkOutOrderInfo')
  await choose(client, hotel)
  await read(page, client, packs, 40)
  // The slow save leaves five seconds in which new linen is laid down before the order is through.
  await sandbox.fault({ kind: 'slow', path: 'WorkOutOrderInfo', delay: 5000 })
  await client.locator('#btnSave').click()
  await answer(client, '确定提交')
  await lay(page, packs, 999)
  await client.getByText('MPT-II').click()
  await client.locator('#btnSavePrinter').click()
  await answer(client, '是否继续填单', '继续填单')
  await choose(client, hotel)
  await client.locator('#btnGetTagList').click()
  // The 40 are the pieces of the first order: they lie in the big pile again, and the sled has had
  // them before.
  await expect(client.getByText('还有 40 件以前保存或清空过')).toBeVisible(atDevices)
})

test('an order whose answer got lost is stored once, and a printer that is off holds nobody up', async ({
  page,
  open,
  client,
  sandbox,
  expectError,
}) => {
  expectError(/ERR_|Failed to load resource/)
  await open('washing/workCheckOrder/addWorkOutOrderInfo')
  await choose(client, hotel)
  const packed = await read(page, client)
  // The server stores the order and only its answer is lost, so the second save must not make
  // another one.
  await sandbox.breakdown({ kind: 'lost', path: 'saveWorkOutOrderInfo' })
  await client.locator('#btnSave').click()
  await answer(client, '确定提交')
  await answer(client, '请再试一次')
  // Nothing can join the packs before they have gone out again, also when the phone was locked.
  await reloadClient(page)
  await client.locator('#btnGetTagList').click()
  await answer(client, '请先再保存一次')
  // The total is the same as before the reload, so the unanswered order has outlived it with all
  // its packs.
  await expect(sums(client).last()).toHaveText(String(packed))
  const printer = page.getByRole('checkbox', { name: 'MPT-II' })
  // The printer is switched off while the order is still unanswered, so that the failure to print
  // meets an order that has just been confirmed.
  await printer.uncheck()
  await sandbox.mend()
  await client.locator('#btnSave').click()
  await answer(client, '确定提交')
  // The second try is told that the order was stored already, and goes on to the slip as after any
  // save.
  await answer(client, '已经保存成功')
  await client.getByText('MPT-II').click()
  await client.locator('#btnSavePrinter').click()
  await answer(client, '连接打印机出错')
  // The slip is still to come when the phone is locked.
  await reloadClient(page)
  await answer(client, '刚才的单已经保存')
  await printer.check()
  // The hotel's topmost entry should be the new order; the total on the slip proves that it is.
  await client.locator('.list-item').filter({ hasText: hotel }).first().click()
  await client.locator('#btnPrint').click()
  await expect(page.locator('.paper')).toContainText(`合计：${packed}`)

  const { data } = await ask(page, 'workOutOrderInfo/ajax/loadWorkOutOrderInfoList')
  const orders = data.entities.filter((order: { cusComName: string }) => order.cusComName === hotel)
  // The newest order comes first. Had the two tries made two orders, the second entry would be
  // fresh as well, with `outState` 0 instead of 1.
  expect(orders[0]).toMatchObject({ outState: 0, totalQty: packed })
  expect(orders[1]).toMatchObject({ outState: 1 })
})

test('whoever packs is told that a colleague was faster with one of the packs, and sends the others', async ({
  page,
  open,
  client,
}) => {
  await open('washing/workCheckOrder/addWorkOutOrderInfo')
  await choose(client, hotel)
  const packed = await read(page, client)
  const query = { orderState: 0, pageSize: 1 }
  // One pack that still waits is looked up after the page has read it. The test relies on its
  // being in this pile, as the total later drops by its quantity.
  const waiting = await ask(page, 'workCheckOrder/ajax/loadWorkCheckOrderList', query)
  const taken: WorkCheckOrder = waiting.data.entities[0]
  // The pack goes straight to another customer's order on the server, and the page learns of it
  // only when it saves.
  await post(page, 'workOutOrderInfo/ajax/saveWorkOutOrderInfo', {
    cusComId: await customerId(page, '杭州钱江望潮国际大酒店'),
    workOutOrderDetailList: [{ checkOrderId: taken.id }],
  })

  await client.locator('#btnSave').click()
  await answer(client, '确定提交')
  await answer(client, '已经配货')
  // That pack has to be taken off the pile.
  await expect(sums(client).last()).toHaveText(String(packed - taken.totalQty))
  // The refusal sends nothing, so a second save is needed for the rest. With 120 pieces read and
  // 20 in the taken pack, it sends 100.
  await client.locator('#btnSave').click()
  await answer(client, '确定提交')
  // The printer is asked for once the order is stored, so waiting for it keeps the list from being
  // loaded too early.
  await client.getByText('MPT-II').waitFor()
  const { data } = await ask(page, 'workOutOrderInfo/ajax/loadWorkOutOrderInfoList')
  expect(data.entities[0]).toMatchObject({
    cusComName: hotel,
    totalQty: packed - taken.totalQty,
  })
})

test('whoever is chosen late gets the packs that are seen, and hotels with departments name one', async ({
  page,
  open,
  client,
  sandbox,
}) => {
  // This is a gate: the route below holds its request until `tellOwed` is called. The empty
  // function is just a start value, replaced at once because a promise runs its executor
  // immediately.
  let tellOwed = () => {}
  const isTapped = new Promise<void>((resolve) => {
    tellOwed = resolve
  })
  await page.route('**/loadOweCustomers*', (route) => isTapped.then(() => route.continue()))
  // `open` has to come back while the list is still held, or the gate would never be opened.
  await open('washing/workRepairOrderInfo/addRepairOrderInfo', {}, { beforeAnswers: true })
  await client.locator('#cusComName').click()
  // The wait begins before the gate opens, so that the answer can't slip by.
  const owed = page.waitForResponse('**/loadOweCustomers*')
  tellOwed()
  await owed
  // Only one choice is open.
  await choose(client, hotel)
  await read(page, client, packs, 60)
  // The total is kept as text and compared after each change of customer, failure and retry: the
  // packs must outlast them all.
  const packed = await sums(client).last().innerText()
  await client.locator('#cusComName').click()
  await choose(client, '杭州钱江望潮国际大酒店')
  await client.locator('#btnSave').click()
  await answer(client, '请选择客户部门')
  // Choosing the department loads the products anew, and this load is refused. The packs have to
  // stay, both without the table's data and after the retry.
  await sandbox.fault({ kind: 'refuse', path: 'loadProductInfoList', message: '系统繁忙' })
  await client.getByRole('button', { name: '客房部' }).click()
  await expect(client.locator('#cusDeptPicker')).toHaveValue('客房部')
  await answer(client, '系统繁忙')
  await expect(sums(client).last()).toHaveText(packed)
  await client.getByRole('button', { name: '重试' }).click()
  await expect(sums(client)).toHaveCount(7)
  await expect(sums(client).last()).toHaveText(packed)

  // The wording is that of a pack taken by a colleague, but here the refusal is made up and every
  // pack is still free. So none may leave the list.
  await sandbox.fault({ kind: 'refuse', path: 'saveWorkRepairOrderInfo', message: '已经配货' })
  await client.locator('#btnSave').click()
  await answer(client, '确定提交')
  await answer(client, '已经配货')
  await expect(sums(client).last()).toHaveText(packed)
  // The order is for whoever is chosen when it is asked about, not when its button was tapped.
  let tellDepts = () => {}
  // A second gate holds the departments of the next customer, on which the save depends.
  const isCorrected = new Promise<void>((resolve) => {
    tellDepts = resolve
  })
  const inn = '湖州竹外山房度假酒店'
  // The `\b` ends the id: with 12 it matches `comId=12` but not `comId=123`.
  const departments = new RegExp(`DeptInfoListForPicker.*comId=${await customerId(page, inn)}\\b`)
  await page.route(departments, (route) => isCorrected.then(() => route.continue()))
  await client.locator('#cusComName').click()
  await choose(client, inn)
  // This tap waits for the held departments. The customer is changed meanwhile, and the gate opens
  // only when the new customer's table stands.
  await client.locator('#btnSave').click()
  await client.locator('#cusComName').click()
  await choose(client, '安吉云溪民宿')
  await expect(sums(client)).toHaveCount(7)
  tellDepts()
  await answer(client, '确定提交')
  await answer(client, '是否继续填单', '继续填单')
  const { data } = await ask(page, 'workRepairOrderInfo/ajax/loadWorkRepairOrderInfoList')
  // The packs have gone through three changes of customer and arrive undiminished on the last
  // one's order.
  expect(data.entities[0]).toMatchObject({ cusComName: '安吉云溪民宿', totalQty: Number(packed) })
  await choose(client, hotel)
  await expect(sums(client).nth(2)).toHaveText('0')
  await expect(sums(client).last()).toHaveText('0')
})

test('whoever packs and delivers at once leaves a delivery behind, and owes the hotel less', async ({
  page,
  open,
  client,
}) => {
  await open('washing/workCheckOrder/addWorkOutOrderInfoForWorkOrder')
  await choose(client, hotel)
  const id = await customerId(page, hotel)
  // The debt is taken before anything is read, as the save will lower it.
  const { owed } = await figures(page, id)
  await client.locator('#assistName').click()
  await picker(client).getByText('陈国平').click()
  await pickerOk(client).click()
  await read(page, client, packs, 100)
  await client.locator('#btnSave').click()
  await answer(client, '确定提交')
  await client.getByText('MPT-II').click()
  await client.locator('#btnSavePrinter').click()
  await answer(client, '是否继续填单', '不填了')
  const slip = await page.locator('.paper').innerText()
  // The number comes from the printed slip this time, so the comparisons below hold the paper
  // against the server's figures.
  const packed = Number(/合计：(\d+)/.exec(slip)![1])
  // A line for each pack.
  expect(slip.match(/1\.8米床单/g)!.length).toBeGreaterThan(1)
  // Nothing remains packed, since the linen leaves at once. Of 300 owed pieces with 100 on the
  // slip, 200 are still owed and to be packed.
  expect(await figures(page, id)).toEqual({
    owed: owed - packed,
    packed: 0,
    toPack: owed - packed,
  })
  const [order] = await workOrders(page, { cusComId: id, orderType: 1 })
  expect(order).toMatchObject({ orderState: 0, totalQty: packed })
  expect(order!.assistList.map(({ nickname }) => nickname)).toContain('陈国平')
})

test('packs are known by their numbers, too, also those that wait on another order', async ({
  page,
  open,
  client,
  sandbox,
}) => {
  // The last step confirms the box that was just filled. What the lookup itself has to say is
  // answered by the caller.
  const enter = async (number: string) => {
    await client.getByRole('button', { name: '查询单号' }).click()
    await client.getByPlaceholder('请输入单号').fill(number)
    await answer(client, '单号')
  }
  await open('washing/workCheckOrder/addWorkOutOrderInfo-bak')
  await client.locator('#cusComName').click()
  await choose(client, hotel)
  const query = { orderState: 0, pageSize: 1 }
  const packed = await ask(page, 'workCheckOrder/ajax/loadWorkCheckOrderList', query)
  const here: WorkCheckOrder = packed.data.entities[0]
  const orders = await ask(page, 'workOutOrderInfo/ajax/loadWorkOutOrderInfoList', { outState: 0 })
  const lines: WorkOutOrderDetail[] = orders.data.entities[0].workOutOrderDetailList
  // It has to be another product than `here`: the row is found by its product's name, and with the
  // same one the filter would match both packs.
  const waiting = lines.find(({ productId }) => productId !== here.productId)!
  // Two seconds for the lookup are enough to tap save while the pack is still on its way.
  await sandbox.fault({ kind: 'slow', path: 'loadWorkCheckOrder', delay: 2000 })
  await enter(String(here.id))
  // No pack joins the list behind the question: it wouldn't be on the order.
  await client.locator('#btnSave').click()
  await answer(client, '确定提交', '取消')
  const row = client.locator('.packed').filter({ hasText: here.productName })
  await expect(row).toContainText(String(here.totalQty))
  await enter(String(here.id))
  await answer(client, '请勿重复扫描')
  // A whole link and a bare number are refused alike if no pack has that number.
  for (const unknown of [`http://localhost/${here.id - 1}`, '1']) {
    await enter(unknown)
    await answer(client, '单号不存在')
  }
  // This pack is on an order that hasn't gone out, so the page asks before taking it from there.
  await enter(String(waiting.checkOrderId))
  await answer(client, '是否需要强制回收', '是')
  await expect(client.locator('.packed')).toHaveCount(2)
  // Only the pack taken from the other order remains, which is why the stored total is
  // `waiting.qty` alone.
  await row.getByRole('button', { name: '删除' }).click()
  await answer(client, '确定要删除')
  await expect(client.locator('.packed')).toHaveCount(1)

  await client.locator('#btnSave').click()
  await answer(client, '确定提交')
  await client.locator('#btnScanDevice').click()
  await client.locator('#devList').selectOption('MPT-II', atDevices)
  const printer = page.getByRole('checkbox', { name: 'MPT-II' })
  await printer.uncheck()
  // The element itself is held, not its locator: the same dialog comes back after the failure, and
  // a locator would find the new button. Only the old one's vanishing shows that the first try has
  // begun.
  const choice = await client.locator('#btnSaveSetting').elementHandle()
  await client.locator('#btnSaveSetting').click()
  await choice!.waitForElementState('hidden')
  // It is off, and asked for again.
  await client.locator('#btnSaveSetting').waitFor(atDevices)
  await printer.check()
  await client.locator('#btnSaveSetting').click()
  await client.getByText('是否继续填单').waitFor(atDevices)
  const { data } = await ask(page, 'workOutOrderInfo/ajax/loadWorkOutOrderInfoList')
  expect(data.entities[0]).toMatchObject({ cusComName: hotel, totalQty: waiting.qty })
  const slip = page.locator('.paper')
  await expect(slip).toContainText(`${waiting.productName}  (${waiting.qty})`)
  await expect(slip).toContainText(String(data.entities[0].id))
})
