// The catalogue of linen and what customers pay for it: filled in like a sheet of paper, and what follows from it.
import type { Page } from '@playwright/test'
import type { CompanyProductInfo, ProductInfo } from '#business/products'
import type { WorkOrderInfo } from '#business/workOrders'
import { atRest } from './atRest'
import { expect, test } from './fixtures'
import { answer, ask, picker, pickerOk, withTray, workOrders } from './steps'

const village = '富春桃源度假村'

/**
 * This asks the server, not the page, so what a test compares with it is what has been stored and
 * not merely what stands in the grid.
 */
const catalogue = async (page: Page): Promise<CompanyProductInfo[]> =>
  (await ask(page, 'companyProductInfo/ajax/loadProductInfoList')).data

/**
 * The department 0 stands for the customer without any of its departments; the tests about a
 * department send its own number with the same call.
 */
const pricesOf = async (page: Page, cusComId: number): Promise<ProductInfo[]> =>
  (await ask(page, 'productInfo/ajax/loadProductInfoListForManage', { cusComId, cusDeptId: 0 }))
    .data

/** The first work order of that kind tells whose prices a test is about. */
async function orderWhere(page: Page, isOne: (order: WorkOrderInfo) => boolean) {
  // This leads the page away from where it is, so each test calls it before it opens the grid or
  // form it is about.
  await page.goto('/html/washing/workOrderInfo/listWorkOrderInfo.html')
  // Without a match this is undefined in spite of the exclamation mark, and the test stops where
  // it takes cusComId out of it.
  return (await workOrders(page)).find(isOne)!
}
const isVillage = ({ cusComName }: WorkOrderInfo) => cusComName === village

/** What moves a row, and offers what can be done with it; it is named after the row and its number. */
const handleOf = (page: Page, product: string) =>
  page.getByRole('button', { name: new RegExp(`^操作 ${product} \\d+$`) })

/** A field or, in rows that nobody types into, what stands in its place. */
const cell = async (page: Page, product: string, column: string) => {
  // The place is read now and is fixed in the locator that comes back. Once rows have moved, that
  // locator points at whatever stands in the place, so ask for a cell anew after each change of
  // the order.
  const handle = handleOf(page, product)
  const place = await handle.locator('..').getAttribute('data-place')
  return page.locator(`[data-place="${place}"] [data-name="${column}"]`)
}

/** Types into a column, from a product down. */
async function enter(page: Page, product: string, column: string, ...values: (string | number)[]) {
  // Only the first cell is clicked. Enter moves on to the same column of the next row, so several
  // values fill neighbouring rows: 0.7, 1.5 and 0.5 typed from 枕套 on land in 枕套, 浴巾 and 面巾.
  await (await cell(page, product, column)).click()
  for (const value of values) {
    await page.keyboard.type(String(value))
    await page.keyboard.press('Enter')
  }
}

const chooseRow = (page: Page, product: string) => handleOf(page, product).click()

const menu = async (page: Page, entry: string) => {
  await page.locator('#btnMenu').click()
  await page.getByRole('button', { name: entry, exact: true }).click()
}

