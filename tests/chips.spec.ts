// Clean linen is read by its chips, corrected where the register is wrong, and checked in by packs.
import type { Page } from '@playwright/test'
import type { CompanyProductInfo } from '#business/products'
import { expect, test } from './fixtures'
import {
  answer,
  ask,
  type Client,
  lay,
  nameTwoSizesAlike,
  picker,
  reloadClient,
  rememberDesk,
  rememberSled,
  withTray,
} from './steps'

// Here `page` holds the controls around the reader, such as 放上, 拿走 and 扣扳机, while the app itself
// is driven through `client`. A locator taken from the wrong one finds nothing.
test.use(withTray)
// This limit has to stay above the 60 seconds of a single wait in `atDevices`. Otherwise the whole
// test would be cut off before the step that hangs could report what it was waiting for.
test.setTimeout(120_000)
const atDevices = { timeout: 60_000 }

test.beforeEach(async ({ signInAs, page }) => {
  await signInAs('storekeeper')
  await rememberSled(page)
})

/**
 * A locator is looked up anew at each use, so this can be called before the list exists and still
 * holds after the client was loaded again.
 */
const lines = (client: Client) => client.locator('.read-lines li')

/**
 * Expects the check-in screen to be open. It leaves six lines behind, 5 × 60 known pieces and 4
 * unknown ones, so 304 in all, and the message about the unknown tags is already answered.
 */
async function readWashedLoad(page: Page, client: Client) {
  await page.getByText('洗好的 300 件布草和 4 个新芯片').click()
  await client.locator('#btnGetTagList').click()
  // The long wait stands here because the message comes after the reading, and `answer` is given
  // no time limit of its own.
  await client.getByText('存在未入总库的标签').waitFor(atDevices)
  await answer(client)
  // An array of strings fixes the number of lines, their order and their full text. The tests rely
  // on that order later: `nth(3)` is the towel line.
  await expect(lines(client)).toHaveText([
    '1.8米床单(60)',
    '1.8米被套(60)',
    '枕套(60)',
    '浴巾(60)',
    '面巾(60)',
    '未知品类(4) 新入库',
  ])
}

/** The four unknown pieces are towels, and lie in the second storage. */
async function bookUnknown(client: Client) {
  await client.getByRole('button', { name: '新入库' }).click()
  // Without `exact` this would also match longer names that contain 浴巾, such as 浴巾 70×140cm 白, and
  // a click on more than one match fails.
  await picker(client).getByText('浴巾', { exact: true }).click()
  await picker(client).getByText('二号库').click()
}

test('304 washed pieces are read, the unknown ones booked in, and all are checked in and found again', async ({
  page,
  open,
  client,
}) => {
  await open('washing/workCheckOrder/addWorkCheckOrderByBleNew')
  await readWashedLoad(page, client)
  await bookUnknown(client)
  // The unknown line disappears and its pieces join the towels: six lines become five, and 60 + 4
  // gives 64.
  await expect(lines(client)).toHaveCount(5)
  await expect(lines(client).nth(3)).toHaveText('浴巾(64)')
  await client.locator('#btnSave').click()
  await answer(client, '保存成功')
  await expect(client.locator('#tagQty')).toHaveText('0')
  await expect(lines(client)).toHaveCount(0)
  // A second save straight after the first has nothing left to send, so the same pieces can't be
  // checked in twice from this screen.
  await client.locator('#btnSave').click()
  await answer(client, '没有可以入库的布草')

  await open('washing/workCheckOrder/listWorkCheckOrder')
  const rows = client.locator('.list-item')
  // The list writes its counts in full-width brackets and the check-in screen in plain ones, so an
  // expected text can't be copied from one to the other.
  await expect(rows.first()).toContainText('面巾（60）')
  await client.locator('#btnShowSearch').click()
  // A minimum of 61 leaves out the four products with 60 pieces and keeps the towels with 64.
  await client.locator('#minQty').fill('61')
  await client.locator('#btnSearch').click()
  await expect(rows).toHaveCount(1)
  await expect(rows).toContainText('浴巾（64）')
  await expect(rows).toContainText('未送出')

  await client.locator('#btnShowSearch').click()
  await client.locator('#productName').click()
  await picker(client).getByText('系统品类').click()
  await picker(client).getByText('泳池巾').click()
  await answer(client, '公司的品类里还没有“泳池巾”')
  // The picker is still open after the refusal, so another product is chosen without tapping
  // #productName again.
  await picker(client).getByText('共享单品类').click()
  await picker(client).getByText('浴巾', { exact: true }).click()
  await client.locator('#btnSearch').click()
  await expect(rows).toHaveCount(1)
})

