// Linen leaves a storage by its chips, on a delivery note.
import { atRest } from './atRest'
import { expect, test } from './fixtures'
import {
  answer,
  type Client,
  lay,
  newestNote,
  picker,
  pickerOk,
  readChips,
  reloadClient,
  rememberSled,
  takeAway,
  withTray,
} from './steps'

/**
 * The name may be a part of the customer's, as long as it fits one entry of the picker.
 */
const chooseCustomer = async (client: Client, name: string) => {
  await client.locator('#cusComName').click()
  await picker(client).getByText(name).click()
}

/**
 * Adds a line without reading a chip. The line has no count yet, so a test has to fill in 实送数
 * before it can save.
 */
const addByHand = async (client: Client, product: string) => {
  await client.getByRole('button', { name: '新增品类' }).click()
  await picker(client).getByRole('checkbox', { name: product }).check()
  await pickerOk(client).click()
}

test.use(withTray)
test.setTimeout(120_000)
test.beforeEach(({ page }) => rememberSled(page))

test('linen goes out in the counts and at the prices that were typed, read or not', async ({
  signInAs,
  open,
  page,
  client,
  sandbox,
}) => {
  await signInAs('storekeeper')
  // The storage comes with the address, so this test doesn't choose one. The next test opens the
  // same screen without it.
  await open('storage/productOutOrder/addProductOutOrderByBle', { storageId: 81 })
  const lines = client.locator('.entry-lines li')
  const field = (product: string, label: string) =>
    lines.filter({ hasText: product }).getByLabel(label)
  const save = client.locator('#btnSave')
  // The refusals come one after the other: no line, then no customer, then no count. Each is cured
  // before the next save.
  await save.click()
  await answer(client, '没有对应的出库品类信息')
  await addByHand(client, '浴袍')
  await save.click()
  await answer(client, '请选择客户！')
  // Whoever saves at once saves what the customer's contract says all the same.
  await sandbox.fault({ kind: 'slow', path: 'loadCusWashingContract', delay: 2000 })
  await chooseCustomer(client, '西溪云舍')
  await save.click()
  await answer(client, '实送数不能为空')
  // Read once, without waiting. The save must have waited for the slow contract itself, or the
  // name would still be missing when the complaint about the count appears.
  expect(await client.getByLabel('客户全称').inputValue()).toBe('杭州西溪云舍酒店')

  await field('浴袍', '实送数').fill('2')
  await lay(page, '杭州净澜布草洗涤有限公司 · 主仓库', 7)
  await lay(page, '没有登记的芯片', 2)
  await readChips(page, client, 9)
  await expect(lines).toHaveCount(7)
  await save.click()
  // The two chips that nobody registered form a line without a product, and the note can't be
  // saved until they are given one.
  await answer(client, '存在未知品类')
  await field('枕套', '单价').fill('14.5')
  await addByHand(client, '台布')
  await field('台布', '实送数').fill('8')

  // What is known of the chips changes, what was typed and added stays. So it does when the phone was locked.
  await client.getByRole('button', { name: '新入库' }).click()
  await picker(client).getByText('共享单品类').click()
  await picker(client).getByText('浴袍', { exact: true }).click()
  await picker(client).getByText('主仓库').click()
  const robes = lines.filter({ hasText: '浴袍' })
  // One robe was among the known chips, and the two unknown ones have just become robes. The count
  // to send is now 3 as well, not the 2 typed before anything was read.
  await expect(robes).toContainText('扫描数3')
  await expect(field('浴袍', '实送数')).toHaveValue('3')
  await reloadClient(page)
  await expect(field('枕套', '单价')).toHaveValue('14.5')
  await expect(field('台布', '实送数')).toHaveValue('8')

  await sandbox.fault({ kind: 'refuse', path: 'saveContractOrderInfo', message: '仓库正在盘点！' })
  await save.click()
  await answer(client, '仓库正在盘点！')
  // The refusal held for one request. The form has kept its contents, so pressing again is enough.
  await save.click()
  await answer(client, '保存成功')
  const note = await newestNote(page)
  // 9 pieces by chip and 8 tablecloths by hand make 17.
  expect(note).toMatchObject({ totalQty: 17, feeFlag: 1, cusCredentialName: '杭州西溪云舍酒店' })
  const goods = note.contractOrderDetailList.map(({ productName, qty, realQty, price }) =>
    [productName, qty, realQty, price].join(' '),
  )
  // Each text is product, count read, count sent and price. The tablecloths have 0 read and 8
  // sent. Other lines may be on the note and aren't looked at.
  expect(goods).toEqual(expect.arrayContaining(['枕套 1 1 14.5', '浴袍 3 3 123', '台布 0 8 94']))
})