test('the catalogue is filled in, sorted, extended and saved once, also when an answer is lost', async ({
  signInAs,
  open,
  page,
  sandbox,
  expectError,
}) => {
  await signInAs('manager')
  await open('washing/companyProductInfo/listProductInfo')
  // The last value has the full stop of a Chinese keyboard, and is expected to be stored as 0.5.
  await enter(page, '枕套', 'washingPrice', 0.7, 1.5, '0。5')
  // A keyboard that composes puts in what is chosen as a whole.
  await (await cell(page, '浴袍', 'washingPrice')).click()
  // Typing key by key can't imitate such a keyboard, so this talks to the browser over its own
  // protocol, which works in Chromium only.
  const keyboard = await page.context().newCDPSession(page)
  // The cursor stands behind the three characters composed so far. The text inserted next replaces
  // them as a whole, and 12.5 has to be what is stored, not 12 followed by 12.5.
  const composed = { text: '12。', selectionStart: 3, selectionEnd: 3 }
  await keyboard.send('Input.imeSetComposition', composed)
  await keyboard.send('Input.insertText', { text: '12。5' })
  await page.getByText('百分比').click()
  // Read before anything is saved: percent tells what the cell has to show now, and price is
  // compared at the end, when only the percentage may have changed.
  const pillow = (await catalogue(page)).find(({ productName }) => productName === '枕套')!
  const [{ deptId, percent, price } = {}] = pillow.priceList
  const rate = await cell(page, '枕套', `dept${deptId}`)
  await expect(rate).toContainText(`${percent}%`)
  await enter(page, '枕套', `dept${deptId}`, 33)
  // Changing over to fixed prices would drop the 33 that has just been typed, so the page asks
  // first; after a refusal the percentages have to be still chosen.
  await page.getByText('指定价格').click()
  await answer(page, '还没有保存的工价会丢失', '取消')
  await expect(page.getByRole('radio', { name: '百分比' })).toBeChecked()

  await menu(page, '添加品类')
  await page.getByText('泳池巾').click()
  await page.getByRole('button', { name: '确定' }).click()
  await enter(page, '泳池巾', 'washingPrice', 1.9)
  expectError(/ERR_/)
  // The server gets this save, but its answer doesn't reach the page. The page then has to find
  // out that the submission went through instead of adding the product a second time.
  await sandbox.fault({ kind: 'lost', path: 'updateProductInfoBatch' })
  await page.locator('#btnSave').click()
  await answer(page, '此次提交')
  await answer(page, '保存成功')
  // The new row was saved without a proper answer. Another price for it must change the product
  // that is stored by now, not make a second one.
  await enter(page, '泳池巾', 'washingPrice', 2.1)
  await page.locator('#btnSave').click()
  await answer(page, '保存成功')

  await chooseRow(page, '泳池巾')
  const up = page.getByRole('button', { name: '上移' })
  await up.click()
  await expect(page.getByText('顺序已保存')).toBeVisible()
  // The order whose answer got lost is undone, and wanted again.
  await sandbox.breakdown({ kind: 'lost', path: 'updateProductInfoSort' })
  // Unlike the fault above, the breakdown lasts until mend(), so this move fails, and the row goes
  // back to where it was.
  await up.click()
  await answer(page, '网络错误')
  await sandbox.mend()
  await page.getByRole('button', { name: '下移' }).click()
  await atRest(page)
  // One move up was stored, one undone, and one went down again; with these two the product stands
  // two places above where it began.
  await up.click()
  await up.click()
  // Nothing on the page tells when the last of several quick moves is stored, so the server is
  // asked until the product is at index 10, counted from 0.
  await expect
    .poll(async () =>
      (await catalogue(page)).map(({ productName }) => productName).indexOf('泳池巾'),
    )
    .toBe(10)
  // Moved once more, the row from before would take the place of another.
  await menu(page, '刷新列表')
  // Reading the list afresh also lets go of the chosen row, and its tools disappear with it.
  await expect(up).toBeHidden()
  const stored = await catalogue(page)
  // This keeps every product of that name instead of the first one. As toMatchObject compares the
  // length of arrays, too, a product that was saved twice fails the test.
  const priceOf = (name: string) => stored.filter((each) => each.productName === name)
  expect(priceOf('泳池巾')).toMatchObject([{ washingPrice: 2.1, costPrice: 58 }])
  // The percentage is the new one while the fixed price beside it is still the one from before.
  // The empty objects only say that there are three departments.
  expect(priceOf('枕套')).toMatchObject([
    { washingPrice: 0.7, priceList: [{ percent: 33, price }, {}, {}] },
  ])
  expect(priceOf('浴巾')).toMatchObject([{ washingPrice: 1.5 }])
  expect(priceOf('面巾')).toMatchObject([{ washingPrice: 0.5 }])
  expect(priceOf('浴袍')).toMatchObject([{ washingPrice: 12.5 }])
})

