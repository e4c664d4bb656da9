// Nobody decides about what they haven't seen: what a decision rests on is looked at again with it.
import type { Locator, Page } from '@playwright/test'
import type { ContractInfo } from '#business/contracts'
import { expect, test } from './fixtures'
import { mobileOf, type Sandbox } from './sandbox'
import {
  answer,
  approve,
  ask,
  lay,
  numberOn,
  picker,
  readChips,
  rememberSled,
  withTray,
  workOrders,
} from './steps'

const approvals = 'washing/workOrderInfo/'

/** A driver corrects a written order that waits for the manager. */
async function correct(page: Page, sandbox: Sandbox, getCount: number) {
  const written = (await workOrders(page, { checkState: 0 })).find(
    ({ sourceType, submitId }) => sourceType === 0 && submitId,
  )!
  const { orderId, submitId, cusComId, cusComName, submitDeptId: orderDeptId } = written
  const driver = await sandbox.elsewhere('driver')
  const change = { orderId, cusComId, orderDeptId, productName: '1.8米床单', getCount }
  await driver('/washing/workOrderInfo/ajax/updateWorkOrderInfo', change)
  return { orderId, submitId, cusComName }
}

test.describe('an order that a manager looks at', () => {
  let submitId = 0

  test.beforeEach(async ({ page, signInAs, open, sandbox }) => {
    await signInAs('manager')
    await open(`${approvals}listCheckWorkOrderInfo`)
    submitId = (await correct(page, sandbox, 292)).submitId
    await open(`${approvals}checkWorkOrderInfo`, { submitId })
  })

  test('is approved only once a count that was corrected meanwhile is named', async ({
    page,
    sandbox,
  }) => {
    await correct(page, sandbox, 999)
    await approve(page)
    await answer(page, '1.8米床单 292 → 999')
    await expect(page.locator('main')).toContainText('999')
    await expect(page.locator('#btnCheckOrder')).toBeVisible()
    await approve(page)
    await answer(page, '产品数：1', '继续审批')
    await answer(page, '确定同意', '同意')
    await expect(page.getByText('审批成功')).toBeVisible()
  })

  test('stays refused when a colleague has refused it after a try without an answer', async ({
    page,
    open,
    sandbox,
    expectError,
  }) => {
    expectError(/ERR_/)
    const colleague = await sandbox.elsewhere('owner')
    const refuse = (refused: number) =>
      colleague('/washing/workOrderInfo/ajax/saveCheckWorkResult', {
        ...{ submitId: refused, checkState: 0, confirmFlag: 1 },
      })
    const tryInVain = async (call: string, sheet?: Locator) => {
      await sandbox.breakdown({ kind: 'offline', path: call })
      await approve(page, sheet)
      await answer(page, '网络错误')
      await sandbox.mend()
    }
    await tryInVain('saveCheckWorkResult')
    await refuse(submitId)
    await approve(page)
    await answer(page, /陈国平.*不同意/)
    await expect(page.locator('#btnCheckOrder')).toBeHidden()

    await open(`${approvals}listCheckWorkOrderInfo`)
    const boxes = page.locator('#ulUnCheckListBox [name=WorkOrderInfo]')
    const second = Number(await boxes.nth(1).getAttribute('value'))
    for (const index of [0, 1]) await boxes.nth(index).check()
    await page.locator('#showdlgApplyChange').click()
    const sheet = page.locator('#dlgApplyChange')
    await tryInVain('saveCheckWorkResults', sheet)
    await refuse(second)
    await approve(page, sheet)
    await answer(page, /陈国平.*不同意/)
    const refused = (await workOrders(page, { showAll: 1 })).filter((order) =>
      [submitId, second].includes(order.submitId),
    )
    expect(refused.map(({ checkState }) => checkState)).toEqual([2, 2])
  })

  test('is never approved unseen: neither after a lost try, nor after a question', async ({
    page,
    sandbox,
    expectError,
  }) => {
    expectError(/ERR_/)
    await sandbox.breakdown({ kind: 'offline', path: 'saveCheckWorkResult' })
    await approve(page)
    await answer(page, '网络错误')
    await sandbox.mend()
    await correct(page, sandbox, 999)
    await approve(page)
    await answer(page, '292 → 999')
    await approve(page)
    await correct(page, sandbox, 111)
    await answer(page, '没有设置洗涤价格', '继续审批')
    await answer(page, '确定同意', '同意')
    await answer(page, '999 → 111')
    await expect(page.getByRole('button', { name: '同意', exact: true })).toBeEnabled()
    expect((await workOrders(page, { checkState: 0 })).map((order) => order.submitId)).toContain(
      submitId,
    )
  })
})

