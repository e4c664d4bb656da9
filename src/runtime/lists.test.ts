/*
 * Drives `PagedList` against a replaced `ajax` whose answers stay open until a test gives them, so
 * the order in which they arrive is in the test's hands. Calls on the list push a request with
 * what was sent; answering it lets the list draw, and the rows are then read back from the page.
 * The lists here have no scroll area, so further pages load by explicit calls alone. The recorded
 * requests are shared by all tests and emptied before each.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { html } from '#kit'
import { type Answer, ajax } from './ajax'
import { PagedList, type PagedListOptions } from './lists'

// The rest of the module stays real, since `isOk` from it judges these answers.
vi.mock(import('./ajax'), async (original) => ({ ...(await original()), ajax: vi.fn() }))

/** Requests under way, each with a function that answers it; without an answer the connection is lost. */
const requests: { data: unknown; answer: (data?: object) => Promise<void> }[] = []
const last = () => requests[requests.length - 1]!

beforeEach(() => {
  requests.length = 0
  vi.mocked(ajax).mockImplementation(
    ({ data, error }) =>
      new Promise<Answer | undefined>((resolve) => {
        requests.push({
          data,
          answer: async (data) => {
            if (data === undefined) error?.({ statusText: '' } as XMLHttpRequest, 'error', '')
            resolve(data === undefined ? undefined : { state: 0, data })
            // A timer runs after the promise steps already queued, so the list has drawn the
            // answer before the test looks.
            await new Promise((done) => setTimeout(done))
          },
        })
      }),
  )
})

function makeList(more: Partial<PagedListOptions<{ id: number }>> = {}) {
  const asked = { name: 'a' }
  const box = document.createElement('ul')
  const list = new PagedList<{ id: number }>({
    url: '/list',
    pageSize: 2,
    box,
    params: () => asked,
    row: ({ id }) => html`<li>${id}</li>`,
    key: ({ id }) => id,
    ...more,
  })
  // What stands in the place of rows is drawn in an `li` too, so a failed or empty list gives one
  // text, not none.
  const texts = () => [...box.querySelectorAll('li')].map((row) => row.textContent)
  return { list, asked, box, texts }
}

/**
 * With five records and two to a page the list works out ceil(5 / 2) = 3 pages, as no `pageCount`
 * comes along.
 */
const page = (...ids: number[]) => ({ entities: ids.map((id) => ({ id })), entityCount: 5 })

test('a list that comes as a whole is asked for once, and not by pages', async () => {
  const { list, texts } = makeList({ isWhole: true })
  list.restart()
  expect(last().data).toEqual({ name: 'a' })
  await last().answer([{ id: 1 }, { id: 2 }])
  list.more()
  expect(requests).toHaveLength(1)
  expect(texts()).toEqual(['1', '2'])
})

test('further pages belong to the query of the rows shown, until there are no more', async () => {
  const { list, asked, texts } = makeList()
  list.restart()
  await last().answer(page(1, 2))
  // The list copied the parameters when it started, so changing this shared object doesn't reach
  // its further pages.
  asked.name = 'typed, not yet asked for'
  list.more()
  expect(last().data).toEqual({ name: 'a', page: 2, pageSize: 2 })
  await last().answer(page(3, 4))
  list.more()
  await last().answer(page(5))
  list.more()
  expect(requests).toHaveLength(3)
  expect(texts()).toEqual(['1', '2', '3', '4', '5'])
})

test('all pages are loaded again as one, and the next one follows them', async () => {
  const { list, texts } = makeList()
  list.restart()
  await last().answer(page(1, 2))
  list.more()
  await last().answer(page(3, 4))
  list.refresh()
  expect(last().data).toEqual({ name: 'a', page: 1, pageSize: 4 })
  expect(texts()).toEqual(['1', '2', '3', '4'])
  // Four rows at two to a page make this page 2 again, so the next request is for page 3 at the
  // usual size.
  await last().answer(page(1, 3, 4, 5))
  list.more()
  expect(last().data).toEqual({ name: 'a', page: 3, pageSize: 2 })
  await last().answer(page(6))
  expect(texts()).toEqual(['1', '3', '4', '5', '6'])
})

test('of two loads the later one counts, and a list that starts afresh takes no further page', async () => {
  const { list, asked, texts } = makeList()
  list.restart()
  await last().answer(page(1, 2))
  list.more()
  asked.name = 'b'
  list.restart()
  list.more()
  expect(requests).toHaveLength(3)
  // The restart is the third load and the further page the second, so the latter is dropped when
  // it answers last.
  await requests[2]!.answer(page(7))
  await requests[1]!.answer(page(3, 4))
  expect(texts()).toEqual(['7'])
})

