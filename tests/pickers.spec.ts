// The picker screens, in a dialog as their callers open them.
import type { Page } from '@playwright/test'
import { expect, test } from './fixtures'
import { answer, picker, pickerOk } from './steps'

/** Shows a picker in a frame as the dialog does, and keeps what it hands over. */
async function openPicker(page: Page, screen: string, query: Record<string, string>) {
  await page.evaluate(
    (url) => {
      const modal = document.createElement('div')
      modal.className = 'picker-dialog'
      const frame = document.createElement('iframe')
      frame.dataset.dialog = ''
      frame.src = url
      const handed: unknown[] = []
      frame.onload = () =>
        Object.assign(frame.contentWindow!, {
          _dlg: {
            win: window,
            callback: (records: unknown) => handed.push(JSON.parse(JSON.stringify(records))),
            closeDlg: () => modal.remove(),
            showQuantity() {},
          },
        })
      Object.assign(window, { handed })
      modal.append(frame)
      document.body.append(modal)
    },
    `/html/plug-in/${screen}.html?${new URLSearchParams(query)}`,
  )
}

const handed = (page: Page) =>
  page.evaluate(() => (window as unknown as { handed: unknown }).handed)

test('whoever has only keys gets into a picker, and out of it again', async ({
  page,
  signInAs,
  open,
}) => {
  await signInAs('manager')
  await open('order/orderInfo/listOrderInfo', { orderType: 4 })
  await page.locator('#btnShowSearch').click()
  await page.locator('#comName').press('Enter')
  await expect(picker(page).getByText('北高峰')).toBeVisible()
  // Past the cross that closes it.
  await page.keyboard.press('Tab')
  await page.keyboard.press('Tab')
  await expect(picker(page).locator(':focus')).toBeVisible()
  await page.keyboard.press('Escape')
  await expect(page.locator('.picker-dialog')).toHaveCount(0)
  await expect(page.locator('#comName')).toBeFocused()
})

test.describe('one tap hands over one record and closes the dialog', () => {
  for (const [screen, query, text, record] of [
    ['getCompany', {}, '湖州净澜', { comId: /\d+/, comName: '湖州净澜布草洗涤有限公司' }],
    [
      'getAllCompany',
      {},
      '绍兴白鹭',
      {
        comId: /\d+/,
        comName: /^绍兴白鹭洗涤服务有限公司 （\d+）$/,
        contractAmount: '0',
        balanceAmount: '0',
      },
    ],
    [
      'getAllCompany',
      { comType: '03' },
      '南通恒织',
      { comName: /^南通恒织纺织品有限公司 （\d+）$/ },
    ],
    ['getCustomer', {}, '北高峰', { comId: /\d+/, comName: '北高峰精品酒店' }],
    ['getCustomer', {}, '太湖渔隐', { comName: '太湖渔隐客栈（子公司客户）' }],
    ['getStaff', {}, '白晓东', { staffId: /\d+/, cname: '白晓东(13800001101)' }],
    [
      'getProduct',
      {},
      '台布',
      { productId: '', refProductId: /\d+/, workType: '1', color: '米白', oweCount: '0' },
    ],
    // What a customer has already is offered, too.
    ['getProduct', { cusComId: '108' }, '浴巾', { productId: /\d+/, refProductId: /\d+/ }],
    ['getSysProduct', {}, '床单', { productId: /\d+/, oweCount: '0', costPrice: /\d/ }],
    [
      'getStorageProduct',
      { storageId: '81' },
      '床单',
      { productId: /\d+/, systemQty: /\d+/, salePrice: /\d/ },
    ],
    ['getStorage', {}, '仓', { storageId: /\d+/, storageName: /仓/ }],
    ['getWorkOutOrder', {}, '酒店', { orderId: /\d+/ }],
  ] as const) {
    test(`${screen} ${JSON.stringify(query)} ${text}`, async ({ page, open, signInAs }) => {
      await signInAs('owner')
      await open('privacy')
      await openPicker(page, screen, { ...query, isMultiple: 'false', autoClose: 'true' })
      await picker(page).locator('.list-item', { hasText: text }).first().click()
      await expect(page.locator('.picker-dialog')).toHaveCount(0)
      const [records] = (await handed(page)) as Record<string, string>[][]
      expect(records).toHaveLength(1)
      for (const [name, value] of Object.entries(record)) {
        if (typeof value === 'string') expect(records![0]![name], name).toBe(value)
        else expect(records![0]![name], name).toMatch(value)
      }
    })
  }
})