test('neither a stopped reading nor a lost answer mixes up what is saved, or saves it twice', async ({
  page,
  open,
  client,
  sandbox,
  expectError,
}) => {
  expectError(/ERR_|Failed to load resource/)
  await open('washing/workCheckOrder/addWorkCheckOrderByBleNew')
  await readWashedLoad(page, client)
  // A `fault` is never ended by these tests, whereas each `breakdown` stays in force until `mend`
  // is called.
  await sandbox.fault({ kind: 'lost', path: 'saveProductInOrderByProductId' })
  await bookUnknown(client)
  // The booking had been stored although its answer was lost. The next line shows 64 towels; 68
  // would mean that the four were booked in twice.
  await answer(client, '此次提交已经保存成功')
  await expect(lines(client).nth(3)).toHaveText('浴巾(64)')

  // More comes under the reader, and the reading is stopped half way.
  await page
    .locator('select[name=pile]')
    .selectOption({ label: '杭州净澜布草洗涤有限公司 · 报废库' })
  // With 21 more there are 304 + 21 = 325 pieces under the reader, which is where the 304/325 in
  // the refusal below comes from.
  await page.locator('input[name=count]').fill('21')
  await page.getByRole('button', { name: '放上' }).click()
  await client.getByText('还有 21 件没有读到').waitFor(atDevices)
  await client.locator('#btnSave').click()
  await answer(client, '只读到 304/325 件')
  // The pieces can still be read, but the request that finds their products fails. The list then
  // has to be empty, since the earlier lines would no longer match what was read, and saving is
  // refused until a retry succeeds.
  await sandbox.breakdown({ kind: 'offline', path: 'loadProductByChipCodes' })
  await client.locator('#btnGetTagList').click()
  await answer(client, '网络错误，请联系管理员')
  await expect(lines(client)).toHaveCount(0)
  await client.locator('#btnSave').click()
  await answer(client, '还没有查询成功')
  await sandbox.mend()
  await client.getByRole('button', { name: '重试' }).click()
  // Five lines became seven, as the 21 pieces bring two products that weren't in the list.
  await expect(lines(client)).toHaveCount(7)

  await sandbox.breakdown({ kind: 'lost', path: 'saveWorkCheckOrderNew' })
  await client.locator('#btnSave').click()
  await answer(client, '请再试一次')
  await sandbox.mend()
  // Nothing can join the pack before it has gone out again, also when the next is scanned and the phone was locked.
  await lay(page, '没有登记的芯片', 4)
  // The 325 pieces of the unfinished pack and the four new ones lie there together: 325 + 4 = 329.
  await expect(page.getByText('329 个标签')).toBeVisible()
  await reloadClient(page)
  await client.locator('#btnGetTagList').click()
  await answer(client, '请先再保存一次')
  await client.locator('#btnSave').click()
  // Two messages follow each other here: first that the earlier attempt had been stored, then the
  // usual one for a finished save.
  await answer(client, '已经保存成功')
  await answer(client, '保存成功')
  // The count can be followed by a slash and the number under the reader, as in 4/6 further down,
  // so just its beginning is compared.
  await expect(client.locator('#tagQty')).toHaveText(/^0/)
  await client.locator('#btnGetTagList').click()
  await answer(client, '存在未入总库的标签')
  await expect(client.locator('#tagQty')).toHaveText('4')
  // The sled was away when they were saved.
  await expect(client.getByText('还有 325 件以前保存或清空过')).toBeVisible()
  await open('washing/workCheckOrder/listWorkCheckOrder')
  await expect(client.locator('.list-item').first()).toContainText('浴袍（3）')
  // The towels went from 64 to 64 + 3 = 67. Exactly one such row shows that the repeated save made
  // no second order.
  await expect(client.locator('.list-item').filter({ hasText: '（67）' })).toHaveCount(1)
})

/**
 * Asks the server instead of reading the screen. The result is undefined when the product isn't in
 * that storage's list, and `find` takes the first match, so it suits names that occur once.
 */
const stockOf = async (page: Page, productName: string) => {
  const call = '/washing/companyProductInfo/ajax/loadStorageProductInfoList'
  const { data } = await ask(page, call, { storageId: 83 })
  return data.find((product: CompanyProductInfo) => product.productName === productName)?.systemQty
}

