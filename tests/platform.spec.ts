// Who gets to the screens of the platform.
import { expect, test } from './fixtures'

const closed = [
  'sys/companyInfo/listCompanyInfo',
  'sys/companyInfo/updateCredit',
  'sys/companyInfo/editCredit',
  'sys/contract/transferContract',
  'sys/messageInfo/sendMessage',
  'sys/workOrder/repaireGetWorkOrder',
  'sys/weixinPay/weixinPayUnFreeze',
  'sys/clearWashingData',
]

test('whoever types the address of a screen for administrators comes home, and nothing is asked there', async ({
  signInAs,
  page,
}) => {
  await signInAs('owner')
  const asked: string[] = []
  page.on('request', (request) => {
    if (request.headers().token) asked.push(new URL(request.url()).pathname)
  })
  for (const screen of closed) {
    asked.length = 0
    await page.goto(`/html/${screen}.html?comId=5`, { waitUntil: 'commit' })
    await page.waitForURL('**/member/ucenter.html*', { waitUntil: 'commit' })
    const others = asked.filter((path) => !/staffInfo|messageInfo|navInfo/.test(path))
    expect(others, screen).toEqual([])
  }
})

test('any employee deals with a question that the server shows them', async ({
  signInAs,
  open,
  page,
}) => {
  await signInAs('employee')
  await open('pm/pmQuestionInfo/listPmQuestionInfo', { pmId: 8101 })
  await page.locator('.list-item').first().click()
  await page.getByRole('button', { name: '修改状态' }).click()
  await expect(page.getByLabel('新状态')).toBeVisible()
})