test('orders that many new ones have pushed down still wait, and the new ones count', async ({
  page,
  signInAs,
  open,
  sandbox,
  expectError,
}) => {
  expectError(/ERR_/)
  await signInAs('manager')
  await open(`${approvals}listCheckWorkOrderInfo`)
  const rows = page.locator('#ulUnCheckListBox > li')
  const badge = page.locator('#uncheckWorkOrderCount')
  const [before, first] = [await numberOn(badge), await rows.first().locator('h2').innerText()]
  const driver = await sandbox.elsewhere('driver')
  const written = { cusComId: 108, orderDeptId: 603, productName: '1.8米床单', getCount: 10 }
  const added = 25
  for (let i = 0; i < added; i++) {
    await driver('/washing/workOrderInfo/ajax/saveWorkOrderInfo', written)
  }
  await rows.first().getByRole('checkbox').check()
  await page.locator('#showdlgApplyChange').click()
  const sheet = page.locator('#dlgApplyChange')
  await sheet.getByRole('button', { name: '不同意' }).click()
  await expect(page.getByRole('alertdialog')).toContainText('1 张')
  await sandbox.breakdown({ kind: 'offline', path: 'saveCheckWorkResults' })
  await answer(page, '', '不同意')
  await answer(page, '网络错误')
  await expect(badge).toHaveText(String(before + added))
  await expect(rows.first().locator('h2')).toHaveText(first)
})

test('a batch is approved with the counts that its sheet tells, and without what a colleague was faster with', async ({
  page,
  signInAs,
  open,
  sandbox,
}) => {
  await signInAs('manager')
  await open(`${approvals}listCheckWorkOrderInfo`)
  await page.locator('#bntCheckedAll').click()
  await page.locator('#showdlgApplyChange').click()
  const sheet = page.locator('#dlgApplyChange')
  await correct(page, sandbox, 1240)
  const office = await sandbox.elsewhere('owner')
  const link = await page.locator('#ulUnCheckListBox .list-item').first().getAttribute('url')
  const decided = { submitId: /submitId=(\d+)/.exec(link!)![1]!, checkState: 0 }
  await office('/washing/workOrderInfo/ajax/saveCheckWorkResult', decided)
  await approve(page, sheet)
  await expect(page.getByRole('alertdialog')).toContainText('不同意')
  await answer(page, '1240')
  await expect(sheet).toContainText('9')
  await approve(page, sheet)
  await answer(page, '', '继续审批')
  await answer(page, '确定同意这 9 张工单吗？', '同意')
  await expect(page.getByText('审批成功')).toBeVisible()
})

test('a delivery that a colleague has confirmed meanwhile isn’t confirmed once more', async ({
  page,
  signInAs,
  open,
  sandbox,
}) => {
  await signInAs('driver')
  await open('washing/workOrderInfo/listWorkOrderInfo')
  const { orderId } = (await workOrders(page, { orderType: 1 })).find(
    ({ orderState }) => orderState === 0,
  )!
  await open('washing/workOrderInfo/showWorkOrderInfo', { orderId })
  await page.locator('#btnSendConfirm').click()
  await page.locator('#note').fill('交前台')
  const colleague = await sandbox.elsewhere('manager')
  await colleague('/storage/productChipWashingLog/ajax/checkLostChips', { workOrderId: orderId })
  await page.locator('#btnSaveConfirm').click()
  await answer(page, '已送达')
  await expect(page.locator('#dlgSendConfirm')).toBeHidden()
  await expect(page.locator('#btnSendConfirm')).toBeHidden()
})

test('pieces that a colleague has counted as missing don’t arrive by a repeated tap', async ({
  page,
  signInAs,
  open,
  sandbox,
  expectError,
}) => {
  expectError(/ERR_/)
  await signInAs('driver')
  await open('washing/workOrderInfo/listWorkOrderInfo')
  const { orderId, totalQty } = (await workOrders(page, { orderType: 1 })).find(
    ({ cusComName, orderState }) => cusComName === '湖州竹外山房度假酒店' && orderState === 0,
  )!
  await open('washing/workOrderInfo/showWorkOrderInfo', { orderId })
  await page.locator('#btnSendConfirm').click()
  await page.locator('#note').fill('交前台')
  const save = page.locator('#btnSaveConfirm')
  await sandbox.breakdown({ kind: 'offline', path: 'checkLostChips' })
  await save.click()
  await answer(page, '网络错误')
  await sandbox.mend()
  const { data } = await ask(page, 'workOrderInfo/compareOrderChips', { orderId, arriveTime: '' })
  const colleague = await sandbox.elsewhere('manager')
  await colleague('/storage/productChipWashingLog/ajax/checkLostChips', {
    ...{ workOrderId: orderId, chipIds: data.orderChips.slice(10).join() },
  })
  await save.click()
  await answer(page, `待送达 ${totalQty} → 10`)
  await save.click()
  await answer(page, '这里有 10 件曾经没有送达', '取消')
})