test('a long catalogue shows the newest product, too: it would be added once more', async ({
  signInAs,
  open,
  page,
  sandbox,
}) => {
  const manager = await sandbox.elsewhere('manager')
  const add = (productName: string) =>
    manager('/washing/companyProductInfo/ajax/saveProductInfo', { productName })
  // These hundred go out at the same time and arrive in any order. The apron is sent only when all
  // of them are answered, which makes it the newest for certain.
  await Promise.all(Array.from({ length: 100 }, (_, place) => add(`餐巾${place}`)))
  await add('厨师围裙')
  await signInAs('manager')
  await open('washing/companyProductInfo/listProductInfo')
  // The row may lie far below what the window shows, so it only has to be part of the page.
  await expect(handleOf(page, '厨师围裙')).toBeAttached()
})

test('a price that a colleague has changed meanwhile is not undone', async ({
  signInAs,
  open,
  page,
  sandbox,
}) => {
  await signInAs('manager')
  await open('washing/companyProductInfo/listProductInfo')
  await enter(page, '枕套', 'washingPrice', 0.9)
  // From here on the order matters: the page has loaded the old price of 浴巾 and holds an unsaved
  // one for 枕套 when the colleague's change reaches the server. Saving must not send the old price
  // back.
  const towel = (await catalogue(page)).find(({ productName }) => productName === '浴巾')!
  const { comProductId, productName } = towel
  const colleague = await sandbox.elsewhere('owner')
  // The price is sent as price here, and read back from the catalogue as washingPrice.
  const change = { comProductId, productName, price: 1.75 }
  await colleague('/washing/companyProductInfo/ajax/updateProductInfo', change)
  await page.locator('#btnSave').click()
  await answer(page, '保存成功')
  const stored = await catalogue(page)
  const prices = ['枕套', '浴巾'].map((name) => stored.find((each) => each.productName === name))
  expect(prices).toMatchObject([{ washingPrice: 0.9 }, { washingPrice: 1.75 }])
})

test('whoever may not see what linen costs leaves that as it is', async ({
  signInAs,
  open,
  page,
}) => {
  await signInAs('office')
  await open('washing/companyProductInfo/listProductInfo')
  await enter(page, '枕套', 'washingPrice', 0.9)
  // The grid has been typed into by now, so the column is really absent and not just yet to be
  // loaded.
  await expect(page.getByText('单价')).toHaveCount(0)
  await page.locator('#btnSave').click()
  await answer(page, '保存成功')
  // 枕套 is at index 2, counted from 0. Its cost isn't on the page, so a save that sent the whole
  // row could empty it; the 12 has to survive.
  expect((await catalogue(page))[2]).toMatchObject({ washingPrice: 0.9, costPrice: 12 })
})

