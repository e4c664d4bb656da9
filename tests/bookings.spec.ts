// Rooms that hotels sell on a booking platform: bookings arrive there, and count in the hotel's washing bill.
import type { OtaHotelInfo, OtaHotelRoom } from '#business/bookings'
import { expect, test } from './fixtures'
import { answer, ask, picker, post, smsCode } from './steps'

// Three accounts take turns: the administrator fetches the bookings, the owner of a washing
// company claims the hotel, the administrator approves the claim and sets a price, and the hotel's
// owner reads the result. Each step needs what the one before has stored.
test('a booking arrives, is claimed, approved and priced, and the hotel sees it', async ({
  signInAs,
  open,
  page,
  sandbox,
}) => {
  const hotel = '听溪商务酒店'
  // A locator is looked up anew at each use, so this one serves the lists of bookings and of
  // claims alike, whichever page is open.
  const row = page.locator('.list-item').filter({ hasText: hotel })
  await signInAs('administrator')
  await open('sys/ota/syncOrderList')
  // Without a code from a text message the synchronisation is refused.
  await page.getByRole('button', { name: '开始同步' }).click()
  await answer(page, '验证码不正确')
  // The first one gets lost.
  for (const _ of ['lost', 'there']) {
    await page.getByRole('button', { name: '获取验证码' }).click()
    await answer(page, /获取验证码成功，请查看.*手机短信！/)
  }
  // The 2 matches the two requests in the loop above.
  await page.getByLabel('手机验证码').fill(await smsCode(sandbox, 2))
  await page.getByRole('button', { name: '开始同步' }).click()
  await answer(page, '同步成功！')
  await page.waitForURL(/sys\/ota\/listOtaBookOrderInfo/)
  await expect(row).toContainText('未结算')

  await signInAs('owner')
  await open('ota/otaBookOrderInfo/listOtaBookOrderInfo')
  // A list that is still loading has no rows either, so the absence below means something only
  // once another row is visible.
  await expect(page.locator('.list-item').first()).toBeVisible()
  await expect(row).toHaveCount(0)
  await open('ota/otaCustomerRef/addOtaCustomerRef')
  await page.getByLabel('洗涤客户名称').click()
  await picker(page).getByText('杭州西溪云舍酒店').click()
  await page.getByLabel('选择OTA酒店').click()
  // Confirming with no hotel chosen is refused and leaves the choice open, so that the hotel can
  // still be picked afterwards.
  await page.getByRole('button', { name: '确定' }).click()
  await answer(page, '请选择一个酒店！')
  await page.getByText(hotel).click()
  await page.getByRole('button', { name: '确定' }).click()
  await page.getByRole('button', { name: '保存' }).click()
  await answer(page, '保存成功！')
  await page.waitForURL(/ota\/otaCustomerRef\/listOtaCustomerRef/)
  await expect(row).toContainText('未审批')

  await signInAs('administrator')
  await open('sys/ota/listOtaCustomerRef', { comId: -1 })
  await expect(page.locator('.list-asked')).toBeEmpty()
  // The button lies hidden in the row until it is swiped. An ordinary click would wait for it to
  // become visible, whereas a dispatched event reaches it as it is.
  await page
    .locator('.swipe-row')
    .filter({ hasText: hotel })
    .getByRole('button', { name: '审批通过', includeHidden: true })
    .dispatchEvent('click')
  await answer(page, '将会体现在洗涤费账单中')
  await expect(row).toContainText('审批时间')
  await open('sys/ota/listOtaRoomPrice')
  // The washing company comes first and its customer second, each from a picker of its own.
  await picker(page).getByText('杭州净澜布草洗涤有限公司').click()
  await picker(page).getByText('杭州西溪云舍酒店').click()
  await page.getByLabel('阳光大床房').fill('199')
  await page.getByRole('button', { name: '保存' }).click()
  await answer(page, '保存成功！')

  await signInAs('hotelOwner')
  await open('ota/otaBookOrderInfo/listOtaBookOrderInfo_customer')
  await row.click()
  await page.waitForURL(/showOtaBookOrderInfo/)
  const value = (label: string) =>
    page.locator('.row').filter({ hasText: label }).locator('output').innerText()
  // The price of 199 holds for one room: a booking of 3 rooms has to show 597.
  expect(Number(await value('结算价'))).toBe(199 * Number(await value('房间数量')))
})

