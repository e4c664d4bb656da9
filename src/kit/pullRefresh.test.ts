/*
 * Checks PullRefresh in a real layout with synthetic touch and wheel events and actual scrolling.
 * A fresh scrolling area is built, a control is attached with a mock callback, and gestures or
 * scroll positions decide whether that callback runs. The control stays busy until the test calls
 * endDown or endUp, so the order of those calls matters.
 */
import { expect, test, vi } from 'vitest'
import { PullRefresh } from '#kit'
import './look.css'

function list(rows: number) {
  const area = document.createElement('div')
  // A fixed height with its own overflow makes the control measure this area instead of the page.
  area.style.cssText = 'height:300px; overflow-y:auto'
  area.innerHTML = `<p style="height:${rows * 50}px"></p>`
  document.body.replaceChildren(area)
  return area
}

function drag(area: HTMLElement, way: number, aside = 0) {
  const touch = (type: string, moved: number) => {
    // At the start `moved` is 0, so the sideways offset is left out and shows up only as movement.
    const point = new Touch({
      identifier: 1,
      target: area,
      clientX: 100 + (moved && aside),
      clientY: 100 + moved,
    })
    const touches = type === 'touchend' ? [] : [point]
    area.dispatchEvent(new TouchEvent(type, { touches, changedTouches: [point], bubbles: true }))
  }
  touch('touchstart', 0)
  touch('touchmove', way / 2)
  touch('touchmove', way)
  touch('touchend', way)
}

test('a long pull at the top loads once, until the list has been loaded', () => {
  const area = list(20)
  const down = vi.fn()
  const control = new PullRefresh(area, { down })

  // The circle lags behind the finger: 40px moves it about 24px, short of the 56 needed, while
  // 200px gives about 78.
  drag(area, 40)
  // Going 300 sideways against 100 down on the first move drops the gesture.
  drag(area, 200, 300)
  expect(down).not.toHaveBeenCalled()
  drag(area, 200)
  drag(area, 200)
  expect(down).toHaveBeenCalledExactlyOnceWith(control)
  control.endDown()
  area.scrollTop = 100
  drag(area, 200)
  expect(down).toHaveBeenCalledTimes(1)
  area.scrollTop = 0
  drag(area, 200)
  expect(down).toHaveBeenCalledTimes(2)
})

test.each([
  { place: 100, deltaY: -400, loads: 0 },
  { place: 0, deltaY: -100, loads: 0 },
  { place: 0, deltaY: -400, loads: 1 },
])('the wheel, turned by $deltaY at $place, loads $loads times', ({ place, deltaY, loads }) => {
  const area = list(20)
  const down = vi.fn()
  // -400 passes the -300 limit in one event, but counts only if the turn begins at the top.
  new PullRefresh(area, { down })
  area.scrollTop = place
  area.dispatchEvent(new WheelEvent('wheel', { deltaY }))
  expect(down).toHaveBeenCalledTimes(loads)
})

test('the end of the list asks for the next page once at a time and stops after the last', async () => {
  const area = list(40)
  const up = vi.fn()
  const control = new PullRefresh(area, { up })
  const scrollTo = async (top: number) => {
    area.scrollTop = top
    // The page hears of it with the next frame.
    await new Promise(requestAnimationFrame)
    await new Promise(requestAnimationFrame)
  }
  const line = () => area.lastElementChild?.textContent

  await scrollTo(200)
  expect(up).not.toHaveBeenCalled()
  expect(line()).toBe('load more data')
  await scrollTo(5000)
  // Still near the end, with 2000 - 1650 - 300 = 50px of rows below, but the loading state blocks
  // a second call.
  await scrollTo(1650)
  expect(up).toHaveBeenCalledExactlyOnceWith(control)
  expect(line()).toBe('loading')

  // A screen that draws its rows anew must not lose the line.
  area.innerHTML = '<p style="height:3000px"></p>'
  // Also puts the line back, since showing a state appends it again when it is no longer the last
  // child.
  control.endUp(false)
  await scrollTo(5000)
  expect(up).toHaveBeenCalledTimes(2)
  control.endUp(true)
  expect(line()).toBe('no more data')
  await scrollTo(2000)
  await scrollTo(5000)
  expect(up).toHaveBeenCalledTimes(2)
  control.reset()
  // Reset alone loads nothing; this scroll event, 100px of rows from the end, triggers the
  // request.
  await scrollTo(2600)
  expect(up).toHaveBeenCalledTimes(3)
})