test('a product goes into another one with its linen, its prices and what customers are owed', async ({
  signInAs,
  open,
  page,
}) => {
  await signInAs('owner')
  await open('washing/companyProductInfo/listProductInfo')
  // Each call reads the catalogue again. Both products are fetched before the merge, because the
  // first can't be found by its name afterwards.
  const named = async (name: string) =>
    (await catalogue(page)).find(({ productName }) => productName === name)!
  const [from, into] = [await named('面巾'), await named('浴巾')]
  const storages = await ask(page, '/storage/storageInfo/ajax/loadStorageInfoList')
  const { storageId } = storages.data.entities[0]
  const { cusComId } = (await workOrders(page)).find(({ sourceType }) => sourceType === 1)!
  /** How many pieces lie in the storage, and how many the customer is owed. */
  const counts = async ({ comProductId }: CompanyProductInfo): Promise<number[]> => {
    // The two lists name the product differently: the stock by productId, the customer's prices by
    // refProductId. Both are compared with the number it has in the catalogue. A product that is
    // missing from a list counts as 0, which is what the deleted one comes to.
    const stock = await ask(page, 'companyProductInfo/ajax/loadStorageProductInfoList', {
      storageId,
    })
    const isOne = (each: { refProductId: number }) => each.refProductId === comProductId
    const inStock = (each: { productId: number }) => each.productId === comProductId
    return [
      stock.data.find(inStock)?.systemQty ?? 0,
      (await pricesOf(page, cusComId)).find(isOne)?.oweCount ?? 0,
    ]
  }
  const [before, other] = [await counts(from), await counts(into)]
  // With a zero among the four counts, the sums below could be right although nothing had been
  // moved.
  expect(Math.min(...before, ...other)).toBeGreaterThan(0)

  await chooseRow(page, '面巾')
  await page.getByRole('button', { name: '删除', exact: true }).click()
  const choice = page.getByRole('dialog')
  await expect(choice).toContainText('删除的品类是：面巾，请选择合并到哪个新品类下')
  // A product can't be merged into itself, so it isn't among the choices.
  await expect(choice.getByRole('radio', { name: '面巾' })).toHaveCount(0)
  // Confirmed without a choice, the dialog only complains and stays open, so the choice can still
  // be made in it.
  await choice.getByRole('button', { name: '确定' }).click()
  await answer(page, '必须选择一个新品类')
  await choice.getByText('浴巾').click()
  await choice.getByRole('button', { name: '确定' }).click()
  await answer(page, '合并的品类名称不一致')
  await answer(page, '确定要删除吗')
  await answer(page, '删除成功')
  await expect(page.getByRole('button', { name: '操作 面巾' })).toHaveCount(0)
  // Place by place, pieces in stock are added to pieces in stock and owed ones to owed ones: with
  // 20 and 3 going into 50 and 5, it would have to be 70 and 8.
  expect(await counts(into)).toEqual(other.map((count, place) => count + before[place]!))
  expect(await counts(from)).toEqual([0, 0])
})

test("a price in a customer's grid is what its next order costs", async ({
  signInAs,
  open,
  page,
}) => {
  await signInAs('manager')
  const { cusComId } = await orderWhere(page, isVillage)
  await open('washing/productInfo/listProductInfo', { cusComId })
  const [sheet] = await pricesOf(page, cusComId)
  // The columns are named after the numbers of the customer's departments, which are only known
  // from the server.
  const [first, second, third] = sheet!.priceList.map(({ deptId }) => `dept${deptId}`)
  await enter(page, '1.8米床单', 'washingPrice', 2)
  await enter(page, '1.8米床单', first!, 0.3)
  await enter(page, '1.8米床单', second!, 0.2)
  await enter(page, '1.8米床单', third!, 0)
  // The three departments get 0.3 + 0.2 + 0 = 0.5 of a price of 2, which makes 25.0%.
  await expect(page.getByText('25.0%')).toBeVisible()
  await (await cell(page, '枕套', 'washingPrice')).click()
  await page.keyboard.press('Delete')
  await page.locator('#btnSave').click()
  await answer(page, '没有选择价格生效日期')
  await answer(page, '第 3 行的洗涤价格不能为空！')
  // Nothing is clicked before this: after the complaint about row 3 the cursor has to be back in
  // the empty price, or the 0.6 goes astray.
  await page.keyboard.type('0.6')
  await page.locator('#btnSave').click()
  await answer(page, '没有选择价格生效日期')
  await answer(page, '保存成功')

  await signInAs('driver')
  await open('washing/workOrderInfo/addWorkOrderInfo')
  await page.locator('.choice', { hasText: '收洗部' }).click()
  await picker(page).getByText(village, { exact: true }).click()
  await page.locator('[name=getCount]').first().fill('77')
  await page.locator('#btnSave').click()
  // The questions come one after another in this order, and each has to be answered before the
  // next one appears.
  for (const text of ['还没有上传底单照片', '确定要提交该工单吗', '工单提交成功'])
    await answer(page, text)
  await expect(page).toHaveURL(/listWorkOrderInfo/)
  const order = (await workOrders(page)).find(({ totalQty }) => totalQty === 77)
  // 77 pieces at the price of 2 that the manager has just saved are 154. Nothing else is counted
  // in this order, so its total quantity is enough to find it.
  expect(order?.washingAmount).toBe(154)
})