test('pieces from elsewhere go out if the user wants it; a receipt on paper is written down next', async ({
  signInAs,
  open,
  page,
  client,
}) => {
  await signInAs('storekeeper')
  await open('storage/productOutOrder/addProductOutOrderByBle')
  const chooseStorage = async () => {
    await client.locator('#storageName').click()
    await picker(client).getByText('主仓库').click()
  }
  await client.getByRole('button', { name: '新增品类' }).click()
  await answer(client, '请选择仓库')
  await chooseStorage()
  await chooseCustomer(client, '西溪云舍')
  await expect(client.getByLabel('客户全称')).toHaveValue('杭州西溪云舍酒店')
  await chooseCustomer(client, '北高峰')
  // This customer has no such name to show, and the field must go, so that the name of the
  // customer chosen before isn't left standing.
  await expect(client.getByLabel('客户全称')).toBeHidden()
  await chooseCustomer(client, '钱江望潮')
  await client.locator('#cusDeptName').click()
  await client.getByRole('button', { name: '客房部' }).click()

  await lay(page, '杭州净澜布草洗涤有限公司 · 主仓库', 1)
  await readChips(page, client, 1)
  const price = client.getByLabel('单价')
  await price.fill('14.5')
  await lay(page, '杭州西溪云舍酒店 · 使用中', 1)
  // Both chips have to be on the tray before the button is pressed, or the piece that causes the
  // refusal might not be read.
  await expect(page.getByText('2 个标签', { exact: true })).toBeVisible()
  // The refusal drops what was read at once.
  await client.locator('#btnGetTagList').click()
  await answer(client, '已出库的标签数量：1')
  await expect(client.locator('#tagQty')).toHaveText('0')
  // The tray is emptied, since the piece in use at the hotel would be refused again.
  await takeAway(page)

  await lay(page, '杭州净澜布草洗涤有限公司 · 主仓库', 1)
  await lay(page, '杭州净澜布草洗涤有限公司 · 报废库', 2)
  await readChips(page, client, 3)
  // What was typed for the linen that was read again.
  await expect(price.first()).toHaveValue('14.5')
  await client.locator('#btnSave').click()
  // Declining must leave the form as it is: the next save asks the same question, and only then
  // are the two pieces allowed.
  await answer(client, '有2个标签未入库到该仓库', '取消')
  await client.locator('#btnSave').click()
  await answer(client, '有2个标签未入库到该仓库', '允许')
  // Starts to listen before the answer that leads to the next page; afterwards the request could
  // already be over.
  const next = page.waitForRequest(/addContractInfo/)
  await answer(client, '已记入出库单的标签数量：2')
  const { id, cusComId, totalQty, cusDeptName } = await newestNote(page)
  // One piece from the chosen storage and the two that were allowed. The department picked at the
  // start is on the note too.
  expect([totalQty, cusDeptName]).toEqual([3, '客房部'])
  const query = `sourceType=4&sourceRefId=${id}&cusComId=${cusComId}`
  // The page for the paper receipt has to be told which note and which customer it is for.
  expect((await next).url()).toContain(`addContractInfo.html?${query}`)
})

test('whoever saves again after a lost answer and a locked phone learns that the note is saved', async ({
  signInAs,
  open,
  page,
  client,
  sandbox,
  expectError,
}) => {
  expectError(/ERR_/)
  await signInAs('storekeeper')
  await open('storage/productOutOrder/addProductOutOrderByBle', { storageId: 81 })
  await chooseCustomer(client, '西溪云舍')
  await lay(page, '杭州净澜布草洗涤有限公司 · 主仓库', 2)
  await readChips(page, client, 2)
  // Stays in force until mend, so the app can't help itself with another try and the user is asked
  // to save again.
  await sandbox.breakdown({ kind: 'lost', path: 'saveContractOrderInfo' })
  await client.locator('#btnSave').click()
  await answer(client, '请再试一次')
  await sandbox.mend()
  // What the page held in memory is gone now. The lines, the customer and whatever lets the server
  // recognise the submission must have been kept outside it.
  await reloadClient(page)
  await client.locator('#btnSave').click()
  await answer(client, '此次提交已经保存成功')
  await answer(client, '保存成功')
  expect(await newestNote(page)).toMatchObject({ totalQty: 2 })
})

test('a customer’s name in law and paper receipt aren’t lost when the connection was', async ({
  signInAs,
  open,
  page,
  client,
  sandbox,
  expectError,
}) => {
  expectError(/ERR_/)
  await signInAs('storekeeper')
  await open('storage/productOutOrder/addProductOutOrderByBle', { storageId: 81 })
  await addByHand(client, '台布')
  await client.getByLabel('实送数').fill('8')
  // Choosing a customer asks for both the departments and the contract. Each of them fails, so the
  // form knows neither the name in law nor that a paper receipt is due.
  for (const path of ['loadDeptInfoListForPicker', 'loadCusWashingContract']) {
    await sandbox.breakdown({ kind: 'offline', path })
  }
  await chooseCustomer(client, '钱江望潮')
  // Both requests have to fail before the connection is mended, or one of them might still succeed
  // and prove nothing.
  await atRest(page)
  await sandbox.mend()
  // The customer isn't chosen again, so the save has to fetch what is missing by itself.
  await client.locator('#btnSave').click()
  const next = page.waitForRequest(/addContractInfo/)
  await answer(client, '保存成功')
  // Going on to the paper receipt shows that the contract was read after all.
  await next
  const note = await newestNote(page)
  expect(note).toMatchObject({ cusCredentialName: '杭州钱江望潮国际大酒店' })
})