test('the bookings of a bill stay those whatever is asked for', async ({
  signInAs,
  open,
  page,
}) => {
  // Filled by the listener below, which has to be in place before the page opens or the first
  // query would be missed.
  const asked: URLSearchParams[] = []
  page.on('request', (request) => {
    const { pathname, searchParams } = new URL(request.url())
    if (pathname.endsWith('loadOtaBookOrderInfoList')) asked.push(searchParams)
  })
  await signInAs('manager')
  await open('ota/otaBookOrderInfo/listOtaBookOrderInfo', { billOrderId: 775001 })
  await expect(page.locator('.list-item')).toHaveCount(6)
  await page.getByRole('button', { name: '查询' }).click()
  await page.getByLabel('房间数量').fill('2')
  await page.locator('#btnSearch').click()
  await expect(page.locator('.list-item')).toHaveCount(3)
  // The bill stays in the query when the number of rooms is added to it, which narrows six
  // bookings to three. Comparing the whole array also proves that the list was asked for exactly
  // twice.
  expect(asked.map((query) => query.get('billOrderId'))).toEqual(['775001', '775001'])
})

test('a listed hotel loses a type of room and gets others, once each after a lost answer', async ({
  signInAs,
  open,
  page,
  sandbox,
  expectError,
}) => {
  // The browser's name for a connection that closes without an answer, as happens to the first
  // complete save below.
  expectError('ERR_EMPTY_RESPONSE')
  const id = 2501
  // Asks the server instead of reading the form, so it tells what is really stored, as pairs of
  // name and daily price.
  const rooms = async (): Promise<[string, number][]> => {
    const { data } = await ask(page, '/ota/otaHotelInfo/ajax/loadOtaHotelInfo', { id })
    const { otaHotelRoomList = [] }: OtaHotelInfo = data
    return otaHotelRoomList.map(({ roomName, dailyPrice }: OtaHotelRoom) => [roomName, dailyPrice])
  }
  const line = (number: number) =>
    page.locator('.entry-lines li').filter({ hasText: `房型${number}名称` })
  const add = async (number: number, name: string, price: string) => {
    await page.getByRole('button', { name: '添加房型' }).click()
    await page.getByLabel(`房型${number}名称`).fill(name)
    for (const label of ['日常价格', '周末价格', '节假日价格']) {
      await line(number).getByLabel(label).fill(price)
    }
  }
  const save = () => page.getByRole('button', { name: '保存' }).click()
  await signInAs('manager')
  await open('ota/otaHotelInfo/editOtaHotelInfo', { id })
  // Read before anything is changed, since these two have to come out of the save untouched.
  const [, second, third] = await rooms()
  await line(1).getByRole('button').click()
  await expect(line(1)).toHaveCount(0)
  await add(4, '家庭房', '458')
  // An empty price makes the save fail with a message that names the field. The line is then
  // removed, and the next one added gets the number 5 again.
  await add(5, '单人房', '')
  await save()
  await answer(page, '日常价格')
  await line(5).getByRole('button').click()
  await add(5, '榻榻米房', '388')

  // The save reaches the server, but its answer doesn't reach the page, which therefore can't tell
  // whether it worked.
  await sandbox.breakdown({ kind: 'lost', path: 'updateOtaHotelInfo' })
  await save()
  await answer(page, '网络错误')
  await sandbox.mend()
  await page.reload()
  // Nothing is filled in again after the reload, so the form must have kept its changes. The
  // server recognises the repeated submission and says that it is saved already.
  await save()
  await answer(page, '此次提交已经保存成功')
  await answer(page, '保存成功！')
  // If the second submission had been carried out like a new one, the two added rooms would stand
  // here twice.
  expect(await rooms()).toEqual([second, third, ['家庭房', 458], ['榻榻米房', 388]])
})

