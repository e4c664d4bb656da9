// Goods go from one company to the other: what left a storage on a delivery note is signed for, or booked in.
import type { Page } from '@playwright/test'
import type { ContractOrderInfo } from '#business/deliveryNotes'
import type { Answer } from '#runtime'
import { expect, test } from './fixtures'
import {
  answer,
  ask,
  type Client,
  lay,
  newestNote,
  numberOn,
  picker,
  pickerOk,
  readChips,
  reloadClient,
  rememberSled,
  withTray,
} from './steps'

/**
 * The id of the storage that the screens call 成品库. The last test in the describe block picks it by
 * that name and expects this id on the saved note.
 */
const finished = 86
/**
 * The id of 二号库, where the washing company books its deliveries in. Stock is read by id while the
 * screens are operated by name, so the two have to stay in step.
 */
const second = 82

/** How much of each product a storage holds. */
async function stockIn(page: Page, storageId: number): Promise<Record<string, number>> {
  // Asks for up to 1000 products at once, so that one page of the list is enough for the stock of
  // a test storage.
  const call = 'companyProductInfo/ajax/loadStorageProductInfoList'
  const { data } = await ask(page, call, { storageId, pageSize: 1000 })
  // A product without a row is absent here rather than 0, which is why callers write `?? 0` for
  // the stock before a delivery. If two rows bore the same name, the later one would win.
  return Object.fromEntries(
    data.map((row: { productName: string; systemQty: number }) => [row.productName, row.systemQty]),
  )
}

/** At what price a storage got each product with its last receipts. */
async function pricesIn(page: Page, storageId: number): Promise<Record<string, number>> {
  // Works in two steps, because the prices stand in the details of a receipt: the last 20 receipts
  // are listed, then their details are loaded side by side. Promise.all keeps the order of the
  // list, whichever answer comes first.
  const calls = '/storage/productInOrder/ajax/'
  const { data } = await ask(page, `${calls}loadProductInOrderList`, { storageId, pageSize: 20 })
  const receipts = await Promise.all(
    data.entities.map(({ inOrderId }: { inOrderId: number }) =>
      ask(page, `${calls}loadProductInOrder`, { inOrderId }),
    ),
  )
  // The newest come first.
  const lines = receipts.reverse().flatMap((receipt) => receipt.data.detailList)
  // For a name that occurs twice, fromEntries keeps the last entry. With the receipts turned
  // round, the last is the newest: a product received at 35 and later at 38.5 comes out at 38.5.
  return Object.fromEntries(lines.map(({ productName, price }) => [productName, price]))
}

/**
 * A click on the field opens the picker, and the entry is found by a part of its text, so 杭州净澜 is
 * enough for the company's full name. The part must fit one entry alone, or the click fails.
 */
const choose = async (client: Client, field: string, name: string) => {
  await client.locator(field).click()
  await picker(client).getByText(name).click()
}

