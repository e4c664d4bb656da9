/*
 * Checks the desktop reader at three levels: the check values and frame cutting by themselves,
 * `DesktopReader` through its callbacks, and `DesktopDevice` through its states and readings.
 * Simulated Bluetooth carries what lies on `pile` to the code under test, and time moves only
 * through `pass`, so calls are often started without `await` and looked at afterwards. Each
 * `DesktopDevice` uses the one reader of the page, so its link and its memory of saved chips
 * outlast a test; tests that depend on them start with `clearTags` or `closeConnection`.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { Bluetooth, lifelike, type SerialPeripheral } from '../../sandbox/devices/bluetooth'
import { DesktopReaderDevice, tagFrame } from '../../sandbox/devices/desktopReader'
import { Pile } from '../../sandbox/devices/linen'
import { Noise, quiet } from '../../sandbox/devices/noise'
import { Chance } from '../../sandbox/world/chance'
import { crc16Xmodem } from './crc'
import { DesktopDevice } from './desktopDevice'
import { DesktopReader, desktopCommand } from './desktopReader'
import { pass } from './fakeTime'
import { chipCode, FrameCutter } from './frames'
import { hexBytes } from './hex'

/**
 * Fixed width and upper case make text order the same as number order: `chip(10)` ends in 0A and
 * sorts after `chip(9)`. Sorted readings can therefore be compared with `chips(n)`.
 */
const chip = (number: number) => `E2805A5A${number.toString(16).toUpperCase().padStart(16, '0')}`
const chips = (count: number) => Array.from({ length: count }, (_, i) => chip(i))

test('the fixed commands carry the right check value', () => {
  expect(crc16Xmodem(new TextEncoder().encode('123456789'))).toBe(0x31c3)
  for (const command of Object.values(desktopCommand)) {
    const bytes = hexBytes(command)!
    const end = bytes.length - 2
    // The check value leaves out the first byte and stands at the end, high byte first. For `stop`
    // it is worked from 00 01 02 FF 00 00 and gives 0x885A, so the last 5A belongs to it.
    expect(crc16Xmodem(bytes.subarray(1, end))).toBe((bytes[end]! << 8) | bytes[end + 1]!)
  }
})

test('frames with start bytes inside them are cut by their length, and damaged ones left out', () => {
  const noise = new Noise(new Chance(2), { split: 0.5, repeated: 0.1, garbled: 0.05 })
  const frames = new FrameCutter()
  // `undefined` is let in on purpose: a frame that is handed over without a readable code would
  // stay in the set and fail the comparison below, as would a wrong code.
  const codes = new Set<string | undefined>()
  // A reader repeats its reports: what one damaged frame lost, the next round brings.
  for (let round = 0; round < 4; round++) {
    for (const code of chips(10_000)) {
      for (const piece of noise.carry(tagFrame(code))) {
        for (const data of frames.take(piece)) codes.add(chipCode(data))
      }
    }
  }
  expect([...codes].sort()).toEqual(chips(10_000))
})

test('a frame too short for a code reports none', () => {
  // Two bytes and the 12 of the code make 14. Cut to 13, the code lacks its last byte, and no
  // shortened code may come out.
  const data = hexBytes(`000C${chip(1)}`)!
  expect(chipCode(data)).toBe(chip(1))
  expect(chipCode(data.subarray(0, 13))).toBeUndefined()
})

let desktop: SerialPeripheral
let bluetooth: Bluetooth
const pile = new Pile()
const events: string[] = []

beforeEach(() => {
  vi.useFakeTimers()
  events.length = 0
  pile.clear()
  const noise = new Noise(new Chance(1), quiet)
  desktop = new DesktopReaderDevice('00:11', 'Desk', pile, noise)
  bluetooth = new Bluetooth([], [desktop], undefined, { ...lifelike, connect: 5 })
  window.appRuntime = {
    bluetoothSerial: bluetooth.serialFor(),
    notices: {
      // Toasts, closed waiting notices (`…`) and callbacks share one list, so that tests can check
      // their order too.
      toast: (text: string) => events.push(text),
      waiting: () => ({ setTitle() {}, close: () => events.push('…') }),
    },
  } as never
})

