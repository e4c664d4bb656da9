// A day each of the people who work with the client, from the sign-in on and by tapping, with some bad luck.
import { atRest } from './atRest'
import { expect, test } from './fixtures'
import type { User } from './sandbox'
import {
  answer,
  type Client,
  chooseMonth,
  drawOn,
  endLogin,
  lay,
  numberOn,
  picker,
  readChips,
  rememberSled,
  signIn,
  takeAway,
  withTray,
} from './steps'

// A day takes longer than a screen, most of all on a busy machine.
test.describe.configure({ timeout: 120_000 })

/** People find their way by the words that they read. */
const wordsOn = (client: Client) => {
  // A string matches anywhere in a row and regardless of case, so a text has to be distinct enough
  // on its list. An amount works as a key only while no other row contains the same digits.
  const rows = (text: string | RegExp) => client.locator('.list-item').filter({ hasText: text })
  return {
    rows,
    // Takes the first match, so two equal rows go unnoticed. Use rows() with a count where a
    // duplicate would matter, as after the repeated complaint.
    row: (text: string | RegExp) => rows(text).first(),
    // The whole text has to match, and only within main, so the same words in a navigation bar or
    // a longer label don't count. Two exact matches make a click fail.
    entry: (text: string) => client.locator('main').getByText(text, { exact: true }),
    // Without exact, a name is found inside longer ones: '支付' would also hit '支付账单', and '保存'
    // would also hit '保存入库'.
    tap: (name: string) => client.getByRole('button', { name, exact: true }).click(),
  }
}

test.describe('a hotel, in WeChat', () => {
  test.use({ shell: 'wechat' })

  test('its manager signs and pays a bill, has it invoiced, complains, and lets a colleague lead', async ({
    page,
    open,
    signInAs,
    sandbox,
    expectError,
  }) => {
    // 401 is the status for a missing login, and ERR_EMPTY_RESPONSE is what Chromium reports when
    // a connection closes without an answer, as with the lost complaint further down.
    expectError(/401|ERR_EMPTY_RESPONSE/)
    const { rows, row, entry, tap } = wordsOn(page)
    const home = () => page.getByRole('navigation').getByText('首页').click()
    const counter = page.getByRole('dialog', { name: '微信支付' })

    // The washing company has sent a link to the bill, and nobody is signed in yet.
    const hotel = await sandbox.elsewhere('hotelManager')
    const bills = await hotel('/order/orderInfo/ajax/loadOrderInfoList', { pageSize: -1 })
    // The bill is looked up by its state, so no id is fixed here. At least one bill with payState
    // 0 has to exist, or the next line throws on undefined.
    const bill = bills.entities.find(({ payState }: { payState: number }) => payState === 0)
    // This text follows the bill through the whole test: 1234.5 becomes "1234.50", which is then
    // sought at the payment counter, in the hotel's month bills and in the accountant's list.
    const amount = bill.orderAmount.toFixed(2)
    await page.goto(
      `/html/report/report/showReportCustomerDetail_customer.html?orderId=${bill.orderId}`,
    )
    await page.getByText('韩雪').click()
    await tap('确认签字')
    await drawOn(page, page.getByRole('dialog').locator('canvas'))
    await page.getByRole('dialog').getByRole('button', { name: '确定' }).click()
    await expect(page.getByAltText('韩雪').first()).toBeVisible()

    // The phone is put away before the payment's answer comes.
    await tap('支付账单')
    await expect(counter).toContainText(`¥${amount}`)
    await counter.getByText('付款后断线').click()
    // Loading the page anew drops the state of its script, so '已支付' has to come from what was
    // recorded and not from what the page remembered of the payment.
    await page.reload()
    await expect(page.locator('#payState')).toContainText('已支付')
    await home()
    await entry('月账单').click()
    await expect(page.getByRole('button', { name: '支付', exact: true })).toHaveCount(0)
    await row(amount).getByText('申请开票').click()
    await page.getByLabel('手机号码').fill('13800002011')
    await tap('保存')
    await answer(page, '保存成功')
    await expect(row(amount)).toContainText('申请中')

    await home()
    await entry('服务投诉').click()
    await tap('添加')
    await page.getByLabel('投诉类型').selectOption('数量差异')
    await page.getByLabel('投诉详情').fill('少了三条浴巾。')
    // The fault has to stand before the tap and be mended before the second one. The first save
    // thus arrives but its answer doesn't, and the user is asked to try again.
    await sandbox.breakdown({ kind: 'lost', path: 'saveComComplaintInfo' })
    await tap('保存')
    await answer(page, '请再试一次')
    await sandbox.mend()
    await tap('保存')
    // The second tap repeats a save that had already gone through. It is recognised as the same
    // submission, so it ends in this message and not in a second complaint.
    await answer(page, '此次提交已经保存成功')
    await answer(page, '保存成功')
    // Counts all matching rows, since row() would pass with two of them.
    await expect(rows('数量差异')).toHaveCount(1)
    await page.goBack()

    await entry('员工管理').click()
    await tap('同意加入')

    await signInAs('accountant')
    await open('member/ucenter')
    await entry('账单订单').click()
    // The same bill from another user's side: the full amount is booked and 0.00 is left, although
    // the hotel's phone never got the payment's answer.
    await expect(row(amount)).toContainText(`入账金额：${amount}`)
    await expect(row(amount)).toContainText('未付金额 0.00')
  })
})