test('pieces of a wrong product are moved to another, which can have the same name', async ({
  page,
  open,
  client,
  sandbox,
}) => {
  await nameTwoSizesAlike(sandbox)
  await open('washing/workCheckOrder/updateChipProductId')
  await lay(page, '杭州净澜布草洗涤有限公司 · 报废库', 21)
  await client.locator('#btnGetTagList').click()
  const bathrobes = lines(client).filter({ hasText: '浴袍(3)' })
  // The click itself waits for the reading, because the button belongs to a line that appears only
  // afterwards. That is why it gets the long limit.
  await bathrobes.getByRole('button', { name: '修改品类' }).click(atDevices)
  await picker(client).getByText('台布', { exact: true }).click()
  await answer(client, '要把 3 件“浴袍”改为“台布”吗？')
  await expect(lines(client).filter({ hasText: '台布(3)' })).toBeVisible()
  await expect(bathrobes).toHaveCount(0)
  // The bathrobes are expected to be missing from the stock list altogether, not to stand there
  // with 0.
  expect([await stockOf(page, '台布'), await stockOf(page, '浴袍')]).toEqual([3, undefined])

  // The phone is locked in between. What they are already isn't asked about.
  await reloadClient(page)
  await expect(lines(client).filter({ hasText: '台布(3)' })).toBeVisible()
  const towels = lines(client).filter({ hasText: '浴巾 70×140cm 白(3)' })
  await towels.getByRole('button', { name: '修改品类' }).click()
  await picker(client).getByText('共享单品类').click()
  await picker(client).getByText('35×75cm').click()
  // The question gives the sizes, which tell the two products apart. Cancelling must leave the
  // towels as they are, because the next step needs the same line again.
  await answer(client, '要把 3 件“浴巾 70×140cm 白”改为“浴巾 35×75cm 白”吗？', '取消')
  await towels.getByRole('button', { name: '修改品类' }).click()
  await picker(client).getByText('系统品类').click()
  await picker(client).getByText('浴巾', { exact: true }).click()
  // These pieces are 浴巾 already, so picking it closes the picker and raises no question.
  await expect(client.locator('.picker-dialog')).toHaveCount(0)
  await expect(client.getByRole('alertdialog')).toHaveCount(0)

  // Whoever scraps linen next must not find these in the sled.
  await page.getByRole('button', { name: '扣扳机' }).first().click()
  await expect(page.getByText('21 个标签')).toBeVisible()
  await client.locator('#btnGetTagList').click()
  await expect(client.locator('#tagQty')).toHaveText('21', atDevices)
  await expect(client.getByText('读取完成')).toBeVisible()
  await expect(towels).toBeVisible()
})

test('the older check-in takes packs of one product, which the user can name', async ({
  page,
  open,
  client,
  sandbox,
  expectError,
}) => {
  expectError(/ERR_/)
  await open('washing/workCheckOrder/addWorkCheckOrderByBle')
  // Fits loads that contain unregistered chips; without them the message would not come and
  // `answer` would have nothing to answer.
  const read = async () => {
    await client.locator('#btnGetTagList').click()
    await answer(client, '存在未入总库的标签')
  }
  await lay(page, '没有登记的芯片', 10)
  await read()
  await client.locator('#btnSave').click()
  await answer(client, '请先扫描标签并确认品类信息！')
  await client.getByRole('button', { name: '选择入库品类' }).click()
  await picker(client).getByText('台布', { exact: true }).click()
  await expect(lines(client)).toHaveText([/台布/])
  await reloadClient(page)
  await expect(lines(client)).toHaveText([/台布/])
  await sandbox.breakdown({ kind: 'offline' })
  await client.locator('#btnSave').click()
  await answer(client, '网络错误')
  // The sled is cleared by its own key: what was sent is still here.
  await page.getByRole('button', { name: '清空' }).first().click()
  await sandbox.mend()
  // The count still shows the ten pieces of the pack whose save failed, although the sled has been
  // emptied meanwhile.
  await expect(client.locator('#tagQty')).toHaveText('10')
  await client.locator('#btnSave').click()
  await answer(client, '洗涤入库成功！')
  await expect(client.locator('#tagQty')).toHaveText('0')

  // The ten saved pieces have to leave the tray first, or they would lie among those of the next
  // pack.
  await page.getByRole('button', { name: '拿走' }).click()
  await lay(page, '没有登记的芯片', 3)
  await lay(page, '杭州净澜布草洗涤有限公司 · 报废库', 1)
  await read()
  await client.locator('#btnSave').click()
  await answer(client, '该包装内存在多个品类')
  // The three unregistered pieces take the product of the one that is known, which makes 3 + 1 = 4
  // of a single product.
  await client.getByRole('button', { name: '同名入库' }).click()
  await expect(lines(client)).toHaveText(['1.8米床单(4) 修改品类名称'])
  await client.locator('#btnSave').click()
  // The next pack is scanned before the user has answered.
  await expect(client.getByRole('alertdialog')).toContainText('不是标准的整包数量')
  await lay(page, '没有登记的芯片', 2)
  await expect(page.getByText('6 个标签', { exact: true })).toBeVisible()
  // Set while the question is still open, so that it meets the save that follows the user's
  // confirmation.
  await sandbox.fault({ kind: 'refuse', path: 'saveWorkCheckOrder', message: '仓库正在盘点' })
  await answer(client, '不是标准的整包数量')
  await answer(client, '仓库正在盘点')
  // They stand in the count, and belong to this pack or have to be put aside.
  await expect(client.locator('#tagQty')).toHaveText('4/6')
  await client.locator('#btnSave').click()
  await answer(client, '只读到 4/6 件')
})