afterEach(() => {
  vi.useRealTimers()
  window.appRuntime = undefined
})

function open() {
  const reader = new DesktopReader()
  const codes: string[] = []
  reader.init({
    discoveryDeviceCallback: ({ name, address }) => events.push(`${name} ${address}`),
    discoveryFinishedCallback: () => events.push('finished'),
    readDataCallback: (code) => codes.push(code),
    connExceptionCallback: () => events.push('broken'),
  })
  return { reader, codes }
}

test('each chip is reported once until the codes are cleared', async () => {
  const { reader, codes } = open()
  pile.lay(chips(30))
  const connected = reader.connDevice('00:11')
  await pass(500)
  expect(await connected).toBe(true)
  expect(events).toEqual(['读取数据成功', '…'])
  expect(codes).toEqual(chips(30))
  reader.clearTags()
  await pass(500)
  expect(codes.length).toBe(60)

  // Time has to pass while the command is under way, so both are awaited together. Once the reader
  // has stopped, a clear brings nothing back, unlike the one above, which doubled the count.
  await Promise.all([reader.sendData(desktopCommand.stop), pass(50)])
  reader.clearTags()
  await pass(500)
  expect(codes.length).toBe(60)
  expect(await reader.sendData('5A0')).toBe(false)
})

test('what came before a clear is not reported after it', async () => {
  let send = (_: Uint8Array) => {}
  // Takes the place of the reader's own link, so that the test decides which bytes arrive and
  // when.
  desktop.link = (given) => {
    send = given
    return { write() {}, close() {} }
  }
  const { reader, codes } = open()
  reader.connDevice('00:11')
  await pass(10)
  const [half, whole, next] = [1, 2, 3].map((number) => tagFrame(chip(number)))
  send(half!.slice(0, 12))
  await pass(50)
  // No time passes between this whole frame and the clear, and still it must not be reported. The
  // late rest of the first frame must not spoil the third either.
  send(whole!)
  reader.clearTags()
  send(half!.slice(12))
  send(next!)
  await pass(50)
  expect(codes).toEqual([chip(3)])
})

test('a link that breaks is told, and one that never comes about', async () => {
  const { reader } = open()
  const connected = reader.connDevice('00:11')
  await pass(100)
  expect(await connected).toBe(true)
  events.length = 0
  desktop.isOn = false
  bluetooth.lose(desktop)
  await pass(100)
  expect(events).toEqual(['broken'])
  expect(reader.state.readThreadState).toBe(false)

  const again = reader.connDevice('00:11')
  await pass(100)
  // A failed attempt answers false and doesn't call `connExceptionCallback`: there is still just
  // one `broken`. That is why `createConnection` of `DesktopDevice` shows the failure itself.
  expect(await again).toBe(false)
  expect(events).toEqual(['broken', '连接失败', '…'])
  expect(await reader.sendData(desktopCommand.start)).toBeUndefined()
})

test('a search reports devices and says when it is over', async () => {
  const { reader } = open()
  reader.discoveryNewDevice()
  expect(reader.state.discoveryDeviceState).toBe(true)
  await pass(lifelike.search)
  expect(events).toEqual(['Desk 00:11', '…', 'finished'])
  expect(reader.state.discoveryDeviceState).toBe(false)
})

test('a reading is complete once no new chip has come for a while; one whose link broke goes on', async () => {
  const states: string[] = []
  const readings: number[] = []
  const device = new DesktopDevice({
    onStateChange: (state) => states.push(state),
    onReceiveComplete: (codes) => readings.push(codes.length),
  })
  device.setDeviceId('00:11')
  device.createConnection()
  await pass(100)
  for (const count of [1, 2, 3]) {
    pile.lay(chips(count))
    await pass(2000)
  }
  // The last chip came about 2000 ms ago, and a reading needs more than 3000 ms of quiet. As that
  // is looked at once a second, another 2500 ms are enough.
  expect(readings).toEqual([])
  await pass(2500)
  expect(readings).toEqual([3])

  pile.lay(chips(5))
  await pass(100)
  desktop.isOn = false
  bluetooth.lose(desktop)
  await pass(5000)
  expect([states.pop(), device.list.isComplete]).toEqual(['failed', false])
  desktop.isOn = true
  // All five codes are here already and none will be new. The reading still completes, because
  // `begin` starts the watch whenever the list isn't empty.
  device.getTagCount()
  await pass(5000)
  expect(readings).toEqual([3, 5])
})

