// Hotels that distributors file, until they are customers.
import type { Page } from '@playwright/test'
import { expect, test } from './fixtures'
import { answer, ask, picker } from './steps'

const screen = 'company/comBookCustomer/'
/**
 * Part of the name is enough to find the row, as the last test does with 德清莫干.
 */
const row = (page: Page, name: string) => page.locator('.list > li', { hasText: name })
const save = (page: Page) => page.getByRole('button', { name: '保存' }).click()

test.beforeEach(() => test.setTimeout(60_000))

test('a prospect is filed, given to a washing company, and by that to one salesperson', async ({
  page,
  signInAs,
  open,
  sandbox,
  expectError,
}) => {
  // A locator looks for its row each time it is used, so this one serves for the lists of all
  // three accounts.
  const filed = row(page, '临安青山湖酒店有限公司')
  await signInAs('withoutCompany')
  await open(`${screen}addComBookCustomer`)
  await page.getByLabel('客户全称').fill('安吉凤栖花园酒店有限公司')
  // The name is checked when its field is left, so moving on to the next field sets that off
  // without saving.
  await page.getByLabel('法人姓名').focus()
  await answer(page, '已经被报备过')
  await sandbox.fault({ kind: 'refuse', path: 'ByName', message: '暂时无法核对' })
  await page.getByLabel('客户全称').fill('凤栖')
  await page.getByLabel('法人姓名').focus()
  await answer(page, '暂时无法核对')
  // A check that was refused must not block the form: another name can be entered and saved
  // afterwards.
  await page.getByLabel('客户全称').fill('临安青山湖酒店有限公司')
  await save(page)
  await answer(page, '法人姓名不能为空')
  await page.getByLabel('法人姓名').fill('湛青')
  await save(page)
  await answer(page, '保存成功！')
  await filed.locator('h2').click()
  await expect(page.getByText('湛青')).toBeVisible()
  await expect(page.getByRole('button', { name: '分配' })).toBeVisible()

  await signInAs('administrator')
  await open(`${screen}listComBookCustomerForSys`)
  await filed.locator('h2').click()
  const give = async () => {
    await page.getByRole('button', { name: '指定洗涤公司' }).click()
    await picker(page).getByText('杭州净澜').click()
    await answer(page, '指派给该洗涤公司')
  }
  expectError(/ERR_EMPTY_RESPONSE/)
  // The assignment arrives, but its answer is lost every time until mend(). That is why the second
  // attempt below is told that the submission was saved already, instead of assigning again.
  await sandbox.breakdown({ kind: 'lost', path: 'saveAssignCompany' })
  await give()
  await answer(page, '请再试一次')
  await sandbox.mend()
  await give()
  await answer(page, '此次提交已经保存成功')
  await answer(page, '保存成功！')
  await expect(page.locator('.row', { hasText: '洗涤公司' })).toContainText('杭州净澜')
  // A prospect is given away only once, so the button is gone.
  await expect(page.getByRole('button', { name: '指定洗涤公司' })).toHaveCount(0)

  await signInAs('manager')
  await open(`${screen}listWashingComBookCustomer`)
  await filed.getByRole('button', { name: '分配' }).click()
  await picker(page).getByText('白晓东').click()
  await answer(page, '指派给该业务员')
  await answer(page, '保存成功！')
  await expect(filed).toContainText('业务员 白晓东')
  await expect(filed.getByRole('button', { name: '分配' })).toHaveCount(0)
})

test('a prospect stays with the washing company that gets it while its filer changes it', async ({
  page,
  signInAs,
  open,
  sandbox,
}) => {
  await signInAs('withoutCompany')
  await open(`${screen}listMyComBookCustomer`)
  const load = (call: string, query: object) =>
    ask(page, `/company/comBookCustomer/load${call}`, { ...query })
  const { data } = await load('MyComBookCustomerList', { cusComName: '安吉凤栖花园' })
  const [{ id }] = data.entities
  // The form is loaded before the prospect is assigned, and therefore knows of no washing company
  // when it is saved.
  await open(`${screen}editComBookCustomer`, { id })
  await page.getByLabel('客户地址').fill('凤栖路22号')
  // These logins only yield the company's number and a token for the request. The page stays
  // signed in as the one who filed the prospect.
  const { comId } = JSON.parse(await sandbox.login('manager'))
  const { token } = JSON.parse(await sandbox.login('administrator'))
  await page.request.get('/company/comBookCustomer/saveAssignCompany', {
    params: { id, comId },
    headers: { token },
  })
  await save(page)
  await answer(page, '保存成功！')
  const { data: now } = await load('ComBookCustomer', { id })
  // The address comes from the form and the company from the assignment in between; neither may
  // overwrite the other.
  expect(now).toMatchObject({ comId, address: '凤栖路22号' })
})

test('the talks with a prospect go on until it is a customer', async ({
  page,
  signInAs,
  open,
  sandbox,
}) => {
  const hotel = '德清莫干听竹度假村有限公司'
  const begin = row(page, hotel).getByRole('button', { name: '开始洽谈' })
  await signInAs('manager')
  await open(`${screen}listWashingComBookCustomer`)
  // The first attempt is refused by the server, so the button has to remain and work the second
  // time.
  await sandbox.fault({ kind: 'refuse', path: 'updateBookCustomerState', message: '状态已经改变' })
  await begin.click()
  await answer(page, '开始与该客户洽谈')
  await answer(page, '状态已经改变')
  await begin.click()
  await answer(page, '开始与该客户洽谈')
  await expect(row(page, hotel)).toContainText('洽谈中')
  await expect(begin).toHaveCount(0)

  await open('company/companyInfo/addCustomer')
  await page.getByLabel('所属事业部').selectOption('杭州事业部')
  // The customer gets exactly the name of the prospect, and with that the prospect counts as
  // signed.
  await page.getByLabel('客户名称').fill(hotel)
  await page.getByLabel('配货比例').selectOption('1 : 2')
  await save(page)
  await expect(row(page, hotel)).toContainText('已签约')
  // Neither beginning the talks nor giving up is offered for a prospect that has signed.
  await expect(row(page, hotel).getByRole('button', { name: /洽谈|跟进/ })).toHaveCount(0)
})

test('a prospect that was given up is followed no more', async ({ page, signInAs, open }) => {
  const giveUp = row(page, '德清莫干').getByRole('button', { name: '取消跟进' })
  await signInAs('manager')
  await open(`${screen}listWashingComBookCustomer`)
  await giveUp.click()
  await answer(page, '不再跟进')
  await expect(giveUp).toHaveCount(0)
})
