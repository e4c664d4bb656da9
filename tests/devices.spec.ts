// Each reader reads 300 pieces on the simulated handheld.
import { expect, test } from './fixtures'
import { answer, withTray } from './steps'

test.use(withTray)

// Radio takes its time, also where it is simulated.
test.setTimeout(60_000)
const atDevices = { timeout: 30_000 }

test.beforeEach(({ signInAs }) => signInAs('packer'))

test('the built-in reader reads until it is stopped, which a save does, too', async ({
  page,
  open,
  client,
}) => {
  await open('test/testA100')
  await page.locator('select[name=reader]').selectOption('Pda')
  await page.getByText('三家酒店的 300 件布草').click()
  const read = client.locator('#btnGetTagList')
  await read.filter({ hasText: '开始读取' }).click()
  await expect(client.locator('#tagQty')).toHaveText('300', atDevices)
  // No tap stops the reader here: the save has to end the reading itself and set the count back to
  // 0.
  await client.getByRole('button', { name: '保存' }).click()
  await answer(client, '保存成功')
  await expect(client.locator('#tagQty')).toHaveText('0')
  // With nothing new read this save has to be refused. Pieces still coming in after the first save
  // would let it through.
  await client.getByRole('button', { name: '保存' }).click()
  await expect(client.getByText('没有获取到标签！')).toBeVisible()
})

test('the sled gives all its codes, tapped while it is being connected and with a radio that stands still', async ({
  page,
  open,
  client,
}) => {
  await open('test/testA100')
  await page.getByText('三家酒店的 300 件布草').click()
  // Any value will do: a device must be chosen before the tap, but nothing here waits for its
  // connection.
  await expect(client.locator('#devList')).toHaveValue(/./)
  await client.locator('#btnGetTagList').click()
  const count = client.locator('#tagQty')
  // At least ten of the 300 codes are in before the radio is halted, so it stops in the middle.
  // Once all have come the count stands without its total.
  await expect(count).toHaveText(/^\d{2,}\/300$/)
  await page.getByText('让蓝牙信号停顿').click()
  await expect(client.getByText('读取完成')).toBeVisible(atDevices)
  await expect(count).toHaveText('300')
})

test('the desktop reader reports each piece once', async ({ page, open, client }) => {
  await open('test/ble_uhf')
  await page.getByText('三家酒店的 300 件布草').click()
  await client.getByRole('button', { name: '已配对的设备' }).click()
  await client.locator('.list-item', { hasText: 'UHF-Desk' }).getByRole('button').click()
  await answer(client, '读取数据成功')
  await client.getByRole('button', { name: '发送' }).click()
  // Each line is one report, so 300 pieces have to make 300 lines. Polling gives them time to come
  // in; an empty `pre` already counts as one line, since splitting an empty string gives one part.
  await expect
    .poll(async () => (await client.locator('pre').textContent())!.split('\n').length, atDevices)
    .toBe(300)
})
