import { expect, test } from 'vitest'
import { userEvent } from 'vitest/browser'
import { html, render, selectWhole } from '.'

test('what is typed takes the place of a count, however often its field was tapped before', async () => {
  render(
    html`<main>
      <input value="28" @focus=${selectWhole} @mousedown=${selectWhole} @mouseup=${selectWhole} />
      <button>.</button>
    </main>`,
    document.body,
  )
  const field = document.querySelector('input')!
  const left = { position: { x: 4, y: 10 } }
  /** Two taps that follow at once are a double tap, which is another thing to a browser. */
  const tap = async (pause: number) => {
    await userEvent.click(field, left)
    await new Promise((resolve) => setTimeout(resolve, pause))
  }
  for (const pauses of [[0], [0, 0], [700, 0], [700, 700, 0]]) {
    field.value = '28'
    for (const pause of pauses) await tap(pause)
    await userEvent.keyboard('27')
    expect(field.value).toBe('27')
    // After that a tap goes to a digit.
    await tap(0)
    await userEvent.keyboard('1')
    expect(field.value).toBe('127')
    field.blur()
  }
  field.focus()
  await tap(0)
  await userEvent.keyboard('5')
  expect(field.value).toBe('5')
})
