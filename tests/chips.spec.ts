// Clean linen is read by its chips, corrected where the register is wrong, and checked in by packs.
import type { Page } from '@playwright/test'
import { expect, test } from './fixtures'
import { answer, type Client, picker, rememberSled, withTray } from './steps'

test.use(withTray)
test.setTimeout(120_000)
const atDevices = { timeout: 60_000 }

test.beforeEach(async ({ signInAs, page }) => {
  await signInAs('storekeeper')
  await rememberSled(page)
})

const lines = (client: Client) => client.locator('.read-lines li')

async function readWashedLoad(page: Page, client: Client) {
  await page.getByText('洗好的 300 件布草和 4 个新芯片').click()
  await client.locator('#btnGetTagList').click()
  await client.getByText('存在未入总库的标签').waitFor(atDevices)
  await answer(client)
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
  await expect(lines(client)).toHaveCount(5)
  await expect(lines(client).nth(3)).toHaveText('浴巾(64)')
  await client.locator('#btnSave').click()
  await answer(client, '保存成功')
  await expect(client.locator('#tagQty')).toHaveText('0')
  await expect(lines(client)).toHaveCount(0)
  await client.locator('#btnSave').click()
  await answer(client, '没有可以入库的布草')

  await open('washing/workCheckOrder/listWorkCheckOrder')
  const rows = client.locator('.list-item')
  await expect(rows.first()).toContainText('面巾（60）')
  await client.locator('#btnShowSearch').click()
  await client.locator('#minQty').fill('61')
  await client.locator('#btnSearch').click()
  await expect(rows).toHaveCount(1)
  await expect(rows).toContainText('浴巾（64）')
  await expect(rows).toContainText('未送出')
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
  await sandbox.fault({ kind: 'lost', path: 'saveProductInOrderByProductId' })
  await bookUnknown(client)
  await expect(lines(client).nth(3)).toHaveText('浴巾(64)')

  // More comes under the reader, and the reading is stopped half way.
  await page
    .locator('select[name=pile]')
    .selectOption({ label: '杭州净澜布草洗涤有限公司 · 报废库' })
  await page.locator('input[name=count]').fill('21')
  await page.getByRole('button', { name: '放上' }).click()
  await client.getByText('还有 21 件没有读到').waitFor(atDevices)
  await client.locator('#btnSave').click()
  await answer(client, '只读到 304/325 件')
  await sandbox.breakdown({ kind: 'offline', path: 'loadProductByChipCodes' })
  await client.locator('#btnGetTagList').click()
  await answer(client, '网络错误，请联系管理员')
  await expect(lines(client)).toHaveCount(0)
  await client.locator('#btnSave').click()
  await answer(client, '还没有查询成功')
  await sandbox.mend()
  await client.getByRole('button', { name: '重试' }).click()
  await expect(lines(client)).toHaveCount(7)

  await sandbox.breakdown({ kind: 'lost', path: 'saveWorkCheckOrderNew' })
  await client.locator('#btnSave').click()
  await answer(client, '可能已经保存', '留在此页')
  await sandbox.mend()
  await client.locator('#btnSave').click()
  await answer(client, '请勿重复提交', '去查看')
  await expect(client.locator('.list-item').filter({ hasText: '未送出' }).first()).toContainText(
    '浴袍（3）',
  )
  await expect(client.locator('.list-item').filter({ hasText: '（67）' })).toHaveCount(1)
})
