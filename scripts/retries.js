// Tests that passed only when they were tried again: a fault waits there, in the client or in the test.

/** Begins the line that names such a unit test. */
export const ON_RETRY = 'passed only on a retry: '

/**
 * Their names in what a test runner printed. The screen tests' runner lists its own below a line like "2 flaky".
 * @param {string} output
 */
export function retried(output) {
  const lines = output.split('\n')
  const from = lines.findIndex((line) => /^ +\d+ flaky/.test(line)) + 1
  const listed = from ? lines.slice(from) : []
  const end = listed.findIndex((line) => !/^ {4}/.test(line))
  return [
    ...lines.filter((line) => line.includes(ON_RETRY)).map((line) => line.split(ON_RETRY)[1]),
    ...listed.slice(0, end < 0 ? undefined : end).map((line) => line.replace(/[ ─]+$/, '').trim()),
  ]
}