test("a department's grid takes over the company's products and piece prices, and keeps what is typed", async ({
  signInAs,
  open,
  page,
}) => {
  await signInAs('manager')
  const isRestaurant = ({ cusDeptName }: WorkOrderInfo) => cusDeptName === '餐饮部'
  const { cusComId, cusDeptId } = await orderWhere(page, isRestaurant)
  await open('washing/productInfo/listProductInfo', { cusComId })
  await page.locator('.choice', { hasText: '餐饮部' }).click()
  await page.getByText('百分比').click()
  await chooseRow(page, '口布')
  // This works on the row chosen just before, and overwrites its piece prices; hence the question.
  await page.getByRole('button', { name: '同步工价' }).click()
  await answer(page, '替换这一行的工价')
  await menu(page, '添加品类')
  for (const name of ['浴巾', '毛毯']) await page.getByRole('dialog').getByText(name).click()
  await page.getByRole('button', { name: '确定' }).click()
  await enter(page, '毛毯', 'deductQty', 4)
  // The phone was locked, and shows the page afresh.
  await page.evaluate(() => document.dispatchEvent(new Event('visibilitychange')))
  // Nothing has been saved yet, so the 4 can only come back if the page itself has kept what was
  // typed.
  await page.reload()
  await expect(await cell(page, '毛毯', 'deductQty')).toContainText('4')
  await page.locator('#btnSave').click()
  await answer(page, '没有选择价格生效日期')
  await answer(page, '保存成功')

  const query = { cusComId, cusDeptId }
  const { data, cusRef } = await ask(page, 'productInfo/ajax/loadProductInfoListForManage', query)
  expect(cusRef.priceType).toBe(1)
  // The row that took over the prices and both added products are expected to have the same three.
  // 椅套 was neither, so only its name and place are checked.
  const shares = [{ price: 12 }, { price: 9 }, { price: 6 }]
  expect(data.slice(1)).toMatchObject([
    { productName: '口布', priceList: shares },
    { productName: '椅套' },
    { productName: '浴巾', washingPrice: 1.3, priceList: shares },
    { productName: '毛毯', deductQty: 4, priceList: shares },
  ])
})

test('what a department without products is offered is its own once somebody works on it', async ({
  signInAs,
  open,
  page,
}) => {
  await signInAs('manager')
  // The order only serves to find the customer. The department that is tested is another one,
  // whose number is 614 in the query below.
  const { cusComId } = await orderWhere(page, ({ cusDeptName }) => cusDeptName === '餐饮部')
  await open('washing/productInfo/listProductInfo', { cusComId })
  await page.locator('.choice', { hasText: '康体中心' }).click()
  await enter(page, '枕套', 'washingPrice', 0.77)
  await chooseRow(page, '浴袍')
  await page.getByRole('button', { name: '上移' }).click()
  // Nothing is stored yet, so no order is either.
  await atRest(page)
  // A message that is still on its way would also count as none, which is why the page has to come
  // to rest before this.
  await expect(page.getByText('顺序已保存')).toHaveCount(0)
  await chooseRow(page, '地巾')
  await page.locator('.row-tools').getByRole('button', { name: '删除' }).click()
  await answer(page)

  // One that isn't among them is made on the way: the server has a product now, and offers no others any more.
  await menu(page, '添加品类')
  await page.getByText('添加新品类').click()
  await answer(page)
  await page.locator('#productName').fill('桌旗')
  await page.locator('#btnSave').click()
  await answer(page, '保存成功')
  const rows = page.getByRole('button', { name: /^操作 / })
  // Six of the offered products are left after 地巾 was deleted, and 桌旗 makes seven. The numbers
  // have to run on without a gap, and a list of texts also fixes how many rows there are.
  await expect(rows).toHaveText(['1', '2', '3', '4', '5', '6', '7'])
  await page.locator('#btnSave').click()
  await answer(page, '没有选择价格生效日期')
  await answer(page, '保存成功')

  const { data } = await ask(page, 'productInfo/ajax/loadProductInfoListForManage', {
    cusComId,
    cusDeptId: 614,
  })
  const stored = data.map((each: ProductInfo) => `${each.productName} ${each.washingPrice}`)
  // In the order in which they stood there.
  expect(stored.pop()).toMatch('桌旗')
  expect(stored).toEqual([
    '1.8米床单 2.6',
    '1.8米被套 3.2',
    '枕套 0.77',
    '浴巾 1.3',
    '面巾 0.45',
    '浴袍 3.5',
  ])
})