const row = (page: Page, text: string) => picker(page).locator('.list-item', { hasText: text })

test('ticks are kept while customers are searched, in all groups, and come in the order of the list', async ({
  page,
  open,
  signInAs,
}) => {
  await signInAs('manager')
  await open('plug-in/testPlugin')
  const field = page.getByRole('button', { name: '选择客户' }).first()
  await field.click()
  await pickerOk(page).click()
  await picker(page).getByRole('button', { name: '其他客户' }).click()
  await expect(row(page, '安吉云溪')).toHaveCount(0)
  await row(page, '紫金学术').click()
  await picker(page).getByRole('searchbox').fill('99号')
  await expect(row(page, '紫金学术')).toHaveCount(0)
  await row(page, '99号公馆').click()
  await picker(page).getByRole('searchbox').fill('安吉')
  await row(page, '安吉云溪').click()
  await expect(pickerOk(page)).toHaveText('确定（3）')
  await pickerOk(page).click()
  await expect(field).toContainText('安吉云溪民宿,紫金学术交流中心,99号公馆')
})

for (const [server, most] of [
  ['sends page by page', 23],
  ['sends the same whatever page is asked for', 10],
] as const) {
  test(`a customer sees all washing companies where the server ${server}`, async ({
    page,
    open,
    signInAs,
  }) => {
    const companies = Array.from({ length: most }, (_, index) => ({
      comId: index,
      comName: `洗涤公司${index}号`,
    }))
    let asked = 0
    await page.route(/loadWashingCompanyInfo/, (route) => {
      asked++
      const pageNo = Number(new URL(route.request().url()).searchParams.get('page'))
      const from = most > 10 ? pageNo * 10 - 10 : 0
      return route.fulfill({ json: { state: 0, data: companies.slice(from, from + 10) } })
    })
    await signInAs('hotelOwner')
    await open('privacy')
    await openPicker(page, 'getWashingCompany', { autoClose: 'true' })
    // One page leaves room on the screen, so there is nothing to scroll yet.
    if (most > 10) await row(page, '洗涤公司19号').scrollIntoViewIfNeeded()
    await expect(row(page, '洗涤公司')).toHaveCount(most)
    await page.waitForLoadState('networkidle')
    expect(asked).toBe(Math.ceil(most / 10) + (most > 10 ? 0 : 1))
    await row(page, `洗涤公司${most - 1}号`).click()
    expect(await handed(page)).toEqual([
      [
        {
          comId: String(most - 1),
          comName: `洗涤公司${most - 1}号`,
          contractAmount: '0',
          balanceAmount: '0',
        },
      ],
    ])
  })
}

test('only the ticks of the product tab in view are handed over; a new product stands in its tab', async ({
  page,
  open,
  signInAs,
  sandbox,
  expectError,
}) => {
  expectError('ERR_EMPTY_RESPONSE')
  await signInAs('manager')
  await open('plug-in/testPlugin')
  const field = page.getByRole('button', { name: '选择商品' })
  await field.click()
  await row(page, '台布').click()
  await picker(page).getByRole('button', { name: '共享单品类' }).click()
  await expect(row(page, '台布')).toHaveCount(0)
  await picker(page).locator('.list-item').first().click()
  await picker(page).getByRole('button', { name: '手工单品类' }).click()
  await expect(pickerOk(page)).toHaveText('确定（1）')

  await picker(page).getByRole('button', { name: '添加品类' }).click()
  const save = picker(page).getByRole('button', { name: '确定' })
  await save.click()
  await answer(picker(page), '请选择适用工单类型！')
  await picker(page).getByLabel('传统手工单').check()
  await picker(page).getByLabel('品类名称').fill('沙发套')
  await save.click()
  await row(page, '沙发套').click()

  // Added from another tab, whose ticks stay in view. The answer gets lost: it is there all the same, and once.
  await picker(page).getByRole('button', { name: '共享单品类' }).click()
  await sandbox.fault({ kind: 'lost', path: 'saveProductInfo' })
  await picker(page).getByRole('button', { name: '添加品类' }).click()
  await picker(page).getByLabel('传统手工单').check()
  await picker(page).getByLabel('品类名称').fill('围裙')
  await save.click()
  await answer(picker(page), '此次提交')
  await expect(picker(page).getByText('已添加到“手工单品类”')).toBeVisible()
  await expect(pickerOk(page)).toHaveText('确定（1）')
  await picker(page).getByRole('button', { name: '手工单品类' }).click()
  await expect(row(page, '围裙')).toHaveCount(1)
  await pickerOk(page).click()
  await expect(field).toContainText('台布,沙发套')
})

