// Contracts: who signs for a party, and the way to the platform where it is signed.
import { expect, test } from './fixtures'
import { answer, ask } from './steps'

const form = 'company/contractInfo/addSendElectContractInfo'

test('a laundry draws up the receipt for a delivery; both sides sign, and the note is signed for', async ({
  signInAs,
  open,
  page,
}) => {
  await signInAs('owner')
  await open('storage/productOutOrder/listProductOutOrder', { storageId: 81 })
  const calls = '/company/contractOrderInfo/ajax'
  const { data } = await ask(page, `${calls}/loadContractOrderInfoList`, { pageSize: -1 })
  const { id } = data.entities.find(
    (note: { cusComName: string; contractState: number; mergeToOrderId: number }) =>
      /云舍/.test(note.cusComName) && !note.contractState && !note.mergeToOrderId,
  )
  await open(form, { sourceType: 4, sourceRefId: id })
  // The laundry's own people don't sign for the hotel, and nobody signs for it as a person.
  await expect(page.getByLabel('联系地址')).toHaveValue('')
  await expect(page.getByRole('radio', { name: '个人' })).toHaveCount(0)

  const start = page.getByRole('button', { name: '发起签署' })
  await page.getByLabel('公司全称').fill(' ')
  await start.click()
  await answer(page, /公司全称不能为空.*签署手机号不能为空/s)
  // A signer who is known fills in what is known. Who signs this time has to be said.
  await page.getByLabel('公司全称').fill('云舍')
  await page.locator('.suggestions button').click()
  await expect(page.getByLabel('法人姓名')).toHaveValue('沈佳怡')
  await expect(page.getByLabel('公司全称')).not.toBeEditable()
  await start.click()
  await answer(page, /^(?!.*法人姓名).*授权签署人不能为空.*签署手机号不能为空/s)
  await page.getByLabel('授权签署人').fill('叶青')
  await page.locator('#cusRegMobile').fill('13800002002')
  const sent = page.waitForRequest(/saveSendElecContractInfo1/)
  await start.click()
  expect((await sent).postData()).toContain('signUserMobile=13800002002')
  await answer(page, '即将转到签署页面')
  await page.getByRole('button', { name: '签署' }).click()
  await expect(page.getByRole('heading')).toHaveText('已签署')
  await expect(page.getByText('甲方')).toContainText(/甲方.*已签.*乙方.*已签/s)

  await open('storage/productOutOrder/listOutOrderDetail', { orderId: id })
  await expect(page.locator('main')).toContainText('完成签收')
})
