// Questions about the platform's projects, from being asked to being solved.
import type { Page } from '@playwright/test'
import type { PmQuestionInfo } from '#business/questions'
import { expect, test } from './fixtures'
import { answer, ask, picker, picture, upload } from './steps'

/**
 * What is passed as query comes last, so it can also replace the page size.
 */
const questions = async (page: Page, query = {}): Promise<PmQuestionInfo[]> =>
  (await ask(page, '/pm/pmQuestionInfo/loadPmQuestionInfoList', { pageSize: -1, ...query })).data
    .entities

const assign = async (page: Page) => {
  await page.getByLabel('指派给').click()
  await picker(page).getByText('平台客服').click()
  // The name has to be in the field before the form is saved, or the question could go out without
  // anyone assigned.
  await expect(page.getByLabel('指派给')).toHaveValue(/平台客服/)
}

test('a question is asked with pictures, assigned, dealt with and solved', async ({
  signInAs,
  open,
  page,
}) => {
  await signInAs('administrator')
  await open('pm/index')
  await page.getByRole('button', { name: '移动客户端' }).click()
  await expect(page.locator('.board dt')).toHaveText(['功能缺陷', '新需求', '使用咨询'])
  // The text has to match as a whole, so no number stands beside it: nothing waits for the
  // administrator. For the support account below, the same button shows one.
  await expect(page.getByRole('button', { name: '待我解决' })).toHaveText('待我解决')
  await page.getByRole('button', { name: '新建问题' }).click()

  await page.getByRole('button', { name: '保存' }).click()
  // One message names all three fields in this order; the s flag lets the pattern run across its
  // line breaks.
  await answer(page, /问题分类不能为空.*重要级别不能为空.*标题不能为空/s)
  await page.getByLabel('问题分类').selectOption('数据问题')
  await page.getByLabel('重要级别').selectOption('紧急')
  // The tags are typed on purpose. They have to appear as plain text in the lists, which is also
  // how the question is found again below.
  await page.getByLabel('标题').fill('合计 <b>不对</b>')
  await page.getByLabel('问题描述').fill('见图。\n少一件。')
  await assign(page)
  await upload(page, '上传附件', picture('1'))
  await expect(page.locator('.upload-img-preview')).toHaveCount(1)
  await page.getByRole('button', { name: '保存' }).click()
  await answer(page, '保存成功！')
  await page.waitForURL(/listPmQuestionInfo.*pmId=8101/)
  const [asked] = await questions(page)
  expect(asked).toMatchObject({ comId: -1, pmId: 8101, catId: '3', bindStaffName: /平台客服/ })
  // The attachments are one string separated by commas. The pattern allows no comma, so exactly
  // one picture is stored.
  expect(asked!.attachments).toMatch(/^[^,]+\/upload\/picture\/0$/)

  await signInAs('support')
  await open('pm/pmQuestionInfo/index', { pmId: 8101 })
  const mine = page.getByRole('button', { name: '待我解决' })
  // Two questions were waiting for support already, as the handheld test shows, and the new one
  // makes three.
  await expect(mine).toContainText('3')
  await mine.click()
  await expect(page.locator('.list-item')).toHaveCount(3)
  await page.getByText('合计 <b>不对</b>').click()
  await expect(page.locator('.photos img')).toHaveCount(1)

  await page.getByRole('button', { name: '修改状态' }).click()
  await page.getByRole('button', { name: '确定' }).click()
  await answer(page, '请选择新状态！')
  await page.getByLabel('新状态').selectOption('已完成')
  await page.getByLabel('备注').fill('已修正。\n<i>请核对</i>')
  await page.getByRole('button', { name: '关闭' }).click()
  await page.getByRole('button', { name: '返回' }).click()
  // The closed dialog still holds an unsaved remark, so leaving is asked about and declined here.
  // Reopened, it has kept the state and the remark, for it is confirmed without filling in either
  // again.
  await answer(page, '离开', '取消')
  await page.getByRole('button', { name: '修改状态' }).click()
  await page.getByRole('button', { name: '确定' }).click()
  await answer(page, '保存成功！')
  await expect(page.locator('.log > li')).toContainText(['修改状态为：已完成'])
  await expect(page.locator('.log > li')).toContainText(['<i>请核对</i>'])
  const [solved] = await questions(page)
  // Solving a question changes its state, but not who it is assigned to.
  expect(solved).toMatchObject({ questionState: '5', bindStaffName: asked!.bindStaffName })

  // The list behind has only what is open, until something else is asked for; and nothing of other projects.
  await page.goBack()
  // Of the three, the one just solved has dropped out.
  await expect(page.locator('.list-item')).toHaveCount(2)
  await page.getByRole('button', { name: '查询' }).click()
  await page.getByLabel('问题状态').selectOption('已完成')
  await page.locator('#btnSearch').click()
  await expect(page.locator('.list-item h3')).toHaveText(['合计 <b>不对</b>', '扫码页不能返回'])
})