test('the customers shown are those of the marked group, whichever answer comes last', async ({
  page,
  open,
  signInAs,
  sandbox,
}) => {
  await signInAs('manager')
  await open('privacy')
  const query = { oweCusIds: '', autoClose: 'true' }
  await openPicker(page, 'getCustomer', query)
  await expect(row(page, '安吉云溪')).toBeVisible()
  await sandbox.fault({ kind: 'slow', path: 'listCustomer', delay: 1500 })
  const late = page.waitForResponse(/listCustomer.*groupId=21/)
  await picker(page).getByRole('button', { name: '星级酒店' }).click()
  await picker(page).getByRole('button', { name: '其他客户' }).click()
  await expect(row(page, '紫金学术')).toBeVisible()
  await late
  await expect(row(page, '紫金学术')).toBeVisible()
  await expect(row(page, '北高峰')).toHaveCount(0)
  // The next opening begins where this one was left.
  await row(page, '紫金学术').click()
  await openPicker(page, 'getCustomer', query)
  await expect(row(page, '紫金学术')).toBeVisible()
  await expect(row(page, '安吉云溪')).toHaveCount(0)
  // Who searches means all customers.
  await picker(page).getByRole('searchbox').fill('安吉')
  await expect(row(page, '安吉云溪')).toBeVisible()
})

test('ticks outlast a tap on the marked group; who stands in the list twice is handed over once', async ({
  page,
  open,
  signInAs,
}) => {
  const hotel = { comId: 5, comName: '云舍', refComId: 1 }
  await page.route(/listCustomer/, (route) =>
    route.fulfill({ json: { state: 0, data: { 置顶: [hotel], A: null, Y: [hotel] } } }),
  )
  await signInAs('manager')
  await open('plug-in/testPlugin')
  await page.getByRole('button', { name: '选择客户' }).first().click()
  await row(page, '云舍').first().click()
  await picker(page).getByRole('button', { name: '全部' }).click()
  await expect(row(page, '云舍').last().getByRole('checkbox')).toBeChecked()
  await pickerOk(page).click()
  await expect(page.getByRole('button', { name: '选择客户' }).first()).toHaveText(
    /^\s*选择客户\s*云舍（子公司客户）\s*$/,
  )
})

test("a customer's own products stay the only ones in every tab", async ({
  page,
  open,
  signInAs,
}) => {
  await signInAs('manager')
  await open('privacy')
  const asked: string[] = []
  page.on('request', (request) => asked.push(new URL(request.url()).pathname))
  await openPicker(page, 'getProduct', { cusComId: '110', onlyCusProduct: 'true' })
  for (const tab of ['共享单品类', '全部品类']) {
    const answered = page.waitForResponse(/productInfo\/ajax\/loadProductInfoList/)
    await picker(page).getByRole('button', { name: tab }).click()
    await answered
  }
  expect(asked.filter((path) => path.includes('companyProductInfo'))).toEqual([])
})