test('a maker takes what it lacks from the templates, and deletes by merging', async ({
  signInAs,
  open,
  page,
  sandbox,
}) => {
  await signInAs('makerOwner')
  await open('washing/companyProductInfo/listProductInfo_customer')
  const names = page.locator('.list h2')
  // Waiting for the thirteen makes sure that the maker's list is loaded before anything is picked;
  // what counts as lacking depends on it.
  await expect(names).toHaveCount(13)
  const pick = async (...products: string[]) => {
    await page.getByRole('button', { name: '添加' }).click()
    await picker(page).getByText('全部品类').click()
    for (const name of products) await picker(page).getByText(name, { exact: true }).click()
    await pickerOk(page).click()
  }
  // The maker has both already, so nothing is left to add, and the page says so.
  await pick('浴巾', '台布')
  await answer(page, '请选择未品类')
  // Nobody knows what the maker has while its list couldn't be loaded.
  await sandbox.fault({ kind: 'refuse', path: 'loadProductInfoList', message: '服务器忙' })
  await page.reload()
  await page.getByText('服务器忙').waitFor()
  // The first refusal was used up by the reload. This one meets the attempt to load the list again
  // that picking brings about, so still nothing may be added.
  await sandbox.fault({ kind: 'refuse', path: 'loadProductInfoList', message: '服务器忙' })
  await pick('浴巾')
  await page.getByRole('button', { name: '重试' }).click()
  await expect(names).toHaveCount(13)
  await sandbox.fault({ kind: 'refuse', path: 'saveTempProductInfo', message: '模板已停用！' })
  await pick('泳池巾')
  await answer(page, '模板已停用！')
  // Two are picked but only 泳池巾 is lacking, so 13 become 14 and not 15.
  await pick('泳池巾', '浴巾')
  await expect(names).toHaveCount(14)

  await page.locator('li', { hasText: '泳池巾' }).getByRole('button', { name: '删除' }).click()
  await page.getByRole('dialog').getByText('浴巾').click()
  await page.locator('#btnTake').click()
  // The third argument names the button to press; merging into a product of another name has to be
  // agreed to.
  await answer(page, '合并的品类名称不一致', '是')
  await answer(page, '确认删除该品类吗')
  await answer(page, '删除成功')
  await expect(names).toHaveCount(13)
})

