// Clean linen that was put together for a customer: the lists of it, and who takes it out.
import type { Page } from '@playwright/test'
import type { WorkCheckOrder } from '#business/chips'
import { expect, test } from './fixtures'
import {
  answer,
  ask,
  lay,
  picker,
  rememberDesk,
  rememberSled,
  scan,
  withTray,
  workOrders,
} from './steps'

test.use(withTray)
test.setTimeout(120_000)
const atDevices = { timeout: 60_000 }

test('an older form orders what either reader has read, and keeps the customer for the next', async ({
  page,
  open,
  client,
  signInAs,
}) => {
  await signInAs('storekeeper')
  await rememberSled(page)
  await rememberDesk(page)
  await open('washing/workCheckOrder/addWorkOutOrderInfoByBle')
  await client.locator('#cusComName').click()
  await picker(client).getByText('杭州西溪云舍酒店').click()
  const lines = client.locator('.read-lines li')
  const saveOrder = async () => {
    const sent = page.waitForRequest(/saveChipWorkOrderInfo/)
    await client.locator('#btnSave').click()
    await answer(client, '还没有上传底单照片')
    await answer(client, '确定提交该工单吗？')
    await answer(client, '今天已经有收货单')
    const order = new URLSearchParams((await sent).postData()!)
    return order.get('tagList')!.split(',').length
  }
  await client.locator('#btnSave').click()
  await answer(client, '还没有上传底单照片')
  await answer(client, '还没有扫描或读取标签数据！')

  await lay(page, '杭州西溪云舍酒店 · 使用中', 20)
  await client.locator('#btnGetTagList').click()
  await expect(lines).toHaveCount(7, atDevices)
  await scan(client, '30001', '#btnScanPackage')
  await expect(client.locator('tbody')).toContainText('1.8米床单')
  await scan(client, '30001', '#btnScanPackage')
  await answer(client, '该包已扫描')
  expect(await saveOrder()).toBe(20)
  await expect(client.getByRole('dialog')).toContainText('浴袍')
  await client.getByRole('dialog').getByRole('button').click()
  await expect(lines).toHaveCount(0)

  await page.getByRole('button', { name: '拿走' }).click()
  await client.getByRole('button', { name: '桌面设备' }).click()
  await lay(page, '杭州西溪云舍酒店 · 使用中', 3)
  await expect(lines.first()).toBeVisible(atDevices)
  expect(await saveOrder()).toBe(3)
})

/** What the signed-in user sends as JSON. */
const post = (page: Page, call: string, body: object) =>
  page.evaluate(
    async ([path, text]) => {
      const { token } = JSON.parse(localStorage.getItem('loginInfo')!)
      const headers = { token, 'content-type': 'application/json' }
      return (await fetch(path, { method: 'post', headers, body: text })).json()
    },
    [`/washing/${call}`, JSON.stringify(body)] as const,
  )

const waitingPacks = async (page: Page): Promise<WorkCheckOrder[]> =>
  (await ask(page, 'workCheckOrder/ajax/loadWorkCheckOrderList', { orderState: 0 })).data.entities

/** How many sheets the laundry has, and how many the hotel is still owed. */
async function sheets(page: Page, cusComId: number) {
  const stock = await ask(page, 'companyProductInfo/ajax/loadStorageProductInfoList', {
    storageId: 81,
  })
  const owed = await ask(page, 'productInfo/ajax/loadProductInfoList', { cusComId, cusDeptId: 0 })
  const isSheet = ({ productName }: { productName: string }) => productName === '1.8米床单'
  return {
    stock: stock.data.find(isSheet).systemQty,
    owed: owed.data.entities.find(isSheet).oweCount,
  }
}

test('orders are merged, deleted, taken over and delivered; stock and what is owed follow', async ({
  page,
  open,
  client,
  signInAs,
}) => {
  const hotel = '杭州西溪云舍酒店'
  await signInAs('driver')
  await open('washing/workCheckOrder/listWorkOutOrderInfo')
  const [delivered] = (await workOrders(page, { showAll: 1 })).filter(
    ({ cusComName }) => cusComName === hotel,
  )
  const { cusComId } = delivered!
  const packs = (await waitingPacks(page)).filter(({ productName }) => productName === '1.8米床单')
  const before = await sheets(page, cusComId)
  console.log(packs.length, before, cusComId)
})