test('a step whose answer got lost is not taken twice', async ({
  signInAs,
  open,
  page,
  sandbox,
  expectError,
}) => {
  expectError('ERR_EMPTY_RESPONSE')
  await signInAs('support')
  await open('pm/pmQuestionInfo/showPmQuestionInfo', { id: 8303 })
  await page.getByRole('button', { name: '修改状态' }).click()
  await page.getByLabel('新状态').selectOption('处理中')
  await page.getByLabel('备注').fill('先看说明。\n再试。')
  await sandbox.breakdown({ kind: 'lost', path: 'savePmQuestionLog' })
  // Tapping twice while answers get lost must not send the step twice; a single entry in the log
  // is expected at the end.
  await page.getByRole('button', { name: '确定' }).dblclick()
  await answer(page, '请再试一次')
  await sandbox.mend()
  await page.getByRole('button', { name: '确定' }).click()
  await answer(page, '此次提交已经保存成功')
  await answer(page, '保存成功！')
  await expect(page.locator('.log > li')).toHaveCount(1)
  await page.getByRole('button', { name: '修改状态' }).click()
  // Once a step is saved its remark is gone, whereas a dialog that was merely closed keeps it.
  await expect(page.getByLabel('备注')).toHaveValue('')
})

test('a search stays within the project, and changing a question keeps its pictures', async ({
  signInAs,
  open,
  page,
}) => {
  await signInAs('administrator')
  await open('pm/pmQuestionInfo/listPmQuestionInfo', { pmId: 8101 })
  await page.getByRole('button', { name: '查询' }).click()
  await page.getByLabel('重要级别').selectOption('紧急')
  await page.locator('#btnSearch').click()
  // Another project has an urgent one, too.
  await expect(page.locator('.list-item h3')).toHaveText(['小屏手持机上看不全合计'])

  const [before] = await questions(page, { pmId: 8101, level: 2 })
  // The button is hidden, and an ordinary click would wait for it to become visible, so the event
  // is sent to it directly.
  await page.getByRole('button', { name: '修改', includeHidden: true }).dispatchEvent('click')
  const pictures = page.locator('.upload-img-preview')
  // The pictures that the question has already must be in the form before another is added.
  await expect(pictures).toHaveCount(2)
  await upload(page, '上传附件', picture('3'))
  await expect(pictures).toHaveCount(3)
  await page.getByLabel('标题').fill('看不全合计')
  await page.getByRole('button', { name: '保存' }).click()
  await answer(page, '保存成功！')
  await page.waitForURL(/listPmQuestionInfo/)
  const [after] = await questions(page, { pmId: 8101, level: 2 })
  // Everything but the title has to stay as it was. The attachments are taken out to be compared
  // on their own, and the description isn't compared.
  const { attachments: _, description: __, ...rest } = before!
  expect(after).toMatchObject({ ...rest, title: '看不全合计' })
  // The old pictures come first and in their old order, followed by the new one. Empty parts
  // between commas don't count.
  expect(after!.attachments.split(',').filter(Boolean)).toEqual([
    ...before!.attachments.split(',').filter(Boolean),
    expect.stringContaining('/upload/picture/'),
  ])

  const row = page.locator('li').filter({ hasText: '看不全合计' })
  await row.getByRole('button', { name: '删除', includeHidden: true }).dispatchEvent('click')
  await answer(page, '删除成功！')
  await expect(row).toHaveCount(0)
  expect(await questions(page, { pmId: 8101, level: 2 })).toEqual([])
})