test.describe('a delivery that was read in part', () => {
  test.use(withTray)

  test('is known to be a colleague’s by the number of pieces that are left', async ({
    page,
    client,
    signInAs,
    open,
    sandbox,
    expectError,
  }) => {
    expectError(/ERR_/)
    await signInAs('driver')
    await rememberSled(page)
    await open('washing/workOrderInfo/confirmSendWorkOrder')
    await lay(page, '湖州竹外山房度假酒店 · 配送途中', 10)
    await readChips(page, client, 10)
    await expect(client.locator('#readQty')).toContainText('10 / 111')
    const save = client.locator('#btnSaveConfirm')
    await sandbox.breakdown({ kind: 'offline', path: 'checkLostChips' })
    await save.click()
    await answer(client, '至少 101 件会记为丢失', '确认送达')
    await answer(client, '请再试一次')
    await sandbox.mend()
    const { orderId } = (await workOrders(page, { orderType: 1 })).find(
      ({ cusComName, orderState }) => cusComName === '湖州竹外山房度假酒店' && orderState === 0,
    )!
    const colleague = await sandbox.elsewhere('manager')
    await colleague('/storage/productChipWashingLog/ajax/checkLostChips', { workOrderId: orderId })
    await save.click()
    await answer(client, '待送达 111 → 0')
  })
})

test('permission to change an order is given for the reason of now', async ({
  page,
  signInAs,
  open,
  sandbox,
}) => {
  await signInAs('driver')
  await open('washing/workOrderInfo/listWorkOrderInfo')
  const { orderId } = (await workOrders(page, { orderType: 0, sourceType: 0 })).find(
    ({ checkState }) => checkState === 1,
  )!
  const colleague = await sandbox.elsewhere('driver')
  const call = '/washing/workOrderInfo/ajax/'
  await colleague(`${call}saveApply`, { orderId, applyReason: '10 改 11' })
  await open('washing/workOrderInfo/showWorkOrderInfo', { orderId })
  await page.locator('#btnCheckApply').click()
  await colleague(`${call}saveEditCheck`, { orderId, checkState: 3 })
  await colleague(`${call}saveApply`, { orderId, applyReason: '10 改 1000' })
  const agree = page.getByRole('button', { name: '同意修改', exact: true })
  await agree.click()
  await answer(page, '10 改 11 → 10 改 1000')
  await expect(page.locator('#pApplyReason')).toHaveText('10 改 1000')
  await agree.click()
  await answer(page, '审批成功')
})

test.describe('a hotel', () => {
  test.use({ shell: 'wechat' })

  test('pays a batch with the sum of now, which its dialog tells first', async ({
    page,
    signInAs,
    open,
    sandbox,
  }) => {
    const driver = await sandbox.elsewhere('driver')
    const call = '/washing/workOrderInfo/ajax/'
    const written = { cusComId: 108, orderDeptId: 603, productName: '1.8米床单' }
    const { orderId } = await driver(`${call}saveWorkOrderInfo`, { ...written, getCount: 100 })
    await signInAs('hotelOwner')
    await open('washing/customerOrderInfo/listCustomerOrderInfo')
    await page.locator(`[name=orderId][value="${orderId}"]`).check()
    await page.locator('#btnPayBatch').click()
    const sum = page.locator('#payOrderAmount')
    const before = await sum.innerText()
    await driver(`${call}updateWorkOrderInfo`, { ...written, orderId, getCount: 80 })
    await page.locator('#btnSavePay').click()
    await answer(page, '本单洗涤费')
    await expect(sum).not.toHaveText(before)
    await page.locator('#btnSavePay').click()
    await expect(page.getByRole('dialog', { name: '微信支付' })).toContainText(
      `¥${await sum.innerText()}`,
    )
  })
})

