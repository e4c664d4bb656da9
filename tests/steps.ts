// Steps that many walks take.
import { expect, type FrameLocator, type Locator, type Page } from '@playwright/test'
import type { ContractOrderInfo } from '#business/deliveryNotes'
import type { WorkOrderInfo } from '#business/workOrders'
import { atRest } from './atRest'
import { mobileOf, type Sandbox, type User } from './sandbox'

export type Client = Page | FrameLocator

/** Reads a message or a question, and taps one of its buttons. */
export const answer = (client: Client, text: string | RegExp = '', button = '确定') =>
  client
    .getByRole('alertdialog')
    .filter({ hasText: text })
    .getByRole('button', { name: button, exact: true })
    .click()

/** The number that a tab or an entry wears, once it has been loaded. */
export async function numberOn(badge: Locator): Promise<number> {
  await expect(badge).toBeVisible()
  return Number(await badge.innerText())
}

/** WeChat's counter takes no money. */
export const refusePayments = (page: Page) =>
  page.route(/sandbox\/counter\//, (route) =>
    route.request().method() === 'POST'
      ? route.fulfill({ json: { message: '余额不足' } })
      : route.continue(),
  )

/** The screen in which a customer, a person or another record is chosen, over the one that asks for it. */
export const picker = (client: Client) => client.frameLocator('.picker-dialog iframe')

/** Ends a choice of several; it tells how many there are. Until the picker has started, a tap on it does nothing. */
export const pickerOk = (client: Client) =>
  client.locator('.picker-dialog:not(:has(> .spinner)) footer button')

/** Taps what asks for a file, and chooses it. */
export async function upload(
  page: Page,
  button: string,
  files: Parameters<Page['setInputFiles']>[1],
) {
  const chooser = page.waitForEvent('filechooser')
  await page.getByRole('button', { name: button }).click()
  await (await chooser).setFiles(files)
}

/** Chooses a day in the calendar that a field opens. */
export async function chooseDay(client: Client, field: string, day: Date) {
  await client.locator(field).click()
  const calendar = client.getByRole('dialog')
  await calendar.locator('select').selectOption(String(day.getFullYear()))
  await calendar.locator('.months button').nth(day.getMonth()).click()
  await calendar
    .locator('.days button')
    .nth(day.getDate() - 1)
    .click()
}

/** Chooses all of a month, in the fields for its first and its last day. */
export async function chooseMonth(client: Client, [start, end]: [string, string], month: Date) {
  await chooseDay(client, start, new Date(month.getFullYear(), month.getMonth()))
  await chooseDay(client, end, new Date(month.getFullYear(), month.getMonth() + 1, 0))
}

/** A file to upload: a single dot. */
export const picture = (name: string) => ({
  name: `${name}.png`,
  mimeType: 'image/png',
  buffer: Buffer.from(
    'iVBORw0KGgoAAAANSUhEUgAAAAEAAAABCAYAAAAfFcSJAAAADUlEQVR42mNk+M9QDwADhgGAWjR9awAAAABJRU5ErkJggg==',
    'base64',
  ),
})

/** The code in the newest text message, once the server has sent so many. */
export async function smsCode(sandbox: Sandbox, count = 1): Promise<string> {
  await expect.poll(async () => (await sandbox.messages()).length).toBe(count)
  return /\d{6}/.exec((await sandbox.messages())[0]!.text)![0]
}

/** On the registration screen, with the code that the server sends to the phone. */
export async function register(page: Page, sandbox: Sandbox, mobile: string) {
  await page.getByLabel('手机号').fill(mobile)
  await page.getByRole('button', { name: '获取验证码' }).click()
  await page.getByLabel('短信验证码').fill(await smsCode(sandbox))
  await page.getByLabel('登录密码').fill('secret')
  await page.getByLabel('确认密码').fill('secret')
  await page.getByRole('button', { name: '注册' }).click()
}