test.describe('to a washing company', () => {
  test.use(withTray)
  test.setTimeout(120_000)
  test.beforeEach(({ page }) => rememberSled(page))

  // The maker writes a note for 4 towels and 6 chair covers. The receiver books in 2 towels by
  // their chips and the other 8 pieces with one button, then the stock is compared with what it
  // was before.
  test('what was counted by hand is booked in by its chips, then the rest at once', async ({
    signInAs,
    open,
    page,
    client,
    sandbox,
    expectError,
  }) => {
    // The answer that gets lost further down shows as a network error in the browser. It is
    // announced here, before it can happen.
    expectError(/ERR_/)
    await signInAs('makerStorekeeper')
    await open('storage/productOutOrder/addProductOutOrder')
    // Products can't be added until a storage is chosen. The first press gets only the request to
    // choose one, and the same button opens the product picker once storage and customer are set.
    await client.getByRole('button', { name: '新增品类' }).click()
    await answer(client, '请选择仓库')
    await choose(client, '#storageName', '成品库')
    await choose(client, '#cusComName', '杭州净澜')
    await client.getByRole('button', { name: '新增品类' }).click()
    for (const name of ['浴巾', '椅套'])
      await picker(client).getByRole('checkbox', { name }).check()
    await pickerOk(client).click()
    // Locators are looked up anew at each use, so these two keep pointing at their lines while the
    // form redraws.
    const towels = client.locator('.entry-lines li').filter({ hasText: '浴巾' })
    const covers = client.locator('.entry-lines li').filter({ hasText: '椅套' })
    await towels.getByLabel('数量').fill('4')
    await towels.getByLabel('单价').fill('38.5')
    // No price is typed for the covers. The form's own price has to travel with the note, and
    // turns up as 35 in the last check of this test.
    await covers.getByLabel('数量').fill('6')
    await client.locator('#btnSave').click()
    await answer(client, '保存成功')
    const { id, totalQty } = await newestNote(page)
    expect(totalQty).toBe(10)
    // Saving the note takes the goods off the maker's stock at once: 4 towels and 6 covers are
    // gone from it before the receiver has signed for anything.
    expect(await stockIn(page, finished)).toMatchObject({ 浴巾: 16, 椅套: 24 })

    await signInAs('storekeeper')
    await open('company/contractOrderInfo/showContractOrderInfo_customer2', { id })
    // Must be read before the first booking. The end of the test compares differences, so it
    // doesn't depend on what the storage held at the start.
    const before = await stockIn(page, second)
    await client.getByRole('button', { name: '扫描入库' }).click()
    await lay(page, '杭州净澜布草洗涤有限公司 · 配送途中', 8)
    // Of the 8 chips, 2 are towels that match the note and 6 belong to nothing on it. The sheet
    // names the 6, and the booking below covers 2 pieces.
    await readChips(page, client, 8)
    const sheet = client.getByRole('dialog', { name: '收货入库' })
    await expect(sheet.getByRole('row', { name: '浴巾' })).toContainText('→ 浴巾')
    await expect(sheet).toContainText('不在此货单中：6')
    await sheet.getByRole('button', { name: '保存入库' }).click()
    await answer(client, '请选择入库仓库')
    // The refusal has opened the picker by itself, so no field is clicked first. Choosing a
    // storage doesn't save yet; the button has to be pressed once more.
    await picker(client).getByText('二号库').click()
    await sheet.getByRole('button', { name: '保存入库' }).click()
    await answer(client, '共2件')
    // 2 of 10 pieces have arrived, so the note stays open and can be booked again.
    await expect(client.getByText('部分签收')).toBeVisible()
    await client.getByRole('button', { name: '扫描入库' }).click()
    await expect(sheet.getByRole('row', { name: '浴巾' })).not.toContainText('→')
    await sheet.getByRole('button', { name: '关闭' }).click()

    // It is booked in, and the answer gets lost: the next try must not do it again.
    await client.getByRole('button', { name: '一键入库' }).click()
    await choose(client, '#storageName', '二号库')
    // Has to be set before the save. A fault strikes one request and is over, so the app's own
    // second try gets through without another click here, unlike a breakdown, which lasts until
    // mend.
    await sandbox.fault({ kind: 'lost', path: 'saveAllFromContractOrder' })
    await client.getByRole('button', { name: '保存入库' }).click()
    await answer(client, '请确保完整收货')
    await answer(client, '此次提交')
    await answer(client, '保存成功')
    await expect(client.getByText('完成签收')).toBeVisible()
    await expect(client.getByRole('button', { name: /入库/ })).toHaveCount(0)
    const after = await stockIn(page, second)
    // Towels are 2 by chip and 2 with the rest, covers are 6 with the rest. Had the repeated
    // request been booked again, this would read 6 and 12.
    expect([after.浴巾! - (before.浴巾 ?? 0), after.椅套! - (before.椅套 ?? 0)]).toEqual([4, 6])
    // The prices on the maker's note have become the receiver's purchase prices, both the typed
    // one and the one that was left alone.
    expect(await pricesIn(page, second)).toMatchObject({ 浴巾: 38.5, 椅套: 35 })
  })

  test('a maker sends a part of what was ordered, and more', async ({
    signInAs,
    open,
    page,
    client,
    sandbox,
    expectError,
  }) => {
    expectError(/ERR_/)
    await signInAs('makerStorekeeper')
    await open('storage/productOutOrder/addProductOutOrderForPurchase', { orderId: 2902 })
    const line = (name: string) => client.locator('.entry-lines li').filter({ hasText: name })
    const save = client.locator('#btnSave')
    // Reading chips needs a storage too, so this button asks for one before it does anything else.
    await client.locator('#btnGetTagList').click()
    await answer(client, '请先选择仓库')
    await choose(client, '#storageName', '成品库')
    await line('浴巾').getByLabel('实送数').fill('5')
    await save.click()
    // For this order a typed count isn't enough: nothing can be sent before chips were read. The
    // next test has an order without chips, where the count alone will do.
    await answer(client, '没有对应的出库品类信息')

    await lay(page, '南通恒织纺织品有限公司 · 成品库', 7)
    await readChips(page, client, 7)
    await expect(client.locator('.entry-lines li')).toHaveCount(7)
    // A product with nothing left to send on the order still gets its line when its chip is read.
    await expect(line('浴袍')).toContainText('待送数0')
    // Of the seven lines, three remain: 浴巾, 面巾 and 枕套. Each removal asks for confirmation, which
    // must be answered before the next button can be pressed.
    for (const name of ['地巾', '浴袍', '床单', '被套']) {
      await line(name).getByRole('button', { name: '删除' }).click()
      await answer(client, '确定要删除这个品类吗')
    }
    // Five were counted before one was read.
    await line('浴巾').getByLabel('实送数').fill('5')
    // This lasts until mend, so the app's own tries fail as well and the user is asked to try
    // again. The note is saved on the server all the same.
    await sandbox.breakdown({ kind: 'lost', path: 'saveContractOrderInfoForFac' })
    await save.click()
    await answer(client, '请再试一次')
    await sandbox.mend()
    // That less is left to send now is the user's own doing.
    await save.click()
    await answer(client, '此次提交已经保存成功')
    await answer(client, '出库成功')
    const { id, contractOrderDetailList: lines } = await newestNote(page)
    const sent = lines.map(({ productName, qty, realQty }) => `${productName} ${qty} ${realQty}`)
    // The first figure is what was read by chip, the second what was typed as sent: one towel was
    // read, five go out.
    expect(sent).toEqual(['浴巾 1 5', '面巾 1 1', '枕套 1 1'])
    // The stock follows the typed figure, 20 − 5 = 15 towels, and would be 10 had the second save
    // counted again. 地巾 stays at 20 because its line was removed.
    expect(await stockIn(page, finished)).toMatchObject({ 浴巾: 15, 面巾: 19, 枕套: 19, 地巾: 20 })
    await open('storage/productOutOrder/addProductOutOrderForPurchase', { orderId: 2902 })
    await expect(line('浴巾')).toContainText('待送数25')

    await signInAs('storekeeper')
    await open('company/contractOrderInfo/showContractOrderInfo_customer2', { id })
    const before = await stockIn(page, second)
    await client.getByRole('button', { name: '扫描入库' }).click()
    await choose(client, '#storageName', '二号库')
    await lay(page, '杭州净澜布草洗涤有限公司 · 配送途中', 3)
    await readChips(page, client, 3)
    // The page is loaded anew in the middle of reading. The sheet has to be opened again
    // afterwards, and the four chips are read from the start.
    await reloadClient(page)
    await lay(page, '杭州净澜布草洗涤有限公司 · 配送途中', 4)
    await expect(page.getByText('4 个标签', { exact: true })).toBeVisible()
    await client.getByRole('button', { name: '扫描入库' }).click()
    await readChips(page, client, 4)
    // No storage is picked after the reload, so the choice made before it must have been kept. The
    // button for the rest, further down, does ask for its own.
    await client.getByRole('button', { name: '保存入库' }).click()
    await answer(client, '入库成功')
    await expect(client.getByText('部分签收')).toBeVisible()
    await client.getByRole('button', { name: '一键入库' }).click()
    await choose(client, '#storageName', '二号库')
    await client.getByRole('button', { name: '保存入库' }).click()
    await answer(client, '请确保完整收货')
    await answer(client, '入库成功')
    await expect(client.getByText('完成签收')).toBeVisible()
    const after = await stockIn(page, second)
    const arrived = ['浴巾', '面巾', '枕套'].map((name) => after[name]! - (before[name] ?? 0))
    // Chips and the rest together must give what the maker typed as sent, 5 and not 1 for the
    // towels, however the pieces were split between the two bookings.
    expect(arrived).toEqual([5, 1, 1])
  })

  test('linen that was ordered without chips is sent by its count', async ({
    signInAs,
    open,
    page,
    client,
    sandbox,
  }) => {
    // Orders as the washing company's owner beside the page, which can then sign in as the maker
    // without a switch of user.
    const laundry = await sandbox.elsewhere('owner')
    const towels = { productId: 34, productName: '浴巾', price: 32, qty: 30 }
    const { id } = await laundry('/fac/facOrderInfo/saveFacOrderInfo', { ...towels, useChip: 0 })
    await signInAs('makerStorekeeper')
    await open('storage/productOutOrder/addProductOutOrderForPurchase', { orderId: id })
    await choose(client, '#storageName', '成品库')
    const save = client.locator('#btnSave')
    await save.click()
    await answer(client, '没有对应的出库品类信息')
    await client.getByLabel('实送数').fill('5')
    await save.click()
    await answer(client, '出库成功')
    // The order itself has to know of the delivery: 5 of its 30 towels are out, though no chip was
    // read.
    expect((await ask(page, '/fac/facOrderInfo/loadFacOrderInfo', { id })).data.outedQty).toBe(5)
  })

  test('a maker sends only what lies in the storage that it names', async ({
    signInAs,
    open,
    page,
    client,
  }) => {
    await signInAs('makerStorekeeper')
    await open('storage/productOutOrder/addProductOutOrderByBleForFac')
    const lines = client.locator('.entry-lines li')
    // The chips laid down next lie in 成品库, so with this storage chosen none of them may go out,
    // and saving finds nothing to send.
    await choose(client, '#storageName', '外租库')
    await choose(client, '#cusComName', '杭州净澜')
    await lay(page, '南通恒织纺织品有限公司 · 成品库', 2)
    await readChips(page, client, 2)
    await answer(client, '没有可出库的标签')
    await client.locator('#btnSave').click()
    await answer(client, '没有对应的出库品类信息')
    await choose(client, '#storageName', '成品库')
    // The change of storage is enough to bring up both lines. The chips that were refused before
    // aren't read a second time.
    await expect(lines).toHaveCount(2)
    await lines.first().getByLabel('单价').fill('80')
    await client.locator('#btnSave').click()
    await answer(client, '等待出库')
    const { storageId, contractOrderDetailList: sent } = await newestNote(page)
    // The typed 80 replaces the price of the first line alone; the second keeps the 158 that the
    // form proposed.
    expect([storageId, ...sent.map(({ price }) => price)]).toEqual([finished, 80, 158])
  })
})