test('a listed hotel’s room types are saved as colleagues have left them, but for what was typed here', async ({
  signInAs,
  open,
  page,
}) => {
  const id = 2501
  const call = '/ota/otaHotelInfo/ajax/'
  await signInAs('manager')
  await open('ota/otaHotelInfo/editOtaHotelInfo', { id })
  // The one change made in this form. It isn't saved yet, so the data asked for next still has the
  // stored price.
  await page.getByLabel('日常价格').first().fill('999')
  const { data } = await ask(page, `${call}loadOtaHotelInfo`, { id })
  const [first, second, third]: OtaHotelRoom[] = data.otaHotelRoomList
  // The colleague changes the first and third rooms, marked 2, and removes the second, marked 3.
  const rows = [
    { ...first, dailyPrice: 333, weekendPrice: 444, tmpState: 2 },
    { ...second, tmpState: 3 },
    { ...third, dailyPrice: 555, tmpState: 2 },
  ]
  // Flattens the rooms into form fields with an index, such as otaHotelRoomList[0].dailyPrice with
  // 333.
  const fields = rows.flatMap((room, index) =>
    Object.entries(room).map(([name, value]) => [`otaHotelRoomList[${index}].${name}`, value]),
  )
  // Sent past the open page, which thus still shows the old rooms. The token has to be added by
  // hand, and the empty otaHotelRoomList replaces the array from data, which a form field can't
  // hold.
  await page.request.post(`${call}updateOtaHotelInfo`, {
    headers: { token: await page.evaluate(() => JSON.parse(localStorage.loginInfo).token) },
    form: { ...data, ...Object.fromEntries(fields), otaHotelRoomList: '' },
  })
  await page.getByRole('button', { name: '保存' }).click()
  await answer(page, '保存成功！')
  const after = await ask(page, `${call}loadOtaHotelInfo`, { id })
  // The first room keeps 999 as typed here, over the colleague's 333, but takes the weekend price
  // of 444. The second stays removed although this form still had it, and the third has the
  // colleague's 555.
  expect(
    after.data.otaHotelRoomList.map((room: OtaHotelRoom) => [room.dailyPrice, room.weekendPrice]),
  ).toEqual([
    [999, 444],
    [555, third!.weekendPrice],
  ])
})

test('prices belong to the hotel whose name stands above them', async ({
  signInAs,
  open,
  page,
  sandbox,
}) => {
  const price = page.getByLabel('标准双床房')
  const choose = (button: string) => page.getByRole('button', { name: button }).last().click()
  await signInAs('administrator')
  await open('sys/ota/listOtaRoomPrice')
  await picker(page).getByText('杭州净澜布草洗涤有限公司').click()
  await picker(page).getByText('杭州西溪云舍酒店').click()
  // Nor is it called a subsidiary's customer, as it would be among one's own.
  await expect(page.getByText('杭州西溪云舍酒店', { exact: true })).toBeVisible()
  await price.fill('250')

  // Changing the company would drop the unsaved 250, so the page asks first. After cancelling, the
  // price is still there, even when the page is loaded anew.
  await choose('选择洗涤公司')
  await picker(page).getByText('绍兴白鹭洗涤服务有限公司').click()
  await answer(page, '', '取消')
  await expect(price).toHaveValue('250')
  await page.reload()
  await expect(price).toHaveValue('250')

  // Of a price that both have typed, the last one holds; others stay as a colleague has left them.
  const { comId, cusComId } = await page.evaluate(
    () =>
      Object.values<{ owner: Record<'comId' | 'cusComId', number> }>(history.state.kept)[0]!.owner,
  )
  // One price that is typed here too and one that isn't, both for the hotel that the kept entry
  // belongs to.
  const theirs = ['标准双床房', '湖景套房'].map((roomType) => ({
    ...{ comId, cusComId, roomType },
    price: '199',
  }))
  await post(page, '/ota/otaRoomPrice/ajax/saveOrUpdate', theirs)

  // Nobody gets past a save that is still on its way.
  await sandbox.fault({ kind: 'slow', path: 'loadOtaRoomPriceList', delay: 1500 })
  await page.getByRole('button', { name: '保存' }).click()
  const other = page.getByRole('button', { name: '选择洗涤公司' }).last()
  // A trial click makes all the checks of a real one without clicking. Its 700 ms end well before
  // the delayed answer of 1500 ms, while something still covers the button.
  await expect(other.click({ trial: true, timeout: 700 })).rejects.toThrow('intercepts')
  await answer(page, '保存成功！')
  await expect(price).toHaveValue('250')
  await expect(page.getByLabel('湖景套房')).toHaveValue('199')
  await price.fill('240')
  // Given up, it comes back neither with the hotel nor with the page.
  await choose('选择酒店')
  await picker(page).getByText('杭州西溪云舍酒店').click()
  await answer(page)
  await page.reload()
  await expect(price).toHaveValue('250')
  // Typed once more, so that changing the company has something to give up.
  await price.fill('240')

  await choose('选择洗涤公司')
  await picker(page).getByText('绍兴白鹭洗涤服务有限公司').click()
  await answer(page)
  await expect(picker(page).getByText('杭州西溪云舍酒店')).toBeVisible()
  // The new company stands without a hotel now, so there must be neither price fields nor a button
  // to save them.
  await page.getByRole('button', { name: '关闭' }).click()
  await expect(page.getByText('绍兴白鹭洗涤服务有限公司')).toBeVisible()
  await expect(price).toHaveCount(0)
  await expect(page.getByRole('button', { name: '保存' })).toBeHidden()
})