test('papers that the company has changed meanwhile are named before they are approved', async ({
  page,
  signInAs,
  open,
  sandbox,
}) => {
  const calls = '/payment/payMerchantApplyment/'
  const owner = await sandbox.elsewhere('owner')
  const papers = {
    comFullName: '杭州净澜',
    bankCardNo: '6222',
    businessLicensePic: '/static/images/logo.png',
  }
  await owner(`${calls}savePayMerchantApplyment`, papers)
  await signInAs('administrator')
  await open('payment/listApplyment')
  await page.locator('.list-item', { hasText: '杭州净澜' }).click()
  const result = page.getByRole('button', { name: '修改审核状态' })
  await expect(result).toBeVisible()
  await owner(`${calls}savePayMerchantApplyment`, { ...papers, bankCardNo: '9555' })
  await result.click()
  await answer(page, '银行账号 6222 → 9555')
  await result.click()
  await page.getByLabel('审核通过').check()
  await owner(`${calls}savePayMerchantApplyment`, { ...papers, businessLicensePic: '' })
  const save = page.locator('#btnSave')
  await save.click()
  await answer(page, '营业执照：无')
  await expect(page.getByLabel('审核通过')).toBeChecked()
  await save.click()
  await expect(page.getByText('审核通过')).toBeVisible()
  await expect(result).toBeVisible()
})

test.describe('a maker', () => {
  test.use(withTray)
  test.setTimeout(120_000)

  test('hears what a colleague has sent of the same order before more goes out', async ({
    page,
    client,
    signInAs,
    open,
    sandbox,
    expectError,
  }) => {
    expectError(/ERR_|Failed to load resource/)
    const orderId = 2902
    await rememberSled(page)
    await signInAs('makerStorekeeper')
    await open('storage/productOutOrder/addProductOutOrderForPurchase', { orderId })
    await client.locator('#storageName').click()
    await picker(client).getByText('成品库').click()
    await lay(page, '南通恒织纺织品有限公司 · 成品库', 1)
    await readChips(page, client, 1)
    const towels = client.locator('.entry-lines li').filter({ hasText: '浴巾' })
    await towels.getByLabel('实送数').fill('25')

    const colleague = await sandbox.elsewhere('makerOwner')
    const { cusComId } = await colleague('/fac/facOrderInfo/loadFacOrderInfo', { id: orderId })
    const line = 'contractOrderDetailList[0].'
    await colleague('/company/contractOrderInfo/ajax/saveContractOrderInfoForFac', {
      ...{ refFacOrderId: orderId, cusComId, storageId: 86 },
      ...{ [`${line}productId`]: 34, [`${line}realQty`]: 8 },
    })
    await client.locator('#btnSave').click()
    // What was read besides isn't ordered at all.
    await answer(client, '超出待送数：1.8米床单 1。')
    await answer(client, '浴巾 待送数 30 → 22')
    await expect(towels).toContainText('待送数22')
    await expect(towels.getByLabel('实送数')).toHaveValue('25')
    await client.locator('#btnSave').click()
    await answer(client, '超出待送数：浴巾 3，1.8米床单 1。', '取消')

    // What one's own try has sent is no news.
    await towels.getByLabel('实送数').fill('5')
    await sandbox.breakdown({ kind: 'lost', path: 'saveContractOrderInfoForFac' })
    await client.locator('#btnSave').click()
    await answer(client, '超出待送数')
    await answer(client, '可能已经保存', '留在此页')
    await sandbox.mend()
    await client.locator('#btnSave').click()
    await answer(client, '超出待送数')
    await answer(client, '出库成功')
  })
})

test('what a colleague was faster with closes, and the list behind has it no more', async ({
  page,
  signInAs,
  open,
  sandbox,
}) => {
  const owner = await sandbox.elsewhere('owner')
  await signInAs('accountant')
  await open('order/orderInfo/listOrderInfo', { orderType: 4 })
  const bill = page.locator('.list > li').filter({ hasText: '取消订单' }).first()
  const link = await bill.locator('.list-item').getAttribute('url')
  await bill.getByRole('button', { name: '手工入账' }).click()
  const orderId = /orderId=(\d+)/.exec(link!)![1]!
  await owner('/order/orderInfo/ajax/updateState', { orderId, state: 2 })
  await page.getByRole('button', { name: '保存' }).click()
  await answer(page, '现在不能入账')
  await expect(page.getByRole('dialog')).toHaveCount(0)
  await expect(page.locator('.list > li').filter({ hasText: '已取消' })).toHaveCount(1)

  await signInAs('storekeeper')
  await open('storage/productOutOrder/listProductOutOrder', { storageId: 81 })
  await page.locator('.list .list-item').first().click()
  await expect(page.getByRole('button', { name: '领取送货单' })).toBeVisible()
  const id = new URL(page.url()).searchParams.get('orderId')!
  await owner('/company/contractOrderInfo/ajax/updateState', { id, confirmFlag: 1 })
  await page.getByRole('button', { name: '领取送货单' }).click()
  await answer(page, '确定要领取')
  await answer(page, '出库单不存在')
  await expect(page.locator('.list .list-item').first()).toBeVisible()
  await expect(page.locator(`.list-item[url$="orderId=${id}"]`)).toHaveCount(0)
})

