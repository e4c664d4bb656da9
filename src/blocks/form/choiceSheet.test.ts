/*
 * Opens choice sheets in the document and drives them by events, as a user would: search, mark,
 * take, leave. All tests share that document and a sheet can outlive its test, so the later ones
 * remove what is left before they look anything up.
 */
import { expect, test, vi } from 'vitest'
import { openChoices } from '.'

test('a record of many is found by its name and by its number', async () => {
  // Twenty records, because the search field is only drawn from 13 on.
  const records = Array.from({ length: 20 }, (_, id) => ({
    id,
    name: `酒店${id}`,
    number: `F${id}A`,
  }))
  openChoices<(typeof records)[number]>({
    title: '',
    records,
    id: ({ id }) => id,
    name: ({ name }) => name,
    number: ({ number }) => number,
    take: () => {},
  })
  const search = document.querySelector<HTMLInputElement>('[type="search"]')!
  const found = (words: string) => {
    search.value = words
    search.dispatchEvent(new Event('input'))
    return [...document.querySelectorAll<HTMLElement>('.choices > label:not([hidden])')].map(
      ({ textContent }) => textContent.trim(),
    )
  }
  expect(found('店12')).toEqual(['酒店12'])
  // The typed words are trimmed and lowered to "f12a", which the lowered number contains.
  expect(found('f12a ')).toEqual(['酒店12'])
  expect(found('F99')).toEqual([])
  expect(document.querySelector('.choices .state-box')).not.toBeNull()
})

// Record 3 is marked, then a search for 12 hides it. A single choice has to be in sight to count,
// so an empty list is taken; among several the mark still counts.
test.each([
  { isMultiple: false, taken: [] },
  { isMultiple: true, taken: ['酒店3'] },
])('a search hides what was marked: $taken is taken', ({ isMultiple, taken }) => {
  document.querySelector('.choices')?.closest('dialog, [role="dialog"]')?.remove()
  const take = vi.fn()
  openChoices<{ name: string }>({
    title: '',
    records: Array.from({ length: 20 }, (_, id) => ({ name: `酒店${id}` })),
    id: ({ name }) => name,
    name: ({ name }) => name,
    isMultiple,
    take,
  })
  document.querySelector<HTMLElement>('[value="酒店3"]')!.click()
  const search = document.querySelector<HTMLInputElement>('[type="search"]')!
  search.value = '酒店12'
  search.dispatchEvent(new Event('input'))
  document.getElementById('btnTake')!.click()
  expect(take.mock.calls[0]![0].map(({ name }: { name: string }) => name)).toEqual(taken)
})

test('while records are being taken, a second tap takes nothing, and nobody leaves', async () => {
  document.querySelector('.choices')?.closest('.layer')?.remove()
  let done = () => {}
  // Stays pending until `done` is called, which holds the sheet in the middle of taking.
  const take = vi.fn(() => new Promise<void>((resolve) => (done = resolve)))
  openChoices<number>({ title: '', records: [1], id: Number, name: String, take })
  const button = document.getElementById('btnTake')!
  button.click()
  button.click()
  const cross = document.querySelector<HTMLElement>('.sheet header button')!
  cross.click()
  expect([take.mock.calls.length, button.isConnected]).toEqual([1, true])
  done()
  // The sheet can be left only some microtasks after `done`, so the cross is tapped until it goes.
  await vi.waitFor(() => {
    cross.click()
    expect(button.isConnected).toBe(false)
  })
})