test.describe('a laundry, on the handheld', () => {
  test.use(withTray)

  test('its driver collects, its packer packs, and the driver delivers with some pieces missing', async ({
    page,
    client,
    open,
    signInAs,
    sandbox,
    expectError,
  }) => {
    expectError(/401|ERR_EMPTY_RESPONSE/)
    const hotel = '杭州西溪云舍酒店'
    const { entry, row } = wordsOn(client)
    const save = client.locator('#btnSave')
    const read = client.locator('#btnGetTagList')
    // A list loads again then, and its rows move.
    const back = async () => {
      // The back key is looked up in page, which surrounds the app, while the app's own elements
      // are looked up in client.
      await page.locator('.key-back').click()
      await atRest(page)
    }
    // A locator is evaluated again at each use, so this one gives the number at the start and also
    // the later ones.
    const ownOrders = client.getByRole('button', { name: /我的工单/ }).locator('.badge')
    // Expects the list of printers to be showing already, as it is after '手工填写' and after the
    // packer's save.
    const choosePrinter = async () => {
      await client.getByText('MPT-II').click()
      await client.locator('#btnSavePrinter').click()
    }

    await rememberSled(page)
    await page.goto('/sandbox/handheld')
    await answer(client, '请重新登录')
    await signIn(client, 'driver')
    // Read before anything is collected. The later checks are relative to it, so the driver may
    // start with any number of orders.
    const before = await numberOn(ownOrders)

    // Wet fingers tap twice.
    await entry('回收洗涤').dblclick()
    await page.getByText('三家酒店的 300 件布草').click()
    await read.dblclick()
    // Reading 300 pieces takes far longer than an ordinary check waits, hence the timeout of its
    // own. The three customers named here later make three orders.
    await expect(client.locator('#chosenQty')).toHaveText('300 件 3 个客户', { timeout: 60_000 })
    await save.dblclick()
    await answer(client, '确定要提交')
    await client.getByText('今天已经有收货单').waitFor()
    // Set only once the question about today's receipt stands, so that the fault hits the save
    // that follows '仍然提交' and nothing before it.
    await sandbox.breakdown({ kind: 'lost', path: 'saveChipWorkOrderInfo' })
    await answer(client, '今天已经有收货单', '仍然提交')
    await answer(client, '请再试一次')
    await sandbox.mend()
    // The driver's next try meets an ended login instead of a lost answer. The form has to survive
    // both, because save is tapped again without reading the pieces anew.
    await endLogin(page)
    await save.click()
    await answer(client, '确定要提交')
    await answer(client, '登录超时')
    await signIn(client, 'driver')
    await save.click()
    await answer(client, '确定要提交')
    // The very first save had arrived, so the last try finds it done. Without that recognition the
    // 300 pieces would be booked twice.
    await answer(client, '已经保存成功')
    // The printer is still in the car.
    await client.getByRole('dialog').getByRole('button', { name: '关闭' }).click()
    await answer(client, '是否继续填单', '不填了')
    // The menu behind has met the ended login, too.
    await expect(client.getByText('赵强')).toBeVisible()
    // Three customers make three orders, however often save was tapped: with 5 before, the badge
    // shows 8, not 11.
    await expect(ownOrders).toHaveText(String(before + 3))

    // The reader's battery is empty.
    await entry('回收洗涤').click()
    await client.getByText('手工填写').click()
    await choosePrinter()
    await client.getByRole('button', { name: '收洗部' }).click()
    await picker(client).getByText('杭州钱江望潮国际大酒店').click()
    await client.getByText('请选择客户部门').click()
    await client.getByRole('button', { name: '餐饮部' }).click()
    await client.locator('[name=getCount]').first().fill('24')
    await client.getByRole('button', { name: '提交工单' }).click()
    // The missing photo is only a warning. It is answered first, and the question whether to
    // submit comes after it.
    await answer(client, '还没有上传底单照片')
    await answer(client, '确定要提交')
    await answer(client, '保存成功', '不填了')
    // The form stays until its receipt is printed.
    await read.waitFor()
    await back()
    // The three orders from the reader plus the one written by hand: with 5 before, now 9.
    await expect(ownOrders).toHaveText(String(before + 4))

    await signInAs('packer')
    await open('member/ucenter')
    await entry('添加配货单').click()
    await picker(client).getByText(hotel).click()
    await lay(page, `${hotel} · 主仓库`, 20)
    await readChips(page, client, 20)
    // Done reading, it still asks what was read.
    await atRest(page)
    // Taken from the total in the table's foot, and only when the page is at rest, as a number
    // read too early would be wrong in each later check: on the receipt, in the driver's list and
    // at delivery.
    const packed = await numberOn(client.locator('.pack-table tfoot td').last())
    await save.dblclick()
    await answer(client, '确定提交')
    await choosePrinter()
    await answer(client, '是否继续填单', '不填了')
    await expect(page.locator('.paper')).toContainText(`合计：${packed}`)

    await signInAs('driver')
    await open('member/ucenter')
    await entry('领单配送').click()
    await client.getByText('选择配货单').click()
    // The packing orders are listed in an iframe, which locators on client don't reach into, so
    // the frame has to be entered explicitly.
    await client.frameLocator('iframe').getByText(hotel).click()
    await save.dblclick()
    await answer(client, '工单提交成功')
    await expect(row(hotel)).toContainText(`${packed} 件`)
    await back()
    await entry('送达确认').click()
    await lay(page, `${hotel} · 配送途中`, 30)
    await readChips(page, client, 30)
    // Only 30 pieces are laid out and read, set against all that were packed. The difference is
    // what the confirmation then reports as missing.
    await expect(client.locator('#readQty')).toContainText(`30 / ${packed}`)
    await client.locator('#btnSaveConfirm').dblclick()
    // The pattern asks for a number but leaves its value open, since it depends on how much was
    // packed.
    await answer(client, /丢失标签数：\d+/)
    await back()
    await entry('我的工单').click()
    await expect(row(hotel)).toContainText('已送达')
  })
})

