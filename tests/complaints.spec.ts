// Customers complain, and the washing company answers until it is settled.
import type { Page } from '@playwright/test'
import type { ComComplaintInfo } from '#business/complaints'
import { expect, test } from './fixtures'
import { answer, ask, picker, picture, upload } from './steps'

const complaints = async (page: Page): Promise<ComComplaintInfo[]> =>
  (await ask(page, '/company/comComplaintInfo/loadComComplaintInfoList', { pageSize: -1 })).data
    .entities

/**
 * Needs the complaint's own page to be open. The callback runs after the text is typed and before
 * it is confirmed, so it can fill in or check further fields while the form is open. It returns
 * once the last log entry holds the text, which means the next step may rely on the reply being
 * filed.
 */
async function reply(page: Page, content: string, fill = async () => {}) {
  await page.getByRole('button', { name: '回复' }).click()
  await page.getByLabel('回复内容').fill(content)
  await fill()
  await page.getByRole('button', { name: '确定' }).click()
  await answer(page, '保存成功！')
  await expect(page.locator('.log > li').last()).toContainText(content)
}

test('a complaint goes to and fro with its pictures until it is settled', async ({
  signInAs,
  open,
  page,
}) => {
  await signInAs('hotelEmployee')
  await open('company/comComplaintInfo/listComComplaintInfo_customer')
  await page.getByRole('button', { name: '添加' }).click()
  await expect(page.getByLabel('洗涤公司')).toHaveValue('101')
  // An empty form names both missing fields in one message; the s flag lets the pattern reach
  // across line breaks.
  await page.getByRole('button', { name: '保存' }).click()
  await answer(page, /投诉类型.*投诉详情/s)
  await page.getByLabel('投诉类型').selectOption('数量差异')
  // The markup has to appear later as plain text. If it were rendered as HTML, the tags would
  // vanish and the check on the office's side would fail.
  await page.getByLabel('投诉详情').fill('少了三条浴巾。\n<b>请查</b>')
  const pictures = page.locator('.upload-img-preview')
  // Uploads one at a time and waits for each preview, which fixes the order in which the pictures
  // stand.
  for (const count of [1, 2]) {
    await upload(page, '上传附件', picture(`${count}`))
    await expect(pictures).toHaveCount(count)
  }
  await pictures.first().getByRole('button').click()
  await page.getByRole('button', { name: '保存' }).click()
  await answer(page, '保存成功！')
  await page.waitForURL(/listComComplaintInfo_customer/)
  const [filed] = await complaints(page)
  expect(filed).toMatchObject({ comId: 101, complaintType: '1', complaintState: '0' })
  // The pattern admits no comma, so the removed picture isn't still listed beside the one that was
  // kept.
  expect(filed!.images).toMatch(/^[^,]+\/upload\/picture\/1$/)

  await signInAs('office')
  await open('company/comComplaintInfo/listComComplaintInfo')
  await page.getByText('数量差异').click()
  await expect(page.getByText('<b>请查</b>')).toBeVisible()
  await expect(page.locator('.photos img')).toHaveCount(1)
  // Status and next handler are set in the callback, so they are sent together with the reply.
  await reply(page, '正在核对。', async () => {
    await page.getByLabel('处理状态').selectOption('处理中')
    await page.getByLabel('下一处理人').click()
    await picker(page).getByText('白晓东').click()
    // Waits until the picker has put the name into the field; confirming earlier could send the
    // reply without a handler.
    await expect(page.getByLabel('下一处理人')).toHaveValue(/白晓东/)
  })
  expect((await complaints(page))[0]).toMatchObject({
    complaintState: '1',
    currentNickname: '白晓东',
  })

  await signInAs('hotelEmployee')
  const { id } = filed!
  await open('company/comComplaintInfo/showComComplaintInfo_customer', { id })
  await expect(page.locator('.log')).toContainText('正在核对。')
  // Comes after the check for the reply, so the log is known to be filled. The customer reads the
  // answer but not who deals with the complaint.
  await expect(page.locator('.log')).not.toContainText('白晓东')
  // Here the callback only checks: the customer's form offers no status while it is open.
  await reply(page, '找到两条。', () => expect(page.getByLabel('处理状态')).toBeHidden())

  await signInAs('office')
  await open('company/comComplaintInfo/showComComplaintInfo', { id })
  // The handler is chosen first and the status afterwards, so the hidden field still has a choice
  // behind it. Settling must drop that choice, as the empty currentNickname below shows.
  await reply(page, '最后一条已补送。', async () => {
    await page.getByLabel('下一处理人').click()
    await picker(page).getByText('白晓东').click()
    await page.getByLabel('处理状态').selectOption('已解决')
    await expect(page.getByLabel('下一处理人')).toBeHidden()
  })
  const [settled] = await complaints(page)
  expect(settled).toMatchObject({ complaintState: '2', currentNickname: '' })
  // The log runs from the oldest reply to the newest and joins both sides in one sequence.
  expect(settled!.comComplaintLogList!.map(({ content }) => content)).toEqual([
    '正在核对。',
    '找到两条。',
    '最后一条已补送。',
  ])
  // Whoever takes it up again can hand it on.
  await page.getByRole('button', { name: '回复' }).click()
  await expect(page.getByLabel('下一处理人')).toBeVisible()
})

