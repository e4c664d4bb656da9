// What the server tells people, and what the platform has it tell them.
import type { Locator } from '@playwright/test'
import type { MessageInfo } from '#business/platform'
import { atRest } from './atRest'
import { expect, test } from './fixtures'
import { answer, picker, pickerOk } from './steps'

/**
 * The mark is an image named 未读. For a locator of several rows the marks of all of them are found,
 * which is how the tests count.
 */
const unread = (row: Locator) => row.getByRole('img', { name: '未读' })

// Each entry names the shell, the user, a part of the message and a text on the page it leads to.
// With as const the shells and users keep their literal types.
for (const [shell, user, message, shown] of [
  ['browser', 'driver', '工单已审批', '工单详情'],
  ['wechat', 'manager', '等待您审批', '审批工单'],
  ['browser', 'hotelOwner', '等待您签字', '确认签字'],
  ['handheld', 'manager', '邹平申请加入公司', '部门'],
] as const) {
  test.describe(shell, () => {
    // The shell is an option of the fixtures and is set for a whole group, hence a describe for
    // each entry.
    test.use({ shell })
    test(`“${message}” leads to its record, and has been read on the way back`, async ({
      signInAs,
      open,
      page,
      client,
    }) => {
      await signInAs(user)
      await open('sys/messageInfo/listMessageInfo')
      const rows = client.locator('li', { hasText: message })
      // count() doesn't wait, so the test first makes sure that the list has arrived with at least
      // one unread message.
      await expect(unread(rows)).not.toHaveCount(0)
      const before = await unread(rows).count()
      await rows.first().getByRole('button', { name: message }).click()
      await expect(client.getByText(shown).first()).toBeVisible()
      // Who leaves before the record has come hasn't read it.
      await atRest(page)
      await client.locator('.title-back').click()
      await expect(client.getByRole('heading', { name: '我的消息' })).toBeVisible()
      // Exactly one mark goes, that of the opened message: of three unread ones, two would remain.
      await expect(unread(rows)).toHaveCount(before - 1)
    })
  })
}

test('a notice counts as read once, and stays when it can’t be deleted', async ({
  sandbox,
  signInAs,
  open,
  page,
}) => {
  await signInAs('driver')
  await open('sys/messageInfo/listMessageInfo')
  // Collects the requests that mark a message as read, to count them at the end.
  const reads: string[] = []
  page.on('request', (request) => {
    if (request.url().includes('updateMessageStaffState')) reads.push(request.url())
  })
  const row = page.locator('li', { hasText: '系统维护' })
  // The notice is opened twice. The first time it still says unread, the second time read, and
  // closing it leaves no mark in either case.
  for (const state of ['未读', '已读']) {
    await row.getByRole('button', { name: '系统维护' }).click()
    const notice = page.getByRole('dialog', { name: '信息详情' })
    await expect(notice.getByText(state)).toBeVisible()
    await notice.getByRole('button', { name: '关闭' }).click()
    await expect(unread(row)).toHaveCount(0)
  }
  // The second opening must not report the notice again, since it has been read already.
  expect(reads).toHaveLength(1)

  await sandbox.fault({ kind: 'refuse', path: 'messageInfo/ajax/updateState', message: '稍后再删' })
  await row.getByRole('button', { name: '删除' }).click()
  await answer(page, '确定要删除吗')
  await answer(page, '稍后再删')
  // The refused attempt has to leave the row in the list, or this click would find nothing. The
  // second attempt meets no refusal, and the row goes.
  await row.getByRole('button', { name: '删除' }).click()
  await answer(page, '确定要删除吗')
  await expect(row).toHaveCount(0)
})

test('a notice reaches the chosen customers of a company once, though its answer got lost', async ({
  sandbox,
  signInAs,
  open,
  page,
  expectError,
}) => {
  expectError(/ERR_EMPTY_RESPONSE/)
  // Counts the copies of the notice in the user's own list, loaded in a session of its own. The
  // content is compared whole, so the <b> must arrive as it was typed.
  const told = async (user: 'hotelOwner' | 'prepaidHotelOwner' | 'manager') => {
    const load = await sandbox.elsewhere(user)
    const { entities } = await load('/sys/messageInfo/ajax/loadMessageInfoList')
    return entities.filter(({ content }: MessageInfo) => content === '明天停水 <b>').length
  }
  await signInAs('administrator')
  await open('sys/messageInfo/sendMessage')
  const send = page.getByRole('button', { name: '发送', exact: true })
  const company = page.getByLabel('洗涤公司ID')
  const customers = page.getByLabel('客户ID')
  const choose = async (name: string) => {
    await company.click()
    await picker(page).getByText(name).click()
    // Waits until the choice stands in the field before the test goes on to the customers.
    await expect(company).toHaveValue(new RegExp(name))
  }
  const chooseCustomer = async () => {
    await customers.click()
    await picker(page).getByText('杭州西溪云舍酒店').click()
    await pickerOk(page).click()
    await expect(customers).toHaveValue('杭州西溪云舍酒店')
  }
  await choose('杭州净澜')
  await page.getByRole('checkbox', { name: '是否发送给客户' }).check()
  await chooseCustomer()
  // Customers belong to their company, so a different company empties the field. Keeping the hotel
  // would address somebody whom the new company may not have as a customer.
  await choose('湖州净澜')
  await expect(customers).toHaveValue('')
  await choose('杭州净澜')
  await chooseCustomer()
  // The same company again: its customers stay, since none would stand for all of them.
  await choose('杭州净澜')
  await page.getByLabel('消息内容').fill('明天停水 <b>')
  // The server takes the notice, but its answer is lost. The second click repeats the submission,
  // and the server's reply shows that it knows it already.
  await sandbox.breakdown({ kind: 'lost', path: 'sendWarnMessage' })
  await send.click()
  await answer(page, '网络错误')
  await sandbox.mend()
  await send.click()
  await answer(page, '此次提交已经保存成功')
  await answer(page, '发送成功！')
  // The chosen hotel has one copy in spite of two submissions. The other hotel and the manager
  // have none.
  expect([
    await told('hotelOwner'),
    await told('prepaidHotelOwner'),
    await told('manager'),
  ]).toEqual([1, 0, 0])
})