test.describe('a washing company at the month’s end, on the handheld', () => {
  test.use({ shell: 'handheld' })

  test('its manager approves, bills the right month, corrects an amount, books what came in, pays salaries and answers', async ({
    page,
    client,
    open,
    signInAs,
    sandbox,
    expectError,
  }) => {
    expectError(/401|ERR_EMPTY_RESPONSE/)
    const today = new Date()
    // Date carries a month below zero into the year before: in January, count 1 gives month -1,
    // which is December. With no day passed it is the first, so a run on the 31st can't slip into
    // a neighbouring month.
    const monthBefore = (count: number) => new Date(today.getFullYear(), today.getMonth() - count)
    const { entry, row, tap } = wordsOn(client)
    const back = async () => {
      await client.locator('.title-back').click()
      // Another tap within this time is taken for the second one of a double tap.
      await page.waitForTimeout(400)
      // What was approved still stands in the list behind until that has loaded again.
      await atRest(page)
    }
    // Stands for whichever dialog is open at the moment of use, so it serves the amount, the
    // booking and the reply alike, also after a dialog was closed and opened again.
    const form = client.getByRole('dialog')
    /** The login ends while a form is filled in; after a new one it is opened again. */
    const signInAgain = async (save: string, reopen: () => Promise<void>) => {
      await endLogin(page)
      // This tap is what meets the ended login. Nothing is saved by it, so callers check that
      // their input is still there and then press save themselves.
      await form.getByRole('button', { name: save }).click()
      await answer(client, '重新登录')
      await signIn(client, 'manager')
      // The caller says how its form is opened, since the way there differs: a button in a certain
      // row, or one on the page.
      await reopen()
    }

    await signInAs('manager')
    await open('member/ucenter')
    await entry('审批工单').click()
    // Read before the first approval, as the check after the batch counts down from it.
    const waiting = await numberOn(client.locator('#uncheckWorkOrderCount'))
    await row('待审批').click()
    await tap('同意')
    await answer(client, '', '同意')
    await expect(client.getByText('审批成功')).toBeVisible()
    await back()
    // The boxes are picked by place, which is why back() has to wait for the reloaded list: the
    // order that was just approved could otherwise still be the first.
    for (const place of [0, 1]) await client.getByRole('checkbox').nth(place).check()
    await tap('批量审批')
    await tap('同意')
    await answer(client, '', '同意')
    await expect(client.getByText('审批成功')).toBeVisible()
    await back()
    // One order was approved by itself and two in the batch: with 12 waiting at first, 9 are left.
    await expect(client.getByRole('button', { name: '审批工单' })).toContainText(
      String(waiting - 3),
    )

    // The month before last is chosen by mistake, and then no answer comes.
    await entry('统计报表').click()
    await client.getByText('历史报表').click()
    const made = client.locator('#historyBox .list-item')
    // count() doesn't wait. Without a visible first row it could read 0 from a list that is still
    // loading, and the comparison below would fail.
    await expect(made.first()).toBeVisible()
    const before = await made.count()
    await client.getByText('生成报表').click()
    // Each round sets both the start and the end, so the second one replaces the wrong month
    // completely.
    for (const count of [2, 1])
      await chooseMonth(client, ['#makeStart', '#makeEnd'], monthBefore(count))
    await tap('导出')
    await expect(client.getByText('已有账单')).toBeVisible()
    // The fault is set while the question about existing bills is open, so it meets the call that
    // the answer to it sends.
    await sandbox.breakdown({ kind: 'lost', path: 'makeAllCustomerReport' })
    await answer(client, '已有账单')
    await answer(client, '请稍后在历史报表中查看')
    await sandbox.mend()
    await client.getByText('历史报表').click()
    // Exactly one report more: it was made although its answer got lost, and it wasn't made twice.
    await expect(made).toHaveCount(before + 1)
    await made.first().click()

    // A function, because the same dialog is opened twice: once by hand here and once by
    // signInAgain after the new login.
    const correct = () => row('钱江望潮').getByRole('button', { name: '修改金额' }).click()
    await correct()
    await form.getByLabel('应付金额').fill('5000')
    await form.getByLabel('账单备注').fill('浴袍破损，已协商')
    await signInAgain('保存', correct)
    // What was typed has to outlast the ended login and the reopening of the dialog. Only then
    // does the next tap save what the manager meant.
    await expect(form.getByLabel('应付金额')).toHaveValue('5000')
    await expect(form.getByLabel('账单备注')).toHaveValue('浴袍破损，已协商')
    await form.getByRole('button', { name: '保存' }).click()
    await answer(client, '修改成功')
    await tap('一键发送')
    await answer(client, '发送全部')
    await expect(row('钱江望潮')).toContainText('已发送')
    await back()
    await back()

    await entry('账单订单').click()
    // The amount corrected above now serves as the key: 5000 typed is shown as 5000.00.
    const book = () => row('5000.00').getByRole('button', { name: '手工入账' }).click()
    await book()
    await form.getByLabel('入账金额').fill('2000')
    await signInAgain('保存', book)
    await expect(form.getByLabel('入账金额')).toHaveValue('2000')
    await form.getByRole('button', { name: '保存' }).click()
    await answer(client, '入账成功')
    // 5000.00 due less the 2000 just booked leaves 3000.00. The \s* allows for a gap or a line
    // break between label and amount.
    await expect(row('5000.00')).toContainText(/未付金额\s*3000.00/)
    await back()
    await entry('月对账单').click()
    // The s flag lets the dot cross line breaks between cells. The amount due has to come before
    // the one booked.
    await expect(client.getByRole('row').filter({ hasText: '钱江望潮' })).toContainText(
      /5000.00.*2000.00/s,
    )
    await back()

    await entry('工资报表').click()
    await chooseMonth(client, ['#startDate', '#endDate'], monthBefore(1))
    await client.locator('#btnMake').click()
    await answer(client, '报表已生成')
    const driver = client.getByRole('row').filter({ hasText: '赵强' })
    await driver.getByRole('button', { name: '发送' }).click()
    await answer(client, '发送成功')
    // The button is gone once the salary is sent, so it can't be sent a second time from here.
    await expect(driver.getByRole('button', { name: '发送' })).toHaveCount(0)
    await back()
    await back()

    await entry('投诉处理').click()
    await row('待处理').click()
    await tap('回复')
    await form.getByLabel('处理状态').selectOption('处理中')
    await form.getByLabel('回复内容').fill('今天下午补送。')
    await signInAgain('确定', () => tap('回复'))
    // Compares the words of the chosen option, as toHaveValue would look at its value attribute
    // instead.
    await expect(form.getByLabel('处理状态').locator(':checked')).toHaveText('处理中')
    await form.getByRole('button', { name: '确定' }).click()
    await answer(client, '保存成功')
    await expect(client.locator('main')).toContainText('今天下午补送。')
  })
})