/** What the server knows, asked as the signed-in user; a call that doesn't begin with a slash is one of `/washing/`. */
export async function ask(page: Page, call: string, query: Record<string, unknown> = {}) {
  await atRest(page)
  return page.evaluate(
    async ([path, search]) => {
      // In WeChat a cookie holds it.
      const [, cookie = ''] = /loginInfo=([^;]*)/.exec(document.cookie) ?? []
      const { token } = JSON.parse(localStorage.getItem('loginInfo') ?? decodeURIComponent(cookie))
      const headers = { token, 'sandbox-plain': '1' }
      // What the client has read before may still lie in the browser's cache.
      const answer = await fetch(`${path}?${search}`, { headers, cache: 'no-store' })
      return answer.json()
    },
    [
      new URL(call, 'http://x/washing/').pathname,
      new URLSearchParams(Object.entries(query).map(([k, v]) => [k, String(v)])).toString(),
    ],
  )
}

/** What the signed-in user sends as JSON to a call; one that doesn't begin with a slash is one of `/washing/`. */
export async function post(page: Page, call: string, body: object) {
  await atRest(page)
  return page.evaluate(
    async ([path, text]) => {
      const { token } = JSON.parse(localStorage.getItem('loginInfo')!)
      const headers = { token, 'content-type': 'application/json', 'sandbox-plain': '1' }
      return (await fetch(path, { method: 'post', headers, body: text })).json()
    },
    [new URL(call, 'http://x/washing/').pathname, JSON.stringify(body)] as const,
  )
}

/** Approves the work order on the screen, or those that a sheet is about. */
export async function approve(client: Client, sheet?: Locator) {
  await (sheet ?? client).getByRole('button', { name: '同意', exact: true }).click()
  await answer(client, '确定同意', '同意')
}

/** Chooses people in the picker that a field opens. */
export async function choosePerson(client: Client, field: string, name: string) {
  await client.locator(field).click()
  await picker(client).locator('.list-item', { hasText: name }).click()
  await pickerOk(client).click()
}

/** On a new work order by hand: twelve pieces for the first customer of the first department. */
export async function countDozen(page: Page) {
  await page.locator('.choice').first().click()
  await picker(page).getByRole('radio').first().click()
  await page.locator('[name=getCount]').first().fill('12')
}

/** On a new work order by chips: linen that has none, for a customer without departments. */
export async function writeBlankOrder(client: Client) {
  await client.locator('#btnBlankOrder').click()
  await client.locator('#cusComName').click()
  await picker(client).getByText('安吉云溪民宿').click()
  await client.locator('#note').fill('一车旧布草')
}

/** On the home menu of whoever belongs to several companies. */
export async function workFor(client: Client, company: string) {
  const current = client.locator('.home-company')
  await current.click()
  await picker(client).getByText(company).click()
  await expect(current).toContainText(company)
}

/** The names of the business units, as the server has them. */
export async function unitNames(page: Page): Promise<string[]> {
  const { data } = await ask(page, '/company/comBusinessUnit/ajax/loadComBusinessUnitList')
  return data.entities.map(({ unitName }: { unitName: string }) => unitName)
}

/** The user's own work orders; managers, and whoever asks with `showAll`, see the whole company's. */
export const workOrders = async (
  page: Page,
  query: Record<string, unknown> = {},
): Promise<(Required<WorkOrderInfo> & { submitId: number; checkState: number })[]> =>
  (await ask(page, 'workOrderInfo/ajax/loadWorkOrderInfoList', { pageSize: -1, ...query })).data
    .entities

/** The delivery note that the user's company has made last. */
export const newestNote = async (page: Page): Promise<ContractOrderInfo> => {
  const call = '/company/contractOrderInfo/ajax/loadContractOrderInfoList'
  return (await ask(page, call, { pageSize: 1 })).data.entities[0]
}

/** The server no longer knows the login that the device still holds. */
export const endLogin = (page: Page) =>
  page.evaluate(() => {
    const record = JSON.parse(localStorage.getItem('loginInfo')!)
    localStorage.setItem('loginInfo', JSON.stringify({ ...record, token: 'ended' }))
  })

/** On the sign-in screen. */
export async function signIn(client: Client, user: User) {
  await client.getByPlaceholder('请输入手机号').fill(mobileOf(user))
  await client.getByPlaceholder('请输入登录密码').fill('linen2024')
  await client.getByRole('button', { name: '登录', exact: true }).click()
}