for (const [why, fault] of [
  ['is refused', { kind: 'refuse' }],
  ['asks for what its user may not see', { kind: 'status', status: 403 }],
] as const) {
  test(`a look that ${why} stops nobody, and ends no login`, async ({
    page,
    signInAs,
    open,
    sandbox,
    expectError,
  }) => {
    expectError(/403/)
    await signInAs('manager')
    await open(`${approvals}listCheckWorkOrderInfo`)
    await page.locator('#ulUnCheckListBox .list-item').first().click()
    await page.getByRole('button', { name: '同意', exact: true }).click()
    await sandbox.fault({ ...fault, path: 'loadWorkOrderInfoForCheck' })
    const sent = page.waitForResponse(/saveCheckWorkResult/)
    await answer(page, '确定同意', '同意')
    expect(await (await sent).json()).toMatchObject({ state: 0 })
  })
}

test('what a colleague has just noted or chosen is named before something else takes its place', async ({
  page,
  signInAs,
  open,
  sandbox,
}) => {
  await signInAs('makerOwner')
  await open('fac/order/showOrderInfo', { id: 2901 })
  await page.getByRole('button', { name: '修改' }).click()
  await page.getByPlaceholder('请输入ERP订单号').fill('HZ-7')
  const maker = await sandbox.elsewhere('makerOwner')
  await maker('/fac/facOrderInfo/saveErpNo', { id: 2901, erpNo: 'HZ-6' })
  await page.getByRole('button', { name: '保存' }).click()
  await answer(page, 'ERP单号 无 → HZ-6')
  await page.getByRole('button', { name: '保存' }).click()
  await answer(page, '保存成功')

  await signInAs('administrator')
  const administrator = await sandbox.elsewhere('administrator')
  await open('sys/payShareUser/listShareStaff')
  const row = page.locator('.list > li').filter({ hasText: '谢燕' })
  await row.getByRole('button', { name: '修改上级' }).click()
  const link = await row.locator('.list-item').getAttribute('url')
  await administrator('/company/staffInfo/updateInviterUser', {
    ...{ staffId: /staffId=(\d+)/.exec(link!)![1]!, superStaffLoginName: mobileOf('manager') },
  })
  await page.getByLabel('新的上级手机号').fill(mobileOf('owner'))
  await page.getByRole('button', { name: '确定' }).click()
  await answer(page, '谢燕：上级用户 郑凯 → 林晓燕')
  await expect(page.getByRole('dialog')).toContainText(/当前上级\s*林晓燕/)

  await open('pm/pmQuestionInfo/showPmQuestionInfo', { id: 8303 })
  await page.getByRole('button', { name: '修改状态' }).click()
  await page.getByLabel('新状态').selectOption('处理中')
  const closed = { questionId: 8303, questionState: 6, comId: -1 }
  await administrator('/pm/pmQuestionLog/savePmQuestionLog', closed)
  await page.getByRole('button', { name: '确定' }).click()
  await answer(page, '待处理 → 已关闭')
})

test('a contract that both sides have signed meanwhile isn’t deleted', async ({
  page,
  signInAs,
  open,
  sandbox,
}) => {
  await signInAs('owner')
  await open('company/contractInfo/listFacContractInfo')
  const { id, title } = (
    await ask(page, '/company/contractInfo/ajax/loadFacContractInfoList', { pageSize: -1 })
  ).data.entities.find(({ contractState }: ContractInfo) => contractState === 2)
  for (const party of [0, 1]) {
    const headers = { 'sandbox-world': sandbox.world }
    await page.request.post(`/sandbox/signing/${id}?party=${party}`, { headers })
  }
  const row = page.locator('.list > li').filter({ hasText: title }).first()
  await row.getByRole('button', { name: '删除' }).dispatchEvent('click')
  await answer(page, '确定删除')
  await answer(page, '签署中 → 已完成')
  await expect(row).toContainText('已完成')
})