test('a saved pack that stays on the reader isn’t read again, unless it was taken away in between', async () => {
  let read: string[] = []
  const device = new DesktopDevice({
    onReceiveComplete: (codes) => {
      // Sorted as a copy, since `codes` is the list's own array and sorting it would change the
      // order of reading.
      read = [...codes].sort()
    },
  })
  // All of a page have one reader.
  device.clearTags()
  device.setDeviceId('00:11')
  pile.lay(chips(10))
  device.createConnection()
  await pass(5000)
  expect(read).toEqual(chips(10))
  // Stopping comes before saving and freezes the reader's idea of what is gone at 3000 ms before
  // now. The chips saved next count as seen later than that, so the 6000 ms of rest don't make
  // them new.
  device.stopRead()
  device.saved(read)
  // Time to take it away.
  await pass(6000)
  device.getTagCount()
  await pass(1000)
  pile.lay([chip(10)])
  await pass(5000)
  expect(read).toEqual([chip(10)])

  device.stopRead()
  device.saved(read)
  await pass(6000)
  device.getTagCount()
  await pass(5000)
  expect(device.list.codes).toEqual([])
  // Now the reader is looking, so 5000 ms out of sight exceed the 3000 after which a chip counts
  // as taken away, and the saved codes are new again.
  pile.clear()
  await pass(5000)
  pile.lay(chips(10))
  await pass(5000)
  expect(read).toEqual(chips(10))
})

test('linen that has left the desk is read whole when it is back, whatever was saved there last', async () => {
  const device = new DesktopDevice({})
  device.clearTags()
  device.setDeviceId('00:11')
  device.closeConnection()
  /** Lies there when the reader begins to look, after its rest. */
  const pack = async (codes: string[]) => {
    pile.clear()
    pile.lay(codes)
    device.getTagCount()
    await pass(8000)
    const count = device.list.codes.length
    device.stopRead()
    device.saved(device.list.codes)
    await pass(3000)
    return count
  }
  const another = Array.from({ length: 10 }, (_, i) => chip(100 + i))
  // The third pack holds the 13 chips of the first. They were saved some 11 s before the second
  // stop, thus earlier than the 3 s before it that still count as present, and all 20 are new.
  expect([await pack(chips(13)), await pack(another), await pack(chips(20))]).toEqual([13, 10, 20])
  device.closeConnection()
  // Nobody looked in these hours, so the frozen time alone would still take the pack for present.
  // The limit of five minutes in `CodeList.add` makes it new.
  await pass(8 * 3600_000)
  expect(await pack(chips(20))).toBe(20)
})

test('a reading that is stopped while the reader is being connected doesn’t begin', async () => {
  const states: string[] = []
  const device = new DesktopDevice({ onStateChange: (state) => states.push(state) })
  device.clearTags()
  device.setDeviceId('00:11')
  pile.lay(chips(3))
  device.createConnection()
  // `createConnection` has already noted its attempt when this runs. `stopRead` drops it, so the
  // connection that comes about later finds another value there and doesn't begin.
  device.stopRead()
  await pass(5000)
  expect(states.pop()).toBe('idle')
  device.getTagCount()
  await pass(5000)
  expect(states.pop()).toBe('complete')
})

test('a reader that is closed doesn’t read on by itself', async () => {
  const states: string[] = []
  const device = new DesktopDevice({ onStateChange: (state) => states.push(state) })
  device.setDeviceId('00:11')
  device.createConnection()
  await pass(100)
  device.readOnIn(3000)
  // Has to cancel the timer of `readOnIn`: after 3000 ms it would call `getTagCount`, which
  // connects anew when there is no link.
  device.closeConnection()
  await pass(5000)
  expect([states.pop(), device.getConnectState()]).toEqual(['idle', false])
})
