// Lets the time of a test pass from timer to timer: much faster than the clock that comes with the test runner.
import { vi } from 'vitest'

/** Enough for whatever waits for promises alone. */
async function settle(): Promise<void> {
  for (let i = 0; i < 40; i++) await undefined
}

async function passUntil(isOver: () => boolean): Promise<void> {
  await settle()
  while (!isOver()) {
    vi.advanceTimersToNextTimer()
    await settle()
  }
}

export async function pass(ms: number): Promise<void> {
  let isOver = false
  setTimeout(() => {
    isOver = true
  }, ms)
  await passUntil(() => isOver)
}

/** Until something is done or has failed. */
export async function finish<T>(work: Promise<T>): Promise<T> {
  let isOver = false
  const end = () => {
    isOver = true
  }
  work.then(end, end)
  await passUntil(() => isOver)
  return work
}
