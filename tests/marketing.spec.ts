// Marketing messages of a washing company.
import { expect, test } from './fixtures'
import { answer, upload } from './steps'

/**
 * The picture is part of the code, so the upload needs no file on the disk.
 */
const picture = {
  name: 'linen.png',
  mimeType: 'image/png',
  buffer: Buffer.from(
    'iVBORw0KGgoAAAANSUhEUgAAAAEAAAABCAYAAAAfFcSJAAAADUlEQVR42mNk+M9QDwADhgGAWjR9awAAAABJRU5ErkJggg==',
    'base64',
  ),
}

test('a message is written, listed and corrected', async ({ signInAs, open, page }) => {
  await signInAs('manager')
  await open('adv/advInfo/addAdvInfo')
  await page.getByLabel('微信朋友圈').check()
  await page.getByLabel('头条').check()
  await page.getByLabel('推广标题').fill('新店开业')
  await page.getByLabel('推广地区').click()
  // Each choice leads to the next smaller region. Only the last one's id is sent, along with all
  // three names joined together.
  for (const region of ['浙江省', '杭州市', '余杭区']) {
    await page.getByRole('dialog').getByRole('button', { name: region }).click()
  }
  await page.getByRole('button', { name: '短信模板示例' }).click()
  await expect(page.getByRole('listitem').filter({ hasText: '咨询电话：13800001002' })).toHaveCount(
    3,
  )
  await page.getByRole('button', { name: '关闭' }).click()
  await page.getByLabel('发送内容').fill('首月<b>八折</b>')
  // The same picture may be added twice. Waiting for each preview keeps the uploads from
  // overlapping.
  for (const count of [1, 2]) {
    await upload(page, '素材', picture)
    await expect(page.locator('.upload-img-preview')).toHaveCount(count)
  }
  // What is out of view is kept, and sent.
  await page.getByLabel('自定义号码').check()
  await page.getByLabel('手机列表').fill('13900000001,13900000002')
  await page.getByLabel('系统号码').check()
  await expect(page.getByLabel('手机列表')).toBeHidden()
  await page.getByLabel('发送数量').fill('300')
  await page.getByLabel('短信', { exact: true }).check()
  await expect(page.getByLabel('头条')).toBeHidden()

  const request = page.waitForRequest('**/saveAdvInfo')
  await page.getByRole('button', { name: '保存' }).click()
  // toEqual compares the whole body, so a field too many fails as well. The hidden numbers and the
  // hidden second medium are both in it.
  expect((await request).postDataJSON()).toEqual({
    advType: '0',
    sendMedia: '0,2',
    title: '新店开业',
    areaId: '330110',
    orgInfo: '浙江省杭州市余杭区',
    content: '首月<b>八折</b>',
    sendType: '0',
    mobileList: '13900000001,13900000002',
    sendCount: '300',
    imgUrl: [expect.stringContaining('/upload/picture/0'), expect.stringContaining('/picture/1')],
    sendTime: '',
  })
  await answer(page, '保存成功！')
  await page.waitForURL('**/listAdvInfo.html*')
  const first = page.locator('.list > li').first()
  await expect(first).toContainText('推广标题：新店开业')
  // The tags show up as plain text, so what was typed isn't rendered as markup.
  await expect(first).toContainText('首月<b>八折</b>')

  // This is the message just written, which is why it is still first in the list afterwards.
  await open('adv/advInfo/editAdvInfo', { id: 4104 })
  await page.getByLabel('推广标题').fill('新店开业，首月八折')
  await page.getByRole('button', { name: '保存' }).click()
  await answer(page, '保存成功！')
  await expect(first).toContainText('推广标题：新店开业，首月八折')
  await open('adv/advInfo/showAdvInfo', { id: 4104 })
  // Only the title was corrected, so both pictures and the region must have survived the saving.
  await expect(page.locator('.photos img')).toHaveCount(2)
  await expect(page.locator('main')).toContainText('浙江省杭州市余杭区')
})