test.describe('a linen maker and the laundry that buys from it, on the handheld', () => {
  test.use(withTray)
  test.setTimeout(120_000)

  test('linen is ordered, signed for, paid, made, sent in two parts, and booked in once', async ({
    page,
    client,
    context,
    open,
    signInAs,
    sandbox,
    expectError,
  }) => {
    expectError(/401|ERR_EMPTY_RESPONSE/)
    // These three take the first match, unlike entry and tap from wordsOn, which fail when a text
    // or a button occurs twice.
    const entry = (text: string) => client.locator('main').getByText(text, { exact: true }).first()
    const row = (text: string) => client.locator('.list-item').filter({ hasText: text }).first()
    const tap = (name: string) => client.getByRole('button', { name, exact: true }).first().click()
    const sheet = client.getByRole('dialog')
    // A list loads again then, and its rows move.
    const back = async () => {
      await page.locator('.key-back').click()
      await atRest(page)
    }
    const home = async (user: User) => {
      await signInAs(user)
      await open('member/ucenter')
    }
    const choose = async (field: string, name: string) => {
      await client.getByLabel(field).click()
      await picker(client).getByText(name).first().click()
    }
    await rememberSled(page)

    // The login ends while the order is filled in.
    await home('owner')
    await entry('采购订单').click()
    await tap('添加订单')
    await tap('添加品类')
    await sheet.getByRole('checkbox').first().check()
    await sheet.getByRole('button', { name: '确定' }).click()
    // The 70 pieces identify the order for all who handle it: its rows are found by '采购数量：70', and
    // it goes out as 40 and 30.
    await client.getByLabel('数量').fill('70')
    await endLogin(page)
    await tap('保存')
    await answer(client, '确定提交该订单吗')
    await answer(client, '登录超时')
    await signIn(client, 'owner')
    // The form still holds its number after the new login, so the owner only has to save again.
    await expect(client.getByLabel('数量')).toHaveValue('70')
    await tap('保存')
    await answer(client, '确定提交该订单吗')
    await answer(client, '请继续签署合同')
    await tap('选择签署人')
    await sheet.locator('.list-item', { hasText: '净澜' }).click()
    await tap('开始签署')
    await answer(client, '合同已发起签署')
    await tap('签署')
    await expect(client.getByText(/乙方.*已签/)).toBeVisible()
    const maker = await context.newPage()
    // The maker signs through the link in the message. The pattern takes everything from http up
    // to the next blank, and a first message without a link makes the test fail here.
    await maker.goto(/http\S+/.exec((await sandbox.messages())[0]!.text)![0])
    await maker.getByRole('button', { name: '签署', exact: true }).click()
    // Closing a page cuts off requests that are under way, so both signatures have to be shown
    // before that.
    await maker.getByText(/甲方.*已签.*乙方.*已签/s).waitFor()
    await maker.close()
    await back()
    await expect(row('采购数量：70')).toContainText('已签署合同')
    await row('采购数量：70').click()
    await tap('支付')
    await sheet.getByRole('button', { name: '支付' }).click()
    await tap('微信支付')
    await page.getByText('付款后断线').click()
    // The app reports a failure because the payment's answer never came, yet the money was paid.
    // The order has to show that, or its owner would pay again.
    await answer(client, '支付失败')
    await expect(client.getByText('已支付').first()).toBeVisible()

    await home('makerOwner')
    await entry('客户采购单').click()
    await row('采购数量：70').click()
    await tap('确认订单')
    await answer(client, '确认采购单成功')

    await home('makerStorekeeper')
    await entry('仓库管理').click()
    await entry('库存管理').click()
    // Books new pieces in and sends the same ones out. It starts on the menu with '入库管理' and
    // '出库管理' and ends on the list of outgoing orders, hence the back() between the two calls.
    const send = async (count: number) => {
      await entry('入库管理').click()
      await tap('采购入库')
      await choose('品类名称', '1.8米床单')
      await client.getByLabel('入库价格').fill('38.5')
      await lay(page, '没有登记的芯片', count)
      await readChips(page, client, count)
      await tap('保存')
      await client.getByText('保存成功').waitFor()
      await back()
      await back()
      await entry('出库管理').click()
      await row('采购数量：70').getByRole('button', { name: '出库' }).click()
      await expect(client.locator('#storageName')).toHaveValue('成品库')
      // Nothing is laid out this time: the pieces booked in above are still on the tray, and the
      // trigger reads them again.
      await page.getByRole('button', { name: '扣扳机' }).first().click()
      await readChips(page, client, count)
      await tap('保存')
      await answer(client, '出库成功')
      // Clears the tray, so the next delivery doesn't read the pieces of this one.
      await takeAway(page)
    }
    await send(40)
    // 70 ordered less 40 sent leaves 30, so the order stays open for the second part.
    await expect(row('采购数量：70')).toContainText('待出库数：30')
    await back()
    await send(30)
    await expect(row('采购数量：70')).toContainText('已出库数：70')

    await home('storekeeper')
    await entry('仓库管理').click()
    await entry('收货管理').click()
    // Stops before the outcome, since the two deliveries end differently: the one of 30 is booked,
    // the one of 40 is refused.
    const bookIn = async () => {
      await choose('选择仓库', '主仓库')
      await tap('保存入库')
      await answer(client, '请确保完整收货')
    }
    await row('配送数量：30').click()
    await tap('一键入库')
    await bookIn()
    await answer(client, '共30件')
    await back()
    await row('配送数量：40').click()
    await tap('一键入库')
    // The colleague books the same delivery while its form is already open here. Done earlier, the
    // storekeeper would see it as booked from the start and the refusal wouldn't be tested.
    const owner = await sandbox.elsewhere('owner')
    const { entities } = await owner(
      '/company/contractOrderInfo/ajax/loadContractOrderInfoListForCustomer',
    )
    // The delivery is found by its 40 pieces, as the first send made it.
    const { id } = entities.find(({ totalQty }: { totalQty: number }) => totalQty === 40)
    const booking = { contractOrderId: id, storageId: 81 }
    await owner('/storage/productInOrder/ajax/saveAllFromContractOrder', booking)
    await bookIn()
    await answer(client, '已经入库或取消')
    // The note says who was faster.
    await expect(client.getByText('陈国平入库40件')).toBeVisible()
  })
})