test('a reply whose answer got lost isn’t filed a second time in other words', async ({
  signInAs,
  open,
  page,
  sandbox,
  expectError,
}) => {
  expectError('ERR_EMPTY_RESPONSE')
  await signInAs('hotelOwner')
  await open('company/comComplaintInfo/showComComplaintInfo_customer', { id: 1802 })
  // Unlike reply, this doesn't wait for success, because the two saves below end in different
  // messages.
  const write = async (content: string) => {
    await page.getByLabel('回复内容').fill(content)
    await page.getByRole('button', { name: '确定' }).click()
  }
  await page.getByRole('button', { name: '回复' }).click()
  // The server stores the reply and only the answer is lost, so the page can't know whether it was
  // filed.
  await sandbox.breakdown({ kind: 'lost', path: 'saveLog' })
  await write('还是没有收到。')
  await answer(page, '请再试一次')
  await sandbox.mend()
  // Only the last mark differs from the first text. That is enough to make it another reply, so
  // the page asks before it files a second one, and cancelling leaves the first alone.
  await write('还是没有收到！')
  await answer(page, '继续保存会再存一份', '取消')
  const filed = (await complaints(page)).find(({ id }) => id === 1802)!
  const replies = filed.comComplaintLogList!.map(({ content }) => content)
  // Filters by the beginning both wordings share, so a second copy would show up in either form.
  expect(replies.filter((content) => content.startsWith('还是'))).toEqual(['还是没有收到。'])
})

test('the customer corrects the kind of a complaint, calls it off, and deletes it', async ({
  signInAs,
  open,
  page,
  sandbox,
}) => {
  await signInAs('hotelOwner')
  await open('company/comComplaintInfo/listComComplaintInfo_customer')
  const [before] = await complaints(page)
  const { id } = before!
  await open('company/comComplaintInfo/editComComplaintInfo', { id })
  await page.getByLabel('投诉类型').selectOption('服务态度')
  // The washing company settles it meanwhile.
  const { token } = JSON.parse(await sandbox.login('office'))
  const form = { complaintId: id, complaintState: 2, content: '已道歉。' }
  await page.request.post('/company/comComplaintInfo/saveLog', { headers: { token }, form })
  const [settled] = await complaints(page)
  expect(settled).toMatchObject({ complaintState: '2' })
  await page.getByRole('button', { name: '保存' }).click()
  await answer(page, '保存成功！')
  await page.waitForURL(/listComComplaintInfo_customer/)
  // The form was loaded before the complaint was settled, so saving it may change the type and its
  // name but must leave the new state and the office's reply alone.
  expect(await complaints(page)).toEqual([
    { ...settled, complaintType: '3', complaintTypeName: '服务态度' },
  ])

  await page.getByText('服务态度').click()
  await page.getByRole('button', { name: '回复' }).click()
  await page.getByLabel('回复内容').fill('我们自己')
  // Closing the dialog keeps the text that was typed, so the page still holds something unsaved
  // while the complaint is called off.
  await page.getByRole('dialog').getByRole('button', { name: '关闭' }).click()
  await page.getByRole('button', { name: '取消投诉' }).click()
  await answer(page, '确定要取消投诉吗？')
  await answer(page, '保存成功！')
  await expect(page.getByText('已取消')).toBeVisible()
  await expect(page.getByRole('button', { name: '取消投诉' })).toHaveCount(0)
  // That saved no half-written reply.
  await page.getByRole('button', { name: '返回' }).click()
  await answer(page, '还没有保存')

  await open('company/comComplaintInfo/listComComplaintInfo_customer')
  // The button isn't visible at this point, and an ordinary click would wait for it to become so.
  // The event is therefore sent to it directly.
  await page.getByRole('button', { name: '删除', includeHidden: true }).dispatchEvent('click')
  await answer(page, '确定要删除吗？')
  await answer(page, '删除成功！')
  await expect(page.getByText('服务态度')).toHaveCount(0)
  expect(await complaints(page)).toEqual([])
})

// A broken connection and a refusal by the server must look the same to the user, so both run
// through the same steps.
for (const kind of ['offline', 'refuse'] as const) {
  test(`a list that meets "${kind}" says it in its place, and a form where it lacks its choices`, async ({
    page,
    sandbox,
    signInAs,
    open,
    expectError,
  }) => {
    expectError('ERR_EMPTY_RESPONSE')
    const alert = page.getByRole('alertdialog')
    const type = page.getByLabel('投诉类型')
    const openQuery = () => page.getByRole('button', { name: '查询' }).click()
    await signInAs('office')
    // Both failures are in place before the page opens, since it may start loading at once.
    await sandbox.breakdown({ kind, path: '/ajax/loadMultiDictItems' })
    await sandbox.breakdown({ kind, path: '/loadComComplaintInfoList' })
    await open('company/comComplaintInfo/listComComplaintInfo')
    const retry = page.getByRole('button', { name: '重试' })
    await expect(retry).toBeVisible()
    // Lets the outstanding requests finish first; a message that came late would otherwise be
    // missed by the check that there is none.
    await page.waitForLoadState('networkidle')
    await expect(alert).toHaveCount(0)

    await openQuery()
    // The missing choices are reported when the query form opens, not when the list loads.
    await answer(page)
    await expect(type.getByRole('option')).toHaveCount(1)
    // Closes the query form, so that the list's retry button can be reached.
    await page.keyboard.press('Escape')
    await sandbox.mend()
    await retry.click()
    await expect(page.locator('.list > li').first()).toBeVisible()
    // The retry concerned the list. Opening the form again has to fetch the choices that failed
    // before, without the page being reloaded.
    await openQuery()
    await type.selectOption('数量差异')
    await expect(alert).toHaveCount(0)
  })
}
