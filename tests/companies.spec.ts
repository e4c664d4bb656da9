// How a company sorts its customers; at the same time what all forms of simple records do.
import type { Page } from '@playwright/test'
import type { ComBusinessUnit } from '#business/companies'
import { expect, test } from './fixtures'
import { answer, ask, endLogin, signIn } from './steps'

const calls = '/company/comBusinessUnit/ajax/'
/**
 * Reads the list from the server instead of the screen, in the order the server gives it; the
 * tests rely on that order when they take the first or last entry.
 */
const units = async (page: Page): Promise<ComBusinessUnit[]> =>
  (await ask(page, `${calls}loadComBusinessUnitList`)).data.entities

/** Somebody else is faster. */
const change = (page: Page, unit: Partial<ComBusinessUnit>) =>
  page.evaluate(
    async ([url, body]) => {
      // Runs inside the page, so the change is sent with the login of whoever is signed in there.
      // Without a stored login JSON.parse yields null and the destructuring throws, so call this
      // while the login record still exists.
      const { token } = JSON.parse(localStorage.getItem('loginInfo')!)
      const headers = { token, 'content-type': 'application/json' }
      await fetch(url, { method: 'POST', headers, body })
    },
    [`${calls}updateComBusinessUnit`, JSON.stringify(unit)] as const,
  )

test('a business unit is added, found, changed, read and deleted', async ({
  signInAs,
  open,
  page,
}) => {
  await signInAs('manager')
  await open('company/comBusinessUnit/listComBusinessUnit')
  const rows = page.locator('.list > li')
  await expect(rows).toHaveCount(2)

  await page.getByRole('button', { name: '添加' }).click()
  await page.getByLabel('事业部名称').fill('苏州事业部')
  await page.getByLabel('排序').fill('9')
  await page.getByRole('button', { name: '保存' }).click()
  await answer(page, '保存成功！')
  await expect(rows).toHaveCount(3)
  await expect(rows.last()).toContainText('苏州事业部')

  // The sort value 9 put the new unit last, so the last entry is the one just added.
  const id = (await units(page)).at(-1)!.id
  await open('company/comBusinessUnit/showComBusinessUnit', { id })
  await expect(page.locator('main')).toContainText('苏州事业部')
  await page.goBack()

  await rows.last().getByRole('button', { name: '修改' }).click()
  await expect(page.getByLabel('排序')).toHaveValue('9')
  // From 9 to -1 the unit moves from the end of the list to its start, which is why the next check
  // looks at the first row.
  await page.getByLabel('排序').fill('-1')
  await page.getByRole('button', { name: '保存' }).click()
  await answer(page, '保存成功！')
  await expect(rows.first()).toContainText('苏州事业部')

  await page.getByRole('button', { name: '查询' }).click()
  await page.getByLabel('事业部名称').fill('苏州')
  await page.locator('#btnSearch').click()
  await expect(rows).toHaveCount(1)
  // A locator looks its element up anew at each use, so the same constant serves for the cancelled
  // and the confirmed deletion.
  const deletion = rows.getByRole('button', { name: '删除' })
  await deletion.click()
  // Named as its row is.
  await answer(page, '苏州事业部', '取消')
  await expect(rows).toHaveCount(1)
  await deletion.click()
  await answer(page, '确定要删除吗')
  // The list is still narrowed to the search, so nothing is left in it, while the server keeps the
  // two units it began with.
  await expect(rows.locator('h2')).toHaveCount(0)
  expect(await units(page)).toHaveLength(2)
})

test('only what was loaded can be saved, and only what was typed outlives an ended login', async ({
  signInAs,
  open,
  page,
  sandbox,
  expectError,
}) => {
  await signInAs('manager')
  await open('company/comBusinessUnit/listComBusinessUnit')
  const [unit] = await units(page)
  await sandbox.breakdown({ kind: 'offline', path: 'loadComBusinessUnit' })
  expectError(/ERR_|401/)
  await open('company/comBusinessUnit/editComBusinessUnit', { id: unit!.id })
  await expect(page.getByText('网络错误')).toBeVisible()
  const save = page.getByRole('button', { name: '保存' })
  // Checked only once the error is visible: while the page is still loading, a missing button
  // would prove nothing.
  await expect(save).toHaveCount(0)
  await sandbox.mend()
  await page.getByRole('button', { name: '重试' }).click()
  await expect(page.getByLabel('事业部名称')).toHaveValue(unit!.unitName)

  // The only field typed into. Name and sort are changed on the server after the form was loaded,
  // so after signing in again the form must join this text with the newer values.
  await page.getByLabel('部门说明').fill('城西')
  await change(page, { id: unit!.id, unitName: '城西事业部', sort: 3 })
  await endLogin(page)
  await save.click()
  await answer(page, '登录超时')
  await signIn(page, 'manager')
  await expect(page.getByLabel('部门说明')).toHaveValue('城西')
  await expect(page.getByLabel('事业部名称')).toHaveValue('城西事业部')
  // The fault is never mended, yet the second save below succeeds: it holds for a single request.
  await sandbox.fault({ kind: 'refuse', path: 'updateComBusinessUnit', message: '名称重复！' })
  await save.click()
  await answer(page, '名称重复！')
  await save.click()
  await answer(page, '保存成功！')
  // Found by its id, since the new sort value may have moved it. Name and sort come from the other
  // person's change, the description from the form.
  const saved = (await units(page)).find(({ id }) => id === unit!.id)
  expect(saved).toMatchObject({ unitName: '城西事业部', sort: 3, description: '城西' })
})

test('on the way back a list shows what has changed since, even while its page still loads', async ({
  signInAs,
  open,
  page,
  sandbox,
}) => {
  await signInAs('manager')
  await sandbox.breakdown({ kind: 'slow', path: 'loadJsapi', delay: 2000 })
  // A page isn't loaded before its pictures; until then browsers like to take from their cache what they know.
  await page.addInitScript(() => {
    // The time makes each address a new one, so the picture can't come from the cache and holds up
    // the page's load event for the two seconds set above. An init script runs at every
    // navigation.
    new Image().src = `/wx/ajax/loadJsapi?${Date.now()}`
  })
  await open('company/comBusinessUnit/listComBusinessUnit')
  const [unit] = await units(page)
  await open('privacy')
  // Sent from another page, so the list gets no hint of the change and has to ask again when it is
  // returned to.
  await change(page, { ...unit, unitName: '城西事业部' })
  await page.goBack()
  await expect(page.getByText('城西事业部')).toBeVisible()
})
