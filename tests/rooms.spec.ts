// The rooms of hotels: a washing company knows their types, and the hotel reports how many were occupied.
import type { Page } from '@playwright/test'
import type { ComCusRoomInfo, ComCusRoomProductRef, ComCusRoomSaleRecord } from '#business/rooms'
import { expect, test } from './fixtures'
import { answer, ask, picker, pickerOk } from './steps'

/**
 * `List` is appended here, so callers pass the path that without it loads a single record by its
 * `id`. The query is spread last and could replace the page size.
 */
const list = async (page: Page, call: string, query: object) =>
  (await ask(page, `/company/${call}List`, { pageSize: -1, ...query })).data.entities

const rooms = (page: Page, cusComId: number): Promise<ComCusRoomInfo[]> =>
  list(page, 'comCusRoomInfo/ajax/loadComCusRoomInfo', { cusComId })

/**
 * The name matches any part of a row's text. It must fit a single row, because Playwright refuses
 * to fill or click a locator that finds two.
 */
const line = (page: Page, name: string) => page.locator('.entry-lines li', { hasText: name })

test('a type of room gets its linen, and loses some of it', async ({ signInAs, open, page }) => {
  // The pattern for the address after saving repeats this number, so the two change together.
  const hotel = 109
  await signInAs('manager')
  await open('company/comCusRoomInfo/listComCusRoomInfo', { cusComId: hotel })
  await page.getByRole('button', { name: '添加' }).click()
  await page.getByLabel('房型名称').fill('江景房')
  await page.getByLabel('房型数').fill('30')
  await page.getByRole('button', { name: '选择', exact: true }).click()
  await page.getByRole('button', { name: '客房部' }).click()
  // A locator looks its element up anew at each use, so this one also serves the edit form that is
  // opened further down.
  const save = page.getByRole('button', { name: '保存' })
  await save.click()
  await answer(page, '请添加品类和设置数量！')
  // `first()` is needed because a name can match several texts in the picker. Nothing counts as
  // added until the picker is confirmed.
  const add = async (...names: string[]) => {
    await page.getByRole('button', { name: '添加品类' }).click()
    for (const name of names) await picker(page).getByText(name).first().click()
    await pickerOk(page).click()
  }
  await add('浴巾', '枕套')
  await add('浴巾')
  // Three picks make two lines: 浴巾 was chosen twice and gets no second one.
  await expect(page.locator('.entry-lines li')).toHaveCount(2)
  await line(page, '浴巾').getByRole('textbox').fill('2')
  await save.click()
  // One line without a number is enough for a refusal: 浴巾 has its 2, 枕套 is still empty.
  await answer(page, '请添加品类和设置数量！')
  await line(page, '枕套').getByRole('textbox').fill('4')
  await save.click()
  await answer(page, '保存成功！')
  await page.waitForURL(/listComCusRoomInfo.*cusComId=109/)
  // Just the first room is taken, so the new one has to head the hotel's list.
  const [room] = await rooms(page, hotel)
  // Nobody typed a number of beds, so the 1 is a default.
  expect(room).toMatchObject({ typeName: '江景房', roomQty: 30, bedQty: 1, cusDeptName: '客房部' })
  expect(room!.cusDeptId).toBeGreaterThan(0)

  const { id } = room!
  await open('company/comCusRoomInfo/editComCusRoomInfo', { id })
  // Before, the department was picked and had an id above 0. A name typed by hand belongs to no
  // department, which is why the id is expected to be 0 below.
  await page.getByLabel('所在楼层').fill('顶楼')
  await line(page, '枕套').getByRole('button').click()
  await answer(page, '确定要删除这个品类吗？')
  await line(page, '浴巾').getByRole('textbox').fill('3')
  await save.click()
  await answer(page, '保存成功！')
  const { data } = await ask(page, '/company/comCusRoomInfo/ajax/loadComCusRoomInfo', { id })
  expect(data).toMatchObject({
    cusDeptId: 0,
    cusDeptName: '顶楼',
    productList: [{ productName: '浴巾', qty: 3 }],
  })
  expect(data.productList).toHaveLength(1)
})