/** The handheld with its tray of devices beside it. */
export const withTray = {
  shell: 'handheld',
  viewport: { width: 1000, height: 900 },
  isMobile: false,
} as const

/** The phone was locked: the app shows the window's page afresh. */
export async function reloadClient(page: Page): Promise<void> {
  const before = await page.evaluate(() => {
    const front = document.querySelector<HTMLIFrameElement>('.window.front iframe')!.contentWindow!
    front.document.dispatchEvent(new Event('visibilitychange'))
    front.location.reload()
    return front.performance.timeOrigin
  })
  await page.waitForFunction((left) => {
    const front = document.querySelector<HTMLIFrameElement>('.window.front iframe')!.contentWindow!
    const { performance } = front
    return performance.timeOrigin !== left && performance.getEntriesByName('usable').length > 0
  }, before)
}

/** What the device holds when a page begins. */
const remember = (page: Page, key: string, value: object) =>
  page.addInitScript(
    ([name, text]) => {
      if (location.protocol !== 'about:') localStorage.setItem(name, text)
    },
    [key, JSON.stringify(value)] as const,
  )

/** The reader that was used last: no search for one has to be waited for. */
export const rememberSled = (page: Page) =>
  remember(page, 'bluetooth', {
    deviceId: 'C8:47:8C:11:22:01',
    deviceName: 'A100-0417',
    serviceId: '0000FFE0-0000-1000-8000-00805F9B34FB',
  })

/** The same for the desktop reader. */
export const rememberDesk = (page: Page) =>
  remember(page, 'checkOrderSetting', {
    devId: '00:1B:10:73:AD:08',
    devName: 'UHF-Desk',
    readOrderInterval: '1',
  })

/** Puts linen under the readers, and waits until it lies there: a reading that begins earlier can end without it. */
export async function lay(page: Page, pile: string, count: number) {
  await page.locator('select[name=pile]').selectOption({ label: pile })
  // Not typed: a sheet that opens on the phone meanwhile would take the focus, and the digits with it.
  await page.locator('input[name=count]').evaluate((field, value) => {
    ;(field as HTMLInputElement).value = value
  }, String(count))
  const button = page.getByRole('button', { name: '放上' })
  await button.click()
  await expect(button).toBeEnabled()
}

/** The laundry's face towels become small bath towels. */
export async function nameTwoSizesAlike(sandbox: Sandbox) {
  const owner = await sandbox.elsewhere('owner')
  const product = { comProductId: 405, productName: '浴巾' }
  await owner('/washing/companyProductInfo/ajax/updateProductInfo', product)
}

/** After a save: takes the linen away once the readers have forgotten it, so that the next one isn't forgotten, too. */
export async function takeAway(page: Page) {
  await expect(page.getByText('0 个标签', { exact: true })).toHaveCount(2, { timeout: 60_000 })
  await page.getByRole('button', { name: '拿走' }).click()
}

/** Reads what lies there, to the end. On a busy machine the sled takes a moment to hold all `count` pieces. */
export async function readChips(page: Page, client: Client, count: number) {
  await expect(page.getByText(`${count} 个标签`, { exact: true })).toBeVisible()
  await client.locator('#btnGetTagList').click()
  await client.getByText('读取完成').waitFor({ timeout: 60_000 })
}

/** Types the code in the scan screen that a button opens. */
export async function scan(client: Client, code: string, button = '#btnScan') {
  await client.locator(button).click()
  // The scan screen is in front now.
  await expect(client.locator(button)).toHaveCount(0)
  await client.getByRole('textbox').fill(code)
  await client.getByRole('textbox').press('Enter')
}

/** Somebody signs. */
export async function drawOn(page: Page, pad: Locator) {
  // Once its sheet has risen.
  await pad.hover()
  const box = (await pad.boundingBox())!
  await page.mouse.move(box.x + 40, box.y + 60)
  await page.mouse.down()
  await page.mouse.move(box.x + 200, box.y + 160, { steps: 8 })
  await page.mouse.up()
}
