/*
 * Runs a screen whose entry fails after it has already changed the page, and checks that the error
 * reaches the caller while the half-built content gives way to a message.
 */
import { afterEach, expect, test } from 'vitest'
import { initWindowReady } from './start'

afterEach(() => {
  document.body.innerHTML = ''
})

test('a screen that can’t start says so instead of standing there half', async () => {
  document.body.innerHTML = `<header class="title-bar"></header><main>Half</main><div class="actions">Save</div>`
  const plusReady = async () => {
    document.querySelector('main')!.append('done')
    throw new Error('broken')
  }
  // Whoever looks for faults still finds it on the console.
  await expect(initWindowReady({ plusReady })).rejects.toThrow('broken')
  expect(document.body.textContent).toContain('try again')
  // Both were direct children of the body, which are cleared except for a few kinds such as the
  // title bar.
  expect(document.body.textContent).not.toMatch(/Half|Save/)
  expect(document.querySelector('.title-bar')).not.toBeNull()
})
