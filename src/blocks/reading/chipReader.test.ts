import { afterEach, expect, test } from 'vitest'
import type { ChipDevice, ChipDeviceOptions } from '#devices'
import { ChipReader } from '.'

afterEach(() => {
  window.appRuntime = undefined
})

/** The page is the same for all tests, and tells each of their readers when it is put away. */
const idle = {
  stopRead: async () => {},
  closeConnection: async () => {},
} as Partial<ChipDevice> as ChipDevice

test('what is read while a save is under way belongs to the next', async () => {
  window.appRuntime = {} as never
  let reader: ChipDeviceOptions = {}
  const finished: string[][] = []
  const device: ChipDevice = {
    ...idle,
    doneWith: async (codes: string[]) => void finished.push(codes),
  }
  const chips = new ChipReader(document.createElement('div'), {
    device(options) {
      reader = options
      return device
    },
  })
  const [first, second, third] = ['E28068940001', 'E28068940002', 'E28068940003']
  const read = (...codes: string[]) => reader.onReceiveComplete!(codes)
  read(first!)
  chips.stop()
  // With the handheld's own key.
  read(first!, second!)
  // It was refused, and goes out again with what is there by now.
  chips.stop()
  read(first!, second!, third!)
  await chips.saved()
  expect(finished).toEqual([[first, second]])
  expect(chips.codes).toEqual([])
  read(third!)
  await chips.saved()
  expect(finished[1]).toEqual([third])
})

test('a reading that brings nothing changes nothing; one that brings the same is wanted anew', () => {
  window.appRuntime = {} as never
  let reader: ChipDeviceOptions = {}
  const told: string[][] = []
  new ChipReader(document.createElement('div'), {
    device(options) {
      reader = options
      return idle
    },
    onRead: (codes) => told.push(codes),
  })
  for (const list of [[], ['E28068940001'], ['E28068940001'], []]) {
    reader.onStateChange!('reading')
    reader.onReceiveComplete!(list)
  }
  expect(told).toEqual([['E28068940001'], ['E28068940001']])
})

test('neither a locked phone nor the way to the next screen takes from the reader what isn’t here yet', async () => {
  window.appRuntime = {} as never
  let reader: ChipDeviceOptions = {}
  const told: string[] = []
  const device: ChipDevice = {
    ...idle,
    clearTags: async () => void told.push('clear'),
    doneWith: async () => void told.push('done'),
    closeConnection: async () => void told.push('close'),
  }
  const make = (savesNothing: boolean) =>
    new ChipReader(document.createElement('div'), {
      savesNothing,
      device(options) {
        reader = options
        return device
      },
    })
  const checkIn = make(false)
  reader.onStateChange!('unfinished')
  reader.onCount!([], 60)
  expect(await checkIn.release()).toBe(true)
  make(true)
  reader.onStateChange!('reading')
  reader.onCount!(['E28068940001'], 304)
  window.dispatchEvent(new Event('pagehide'))
  expect(new Set(told)).toEqual(new Set(['close']))
})