test('a room type keeps the linen that a colleague has added, and nothing is added twice', async ({
  signInAs,
  open,
  page,
  context,
  sandbox,
  expectError,
}) => {
  expectError('ERR_EMPTY_RESPONSE')
  const id = 2101
  const address = 'company/comCusRoomInfo/editComCusRoomInfo'
  // This asks the server and not the form, so it tells what is really stored. Pairs in an array
  // let `toEqual` compare the order as well.
  const linen = async (): Promise<[string, number][]> => {
    const { data } = await ask(page, '/company/comCusRoomInfo/ajax/loadComCusRoomInfo', { id })
    const lines: ComCusRoomProductRef[] = data.productList
    return lines.map(({ productName, qty }) => [productName, qty])
  }
  const add = async (client: Page, name: string, count: string) => {
    await client.getByRole('button', { name: '添加品类' }).click()
    await picker(client).getByText(name).first().click()
    await pickerOk(client).click()
    await line(client, name).getByRole('textbox').fill(count)
  }
  const save = (client: Page) => client.getByRole('button', { name: '保存' }).click()
  await signInAs('manager')
  await open(address, { id })
  // The room type needs at least two lines: the first gets a new number, the second is removed,
  // and the others must come through untouched.
  const [first, second, ...others] = await linen()
  await line(page, first![0]).getByRole('textbox').fill('5')
  await line(page, second![0]).getByRole('button').click()
  await answer(page, '确定要删除这个品类吗？')

  // A page of the same context shares cookies and storage, so the colleague needs no login of
  // their own.
  const colleague = await context.newPage()
  await colleague.goto(`/html/${address}.html?id=${id}`)
  await add(colleague, '地巾', '7')
  await save(colleague)
  await answer(colleague, '保存成功！')

  // Nothing has been saved on this page yet. The reload fetches a record that now includes 地巾, and
  // the 5 typed before must still be there.
  await page.reload()
  await expect(line(page, first![0]).getByRole('textbox')).toHaveValue('5')
  await add(page, '面巾', '1')
  await add(page, '浴袍', '2')
  // The save reaches the server and just its answer is lost. The fault has to last, or a repeated
  // request would get through and no error would show.
  await sandbox.breakdown({ kind: 'lost', path: 'updateComCusRoomInfo' })
  await save(page)
  await answer(page, '网络错误')
  await sandbox.mend()
  // Other content would add it all once more.
  await line(page, '面巾').getByRole('textbox').fill('9')
  // With 9 in place of 1 this is a different submission, which the server couldn't recognise as a
  // repeat. The client therefore asks first, and the test declines.
  await save(page)
  await answer(page, '继续保存会再存一份', '取消')
  // Back at 1, the content equals that of the lost save, so the server can tell that it has it
  // already.
  await line(page, '面巾').getByRole('textbox').fill('1')
  await save(page)
  await answer(page, '此次提交已经保存成功')
  await answer(page, '保存成功！')
  const added = [
    ['地巾', 7],
    ['面巾', 1],
    ['浴袍', 2],
  ]
  // The first line has its 5, the second is gone, and the colleague's 地巾 stands before this page's
  // two, each there once despite two saves.
  expect(await linen()).toEqual([[first![0], 5], ...others, ...added])
})

test('a hotel reports its occupied rooms, once more after a question', async ({
  signInAs,
  open,
  page,
}) => {
  const call = 'comCusRoomSaleRecord/ajax/loadComCusRoomSaleRecord'
  const today = async (): Promise<[string | undefined, number][]> => {
    const sales: ComCusRoomSaleRecord[] = await list(page, call, {})
    // The day of the first record passes for today, so the list must begin with the newest day and
    // can't be empty.
    const [{ saleDate }] = sales as [ComCusRoomSaleRecord]
    return sales
      .filter((each) => each.saleDate === saleDate)
      .map(({ typeName, qty }) => [typeName, qty])
  }
  await signInAs('hotelOwner')
  // The form is opened afresh each time, and the dialog after saving is left to the caller, since
  // it differs from case to case.
  const report = async (counts: Record<string, string>) => {
    await open('company/comCusRoomSaleRecord/addComCusRoomSaleRecord')
    for (const [name, count] of Object.entries(counts)) {
      await line(page, name).getByRole('textbox').fill(count)
    }
    await page.getByRole('button', { name: '保存' }).click()
  }
  await report({})
  await answer(page, '请填写房间入住数量！')
  // A 0 is a valid count, unlike a field left empty, and is stored as such.
  await report({ 标准双床房: '31', 湖景套房: '0' })
  await expect(page.getByRole('alertdialog')).toContainText('保存成功！')
  await expect(page.getByText('洗涤公司还没有设置您的房型。')).toBeHidden()
  // The wait begins before the tap that leads to the list. Begun afterwards, it could miss the
  // request.
  const asked = page.waitForRequest(/loadComCusRoomSaleRecordList/)
  await answer(page, '保存成功！')
  expect(new URL((await asked).url()).searchParams.get('cusComId')).toBe('')
  const first = [
    ['标准双床房', 31],
    ['湖景套房', 0],
  ]
  expect(await today()).toEqual(first)

  // This report names one type of room. 湖景套房 is left out and must keep its 0 when the report
  // replaces the earlier one.
  await report({ 标准双床房: '33' })
  await answer(page, '已经填写过', '取消')
  await expect(line(page, '标准双床房').getByRole('textbox')).toHaveValue('33')
  expect(await today()).toEqual(first)
  await page.getByRole('button', { name: '保存' }).click()
  // The `s` flag lets the dot match line breaks, which may lie between the dialog's heading and
  // its text.
  await answer(page, /系统提示.*已经填写过/s)
  await answer(page, '保存成功！')
  expect(await today()).toEqual([['标准双床房', 33], first[1]])
  await expect(page.locator('.list-item', { hasText: '湖景套房' }).first()).toContainText('：0')

  // A day that goes on at the next page has one heading.
  await page.mouse.wheel(0, 5000)
  await expect(page.locator('.list-item')).toHaveCount(17)
  await expect(page.locator('.list-group')).toHaveCount(6)
  await signInAs('manager')
  // The washing company sees the hotel's latest figure, 33, but gets no button for reporting one.
  await open('company/comCusRoomSaleRecord/listComCusRoomSaleRecord', { cusComId: 108 })
  await expect(page.locator('.list-item').first()).toContainText('33')
  await expect(page.getByRole('button', { name: '添加' })).toHaveCount(0)
})