/**
 * Serves to open the screen and, in the loop that goes back from the platform, to recognise its
 * address.
 */
const received = 'company/contractOrderInfo/showContractOrderInfo_customer'

/** The server answers something that the sandbox wouldn't. */
const changeAnswer = (page: Page, call: string, change: (answer: Answer) => void) =>
  page.route(`**/${call}*`, async (route) => {
    // The request really goes to the sandbox, and status and headers are passed on as they came.
    // The callback changes the parsed body in place; what it returns is ignored. The route must be
    // set before the screen that asks is opened.
    const response = await route.fetch()
    const json = await response.json()
    change(json)
    await route.fulfill({ response, json })
  })

test('how much of each product was sent is told, whichever figure the server knows', async ({
  signInAs,
  open,
  page,
}) => {
  await signInAs('storekeeper')
  await changeAnswer(page, 'loadContractOrderInfoForCustomer', ({ data }) => {
    // Takes the second figure away only where the first one isn't 0, so a line always keeps one
    // that the screen can show.
    for (const line of data.contractOrderDetailList) if (line.qty) delete line.realQty
  })
  await open('company/contractOrderInfo/listContractOrderInfo_customer')
  await page.locator('.list-item').filter({ hasText: '配送数量：25' }).click()
  // The three counts add up to the 25 by which the note was picked: 5 + 8 + 12. `\D` before a
  // digit keeps 15 from passing for 5, and the `s` flag lets the dot cross line breaks.
  await expect(page.locator('tbody tr')).toHaveText([
    /床单.*\D5\s*$/s,
    /枕套.*\D8\s*$/s,
    /椅套.*12\s*$/s,
  ])
})