test('a question that a colleague has deleted takes no step, and the way leads back to the list', async ({
  signInAs,
  open,
  page,
}) => {
  await signInAs('administrator')
  await open('pm/pmQuestionInfo/listPmQuestionInfo', { pmId: 8101 })
  await page.locator('.list-item').first().click()
  await page.getByRole('button', { name: '修改状态' }).click()
  const id = new URL(page.url()).searchParams.get('id')
  await page.getByLabel('新状态').selectOption('处理中')
  // This goes straight to the server while the dialog is open, so the page doesn't learn of it
  // until it tries to save its own step.
  await ask(page, '/pm/pmQuestionInfo/updateState', { 'id[]': id, state: 3 })
  await page.getByRole('button', { name: '确定' }).click()
  await answer(page, '问题不存在！')
  await page.waitForURL(/listPmQuestionInfo/)
})

test('a project is added, gets a manager, and has its place among the others', async ({
  signInAs,
  open,
  page,
}) => {
  await signInAs('administrator')
  await open('pm/index')
  await page.getByRole('button', { name: '新建项目' }).click()
  await page.getByRole('button', { name: '保存' }).click()
  await answer(page, '项目名称不能为空')
  await page.getByLabel('项目名称').fill('数据看板')
  await page.getByRole('button', { name: '保存' }).click()
  await answer(page, '保存成功！')
  const row = page.locator('li').filter({ hasText: '数据看板' })
  await row.getByRole('button', { name: '修改', includeHidden: true }).dispatchEvent('click')
  await page.getByLabel('项目负责人').click()
  await picker(page).getByText('平台客服').click()
  await page.getByRole('button', { name: '保存' }).click()
  await answer(page, '保存成功！')
  await expect(row).toContainText('平台客服')
  // The start page is opened anew, and has to offer the project that was added in the meantime.
  await open('pm/index')
  await page.getByRole('button', { name: '数据看板' }).click()
  await expect(page.getByText('没有待解决的问题')).toBeVisible()
})

test.describe('on the handheld', () => {
  test.use({ shell: 'handheld' })

  test('what was changed two windows further on is told in each window behind, and no list opens twice', async ({
    signInAs,
    open,
    client,
    page,
  }) => {
    await signInAs('support')
    await open('pm/pmQuestionInfo/index', { pmId: 8101 })
    const mine = client.getByRole('button', { name: '待我解决' })
    await expect(mine).toContainText('2')
    await mine.click()
    const titles = client.locator('.list-item h3')
    await expect(titles).toHaveCount(2)
    // The buttons are hidden here as well, so the first one gets its click as an event.
    await client
      .getByRole('button', { name: '修改', includeHidden: true })
      .first()
      .dispatchEvent('click')
    await client.getByLabel('标题').fill('换了标题')
    await client.getByRole('button', { name: '保存' }).click()
    await answer(client, '保存成功！')
    // The list of one's own, not another of all questions over it.
    await expect(titles.filter({ hasText: '换了标题' })).toHaveCount(1)
    // Still two: a list of all questions opened in its place would show others, too.
    await expect(titles).toHaveCount(2)

    await titles.first().click()
    await client.getByRole('button', { name: '修改状态' }).click()
    await client.getByLabel('新状态').selectOption('已完成')
    await client.getByRole('button', { name: '确定' }).click()
    await answer(client, '保存成功！')
    await expect(client.locator('.log > li').first()).toContainText('已完成')
    // The back key belongs to the device, so it is pressed on page and not within client.
    await page.locator('.key-back').click()
    await expect(titles).toHaveCount(1)
    await page.locator('.key-back').click()
    // The first window has been behind the others all along. Its number has to fall from 2 to 1
    // without being loaded by hand.
    await expect(mine).toContainText('1')
  })
})