test('rows of one query never stand under another that failed', async () => {
  const { list, asked, box, texts } = makeList()
  list.restart()
  await last().answer(page(1, 2))
  list.restart()
  await last().answer()
  expect(texts()).toEqual(['1', '2'])
  // A failure under the same query left the rows; under a changed one they go, and the reason
  // takes their place with a button that runs `restart`.
  asked.name = 'b'
  list.restart()
  await last().answer()
  expect(texts()).toEqual([expect.stringContaining('重试')])
  box.querySelector('button')!.click()
  expect(last().data).toMatchObject({ name: 'b', page: 1 })
})

test('rows that couldn’t be renewed offer nothing until they are, and an emptied list is an answer', async () => {
  const { list, box } = makeList()
  list.restart()
  await last().answer(page(1, 2))
  const refreshed = list.refresh()
  await last().answer()
  expect(await refreshed).toBeTruthy()
  expect(box.classList).toContain('old')
  list.refresh()
  await last().answer(page(1, 2))
  expect(box.classList).not.toContain('old')
  list.more()
  await last().answer(page(3, 4))
  list.refresh()
  // No rows still count as page 1, since page 0 means that nothing has come yet, and `refresh`
  // would then keep its failure to itself.
  await last().answer({ entities: [], entityCount: 0 })
  expect(list.page).toBe(1)
  // Otherwise the deletion of the last row would seem to have failed.
  const emptied = list.refresh()
  await last().answer()
  expect(await emptied).toBeTruthy()
})

test('no record is skipped after others were deleted', async () => {
  const { list, texts } = makeList()
  list.restart()
  await last().answer(page(1, 2))
  list.more()
  await last().answer(page(3, 4))
  list.remove(list.rows[0]!)
  expect(list.entityCount).toBe(4)
  // One row removed moves the next page from 3 back to 2. Of the rows 2, 3, 4 the first two stay,
  // and the answer 4, 5 stands in for the rest.
  list.more()
  expect(last().data).toMatchObject({ page: 2 })
  await last().answer(page(4, 5))
  expect(texts()).toEqual(['2', '3', '4', '5'])
})

test('a record keeps its row, with what is open there, whatever comes or goes around it', async () => {
  const { list, box } = makeList()
  list.restart()
  await last().answer(page(1, 2))
  const open = box.querySelectorAll('li')[1]
  list.refresh()
  await last().answer(page(2, 3))
  expect(box.querySelector('li')).toBe(open)
  list.refresh()
  // The first 2 holds on to its key and element; the second falls back to the record itself as
  // key, so no two rows share one.
  await last().answer(page(4, 2, 2))
  expect(box.querySelectorAll('li')[1]).toBe(open)
  expect(box.textContent).toBe('422')
})

test('a record that new ones have pushed on to the next page has one row', async () => {
  const { list, texts } = makeList()
  list.restart()
  await last().answer(page(1, 2))
  list.more()
  // Record 2 comes again, so its earlier row gives way to the new one: 1, then 2, 3.
  await last().answer(page(2, 3))
  expect(texts()).toEqual(['1', '2', '3'])
})

test('records that nothing tells apart all keep their rows', async () => {
  const { list, texts } = makeList()
  list.restart()
  await last().answer(page(1, 7))
  // Key 7 is doubled first within the answer and then among the rows shown, and either is enough
  // to keep all of them.
  for (const ids of [[7, 7], [7]]) {
    list.more()
    await last().answer(page(...ids))
  }
  expect(texts()).toEqual(['1', '7', '7', '7', '7'])
})

test('a plain list goes on behind a full page, until one brings nothing new', async () => {
  const { list, texts } = makeList()
  const full = [{ id: 1 }, { id: 2 }]
  list.restart()
  await last().answer(full)
  for (const _ of [1, 2]) {
    list.more()
    // The first full page allows for a second. That one repeats 1 and 2, the list doesn't grow,
    // and the next call asks for nothing.
    await last().answer(full)
  }
  expect(requests).toHaveLength(2)
  expect(texts()).toEqual(['1', '2'])
})

test('an absent list is an empty one, and a plain list of more than a page is all there is', async () => {
  const { list, box, texts } = makeList()
  for (const data of [null, {}, { entities: null }]) {
    list.restart()
    await last().answer(data as object)
    expect(box.textContent).toContain('暂无数据')
  }
  list.restart()
  // Three rows don't equal the page size of two, so no page is expected behind them.
  await last().answer([{ id: 1 }, { id: 2 }, { id: 3 }])
  list.more()
  expect(requests).toHaveLength(4)
  expect(texts()).toEqual(['1', '2', '3'])
})