test('a hotel signs for its goods at the platform, and finds them signed for', async ({
  signInAs,
  open,
  page,
}) => {
  await signInAs('hotelOwner')
  await open('index')
  const list = '/company/contractOrderInfo/ajax/loadContractOrderInfoListForCustomer'
  const { entities } = (await ask(page, list, { orderState: -1 })).data
  // The first note in this state is taken from the list, so the test names no id. Without such a
  // note it stops here.
  const { id } = entities.find((note: ContractOrderInfo) => note.contractState === 2)
  await open(received, { id })
  await page.getByRole('button', { name: '签收' }).click()
  await answer(page, '确定将开始签署签收单合同')
  await page.getByRole('button', { name: '签署', exact: true }).click()
  await expect(page.getByRole('heading', { name: '已签署' })).toBeVisible()
  // The platform's page may count as one or as two.
  while (!page.url().includes(received)) await page.goBack()
  // The receipt was opened before the signing, so it has to fetch its state again when the user
  // comes back.
  await expect(page.getByText('完成签收')).toBeVisible()
  await expect(page.getByRole('button', { name: '签收' })).toHaveCount(0)
})

test.describe('in the installed app', () => {
  test.use(withTray)

  test('a note that was signed at the platform is signed everywhere on the way back', async ({
    signInAs,
    open,
    page,
    client,
  }) => {
    await signInAs('hotelOwner')
    await open('company/contractOrderInfo/listContractOrderInfo_customer')
    const badge = client.locator('#unsignedCount')
    // Read before signing, since the last line expects exactly one less.
    const toSign = await numberOn(badge)
    await client.locator('.list-item').filter({ hasText: '合同签署中' }).click()
    await client.locator('#btnSign').click()
    await answer(client, '确定将开始签署签收单合同')
    await client.getByRole('button', { name: '签署', exact: true }).click()
    await expect(client.getByRole('heading', { name: '已签署' })).toBeVisible()
    await page.locator('.key-back').click()
    await expect(client.getByText('完成签收')).toBeVisible()
    await expect(client.locator('#btnSign')).toHaveCount(0)
    // Back on the list, the badge must have changed without a reload by the test.
    await page.locator('.key-back').click()
    await expect(badge).toHaveText(String(toSign - 1))
  })
})