test("a customer's single product gets a new price from this month on, not from a past one", async ({
  signInAs,
  open,
  page,
}) => {
  await signInAs('manager')
  const { cusComId } = await orderWhere(page, isVillage)
  const [, , pillow] = await pricesOf(page, cusComId)
  await open('washing/productInfo/editProductInfo', { productId: pillow!.productId })
  const rate = page.getByLabel('收洗部 价格')
  await expect(rate).toHaveValue(String(pillow!.priceList[0]!.price))
  // A numeral in Chinese characters isn't taken for a number, and the message names the field.
  await rate.fill('十')
  await page.locator('#btnSave').click()
  await answer(page, '收洗部 价格应为数字')
  await rate.fill('0.125')
  await page.locator('#aviliableDate').click()
  // January after one step back is past whenever the test runs; January of the current year
  // wouldn't be if it ran in January.
  await page.getByRole('button', { name: '-1' }).click()
  await page.getByRole('button', { name: '1月', exact: true }).click()
  await page.locator('#btnSave').click()
  await answer(page, '生效月份不能小于当前月份！')
  await page.locator('#aviliableDate').click()
  await page.getByRole('button', { name: '本月' }).click()
  await page.locator('#btnSave').click()
  await answer(page, '保存成功')
  await expect(page).toHaveURL(/listWorkOrderInfo/)
  const saved = (await pricesOf(page, cusComId))[2]!
  const { price } = pillow!.priceList[1]!
  // Only the first department's price was typed. The second must keep its own, and the third is
  // merely there.
  expect(saved.priceList).toMatchObject([{ price: 0.125 }, { price }, {}])
  // The month that was chosen is stored as its first day.
  expect(saved.aviliableDate).toMatch(/-01$/)
})

test('a new price undoes neither what others have changed in the product nor what is owed by now', async ({
  signInAs,
  open,
  page,
  sandbox,
}) => {
  await signInAs('manager')
  const { cusComId } = await orderWhere(page, isVillage)
  const [product] = await pricesOf(page, cusComId)
  const { productId, productName, washingPrice, oweCount, priceList } = product!
  await open('washing/productInfo/editProductInfo', { productId })
  // The form is open by now and holds the old debt and the old prices. The owner's change comes
  // after that, so a save that sent the whole form would undo it.
  const meanwhile = await sandbox.elsewhere('owner')
  await meanwhile('/washing/productInfo/ajax/updateProductInfo', {
    productId,
    productName,
    washingPrice,
    oweCount: oweCount + 40,
    'priceList[0].refId': priceList[0]!.refId,
    'priceList[0].deptId': priceList[0]!.deptId,
    'priceList[0].newPrice': 0.77,
  })
  await page.getByLabel('洗涤价格').fill('3.5')
  await page.locator('#btnSave').click()
  await answer(page, '保存成功')
  const [saved] = await pricesOf(page, cusComId)
  // The 3.5 comes from this form and the 40 more from the owner: both changes have to be there.
  expect(saved).toMatchObject({ washingPrice: 3.5, oweCount: oweCount + 40 })
  expect(saved!.priceList[0]!.price).toBe(0.77)
})

test.describe('on the handheld', () => {
  test.use(withTray)

  test('what customers are owed is printed on one receipt', async ({
    signInAs,
    open,
    client,
    page,
  }) => {
    await signInAs('manager')
    await open('washing/productInfo/printCustomerProduct')
    // The printer belongs to what surrounds the app, so it is switched on page, while the app
    // itself is operated through client.
    const printer = page.getByRole('checkbox', { name: 'MPT-II' })
    await printer.uncheck()
    await client.locator('#btnPrint').click()
    await client.getByText('MPT-II').click({ timeout: 20_000 })
    await client.locator('#btnSavePrinter').click()
    await client.getByText('连接打印机出错').waitFor()
    // Nobody taps once more who sees that.
    await expect(client.getByText('正在打印小票')).toBeVisible()
    await answer(client, '连接打印机出错')
    await printer.check()
    // The same button is pressed again without choosing the printer anew: a failed connection must
    // leave the dialog as it was.
    await client.locator('#btnSavePrinter').click()
    const [first, second] = await client.locator('.card').allInnerTexts()
    const rule = '-'.repeat(25)
    const receipt = page.locator('.paper')
    await expect(receipt).toContainText(village, { timeout: 20_000 })
    const printed = (await receipt.innerText()).split('\n').filter((line) => line.trim())
    // The receipt is expected to begin with the lines of the first two cards, each followed by a
    // rule of 25 dashes. Empty lines are left out on both sides, and what comes after the second
    // rule isn't compared.
    const shown = [first!, rule, second!, rule].flatMap((part) => part.split('\n')).filter(Boolean)
    expect(printed.slice(0, shown.length)).toEqual(shown)
  })
})