test('at the desktop reader one pack follows the other, and a refused one waits for the user', async ({
  page,
  open,
  client,
  sandbox,
}) => {
  await rememberDesk(page)
  await open('washing/workCheckOrder/addWorkCheckOrderByDesktopBle')
  await lay(page, '杭州净澜布草洗涤有限公司 · 报废库', 1)
  // Nobody taps #btnGetTagList here: at the desktop reader a piece is read as soon as it lies
  // there.
  await expect(lines(client)).toHaveText(['1.8米床单'], atDevices)
  await sandbox.fault({ kind: 'refuse', path: 'saveWorkCheckOrder', message: '仓库正在盘点' })
  await client.locator('#btnSave').click()
  await answer(client, '仓库正在盘点')
  await reloadClient(page)
  await lay(page, '没有登记的芯片', 1)
  // That nothing happens can't be waited for. Without this pause the count would be checked before
  // the reader had a chance to add the second piece.
  await page.waitForTimeout(1500)
  await expect(client.locator('#tagQty')).toHaveText('1')
  await page.getByRole('button', { name: '拿走' }).click()
  await client.locator('#btnSave').click()
  await answer(client, '洗涤入库成功！')
  await lay(page, '杭州净澜布草洗涤有限公司 · 主仓库', 1)
  await expect(client.locator('#tagQty')).toHaveText('1', atDevices)
  await expect(lines(client)).toHaveText(['1.8米床单'], atDevices)
})

test('linen that came back is checked in a signed request, and never without the key', async ({
  page,
  open,
  client,
  sandbox,
  expectError,
}) => {
  expectError(/ERR_/)
  await sandbox.breakdown({ kind: 'refuse', path: 'getCurrentCompanyInfo', message: '没有权限' })
  await open('washing/reclaimCheck/addReclaimCheck')
  await answer(client, '没有权限')
  await client.locator('#btnSave').click()
  await answer(client, '请先扫描标签！')
  await lay(page, '杭州西溪云舍酒店 · 使用中', 5)
  await client.locator('#btnGetTagList').click()
  await client.getByText('读取完成').waitFor(atDevices)
  // The refusal of getCurrentCompanyInfo lasts until `mend`, so the save fails with the same
  // message even though five pieces have been read.
  await client.locator('#btnSave').click()
  await answer(client, '没有权限')
  await sandbox.mend()
  // Until the first pieces are known to be checked, no others join them.
  const batches: string[][] = []
  page.on('request', (request) => {
    // Keeps the codes of each checkChip request from here on, split at the commas. The listener
    // has to be in place before the next save.
    if (request.url().includes('checkChip')) batches.push(request.postData()!.split(','))
  })
  await sandbox.breakdown({ kind: 'lost', path: 'checkChip' })
  await client.locator('#btnSave').click()
  await answer(client, '请再试一次')
  await sandbox.mend()
  await lay(page, '没有登记的芯片', 2)
  await reloadClient(page)
  await client.locator('#btnGetTagList').click()
  await answer(client, '请先再保存一次')
  await client.locator('#btnSave').click()
  await answer(client, '保存成功')
  // `String` turns each batch into text, since a Set would count two equal arrays as two. One
  // entry means that the repeated request carried the same five pieces, without the two laid down
  // in between.
  expect(new Set(batches.map(String)).size).toBe(1)
  // What is refused can be corrected.
  await client.locator('#btnGetTagList').click()
  await expect(client.locator('#tagQty')).toHaveText('2', atDevices)
  await sandbox.fault({ kind: 'refuse', path: 'checkChip', message: '少了一件' })
  await client.locator('#btnSave').click()
  await answer(client, '少了一件')
  await lay(page, '杭州净澜布草洗涤有限公司 · 报废库', 1)
  await client.getByText('还有 1 件没有读到').waitFor(atDevices)
  await client.locator('#btnGetTagList').click()
  await expect(client.locator('#tagQty')).toHaveText('3', atDevices)
  await client.locator('#btnSave').click()
  await answer(client, '保存成功')
  // The corrected batch holds the two pieces that were refused and the one added later.
  expect(batches.at(-1)).toHaveLength(3)
})