for (const [title, contract, outcome] of [
  ['has no second signer', { contractState: 2, signerList: [{}] }, '没有签署地址'],
  [
    'names no web address',
    { contractState: 4, signerList: [{}, { signUrl: 'javascript:alert()' }] },
    '没有签署地址',
  ],
  ['is signed while goods are still to come', { contractState: 3 }, '预览签收单'],
] as const) {
  // The first two contracts offer the signing and fail at the address of the second signer, which
  // is absent or no web address. The third has nothing to press and must show the preview straight
  // away.
  test(`a receipt that ${title}`, async ({ signInAs, open, page }) => {
    await signInAs('hotelOwner')
    await changeAnswer(page, 'loadContractOrderInfoForCustomer', (answer) => {
      // Replaces the whole of `extra`, so the contract comes from the table above while the note
      // itself is the sandbox's.
      answer.extra = { contractInfo: { id: 1, ...contract } }
    })
    await open(received, { id: 700012 })
    if (contract.contractState !== 3) {
      await page.getByRole('button', { name: '签收' }).click()
      await answer(page, '确定将开始签署签收单合同')
    }
    await expect(page.getByText(outcome)).toBeVisible()
  })
}

test('several notes become one, with a price for everything', async ({ signInAs, open, page }) => {
  await signInAs('storekeeper')
  // The first product has no cost price and must be priced by hand before the note can be saved.
  // The second has one with four decimals, to show where rounding takes place.
  await changeAnswer(page, 'countProductByOrderId', ({ data }) => {
    data[0].cost_price = null
    data[1].cost_price = 12.3456
  })
  await open('storage/productOutOrder/addOutSignOrderInfo', { cusComId: 108, ids: '700011,700012' })
  const [sheets, cases] = ['床单', '枕套'].map((name) =>
    page.locator('.entry-lines li').filter({ hasText: name }),
  )
  const save = page.getByRole('button', { name: '提交发货单' })
  await save.click()
  await answer(page, '单价不能为空')
  await sheets!.getByLabel('单价').fill('70')
  await cases!.getByLabel('实送数').fill('7')
  // 8 × 70 + 7 × 12.3456 = 560 + 86.4192 = 646.4192, shown as 646.42. Only the total is rounded:
  // the note below is saved with 12.3456.
  await expect(page.locator('.entry-total')).toContainText('646.42')
  await save.click()
  await expect(page.getByRole('alertdialog')).toContainText('保存成功')
  const { contractOrderDetailList: lines } = await newestNote(page)
  expect(lines.map(({ realQty, price }) => [realQty, price])).toEqual([
    [8, 70],
    [7, 12.3456],
  ])
})