test.describe('what a customer has already is offered beside what it could have', () => {
  const ownAndOther = async (page: Page) => {
    await expect(row(page, '浴巾').first()).toBeVisible()
    await expect(row(page, '毛毯').first()).toBeVisible()
  }

  for (const call of ['/productInfo/ajax/loadProductInfoList', 'loadAllNotAddProductInfoList']) {
    test(`after another try of ${call}`, async ({ page, open, signInAs, sandbox, expectError }) => {
      await signInAs('manager')
      await open('privacy')
      expectError(/ERR_EMPTY_RESPONSE/)
      await sandbox.breakdown({ kind: 'offline', path: call })
      await openPicker(page, 'getProduct', { cusComId: '108' })
      const retry = picker(page).getByRole('button', { name: '重试' })
      await expect(retry).toBeVisible()
      await sandbox.mend()
      await retry.click()
      await ownAndOther(page)
    })
  }

  test('in a tab that is tapped at once', async ({ page, open, signInAs, sandbox }) => {
    await signInAs('manager')
    await open('privacy')
    await sandbox.fault({
      kind: 'slow',
      path: '/productInfo/ajax/loadProductInfoList',
      delay: 2000,
    })
    await openPicker(page, 'getProduct', { cusComId: '108' })
    await picker(page).getByRole('button', { name: '全部品类' }).click()
    await ownAndOther(page)
  })
})

test('a customer is pinned to the top, and a refused pin says why', async ({
  page,
  open,
  signInAs,
  sandbox,
}) => {
  await signInAs('manager')
  await open('privacy')
  await openPicker(page, 'getCustomer', {})
  const pin = async (text: string) => {
    const item = picker(page).locator('li', { hasText: '紫金学术' })
    await item.locator('.swipe-actions').getByText(text, { exact: true }).click()
  }
  await sandbox.fault({ kind: 'refuse', path: 'updateCustomerTopState', message: '不能置顶' })
  await pin('置顶')
  await answer(picker(page), '不能置顶')
  await pin('置顶')
  await expect(picker(page).locator('.list-item').first()).toContainText('紫金学术')
  await pin('取消置顶')
  await expect(picker(page).locator('.list-item').first()).toContainText('安吉云溪')
})

test('people change and leave companies from their home menu', async ({
  page,
  open,
  signInAs,
  sandbox,
  expectError,
}) => {
  await signInAs('inTwoCompanies')
  await open('member/ucenter')
  const company = page.locator('.home-company')
  await company.click()
  await row(page, '绍兴白鹭').click()
  await expect(company).toHaveText(/绍兴白鹭/)
  await expect(page.getByRole('button', { name: '员工管理' })).toBeVisible()

  const leave = async (name: string) => {
    await company.click()
    const current = picker(page).locator('li', { hasText: name })
    await expect(current.getByRole('radio')).toBeChecked()
    await current.getByRole('button', { name: '退出公司' }).click()
    for (const question of ['确定要退出此公司吗', '确定退出吗']) {
      await answer(picker(page), question)
    }
  }
  await leave('绍兴白鹭')
  await expect(company).toHaveText(/杭州净澜/)
  await expect(page.getByRole('button', { name: '员工管理' })).toBeHidden()

  expectError(/ERR_EMPTY_RESPONSE/)
  await sandbox.breakdown({ kind: 'lost', path: 'exitCompany' })
  await leave('杭州净澜')
  await answer(picker(page), '网络错误')
  await answer(page, '您还没有加入任何公司')
})

test.describe('on the handheld', () => {
  test.use({ shell: 'handheld' })

  test('the back key closes what lies over a picker, then the picker', async ({
    page,
    open,
    client,
    signInAs,
  }) => {
    await signInAs('manager')
    await open('plug-in/testPlugin')
    await client.getByRole('button', { name: '选择商品' }).click()
    const products = picker(client)
    await products.getByRole('button', { name: '添加品类' }).click()
    const name = products.getByLabel('品类名称')
    await expect(name).toBeVisible()
    const back = page.locator('.key-back')
    await back.click()
    await expect(name).toBeHidden()
    await expect(client.locator('.picker-dialog')).toBeVisible()
    await back.click()
    await expect(client.locator('.picker-dialog')).toHaveCount(0)
    await expect(client.getByRole('button', { name: '选择商品' })).toBeVisible()
  })
})
