/*
 * Runs a chip reader's whole life against simulated sleds: it is found, connected, read, lost,
 * cleared and saved. Each test sets the sleds' contents, opens a device on a fresh page, moves
 * fake time on and then compares the callbacks, the page elements and the device's counts with
 * what the sled holds. The callbacks append short strings to one shared event list, so the order
 * of calls is tested as well as their content. Time moves only when a test passes it, so a device
 * call that has to wait is either left running or wrapped in a helper that advances the clock.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { Bluetooth, type Timing } from '../../sandbox/devices/bluetooth'
import { Pile } from '../../sandbox/devices/linen'
import { Noise, quiet } from '../../sandbox/devices/noise'
import { Sled } from '../../sandbox/devices/sled'
import { Chance } from '../../sandbox/world/chance'
import { clearStorage } from '../runtime/device'
import { A100Device } from './a100Device'
import type { ChipDeviceOptions } from './chipDevice'
import { finish, pass } from './fakeTime'

const quick: Timing = { hop: 1, connect: 5, giveUp: 5, find: 5, search: 50 }
/**
 * Codes depend only on their index, so chips(20) is the start of chips(50), and
 * chips(50).slice(20) is 30 codes that share none with it. The tests build overlapping and
 * disjoint piles this way.
 */
const chips = (count: number) => Array.from({ length: count }, (_, i) => `E2806894${1e15 + i}`)
const sledNamed = (deviceId: string, name: string) =>
  new Sled(deviceId, name, new Noise(new Chance(1), quiet))

let sleds: Sled[]
let bluetooth: Bluetooth
const events: string[] = []
/** A reader lives as long as its page: each test's has elements of its own. */
let page = 0
/**
 * Must be called after the page number was raised, and not kept from one test to the next: the
 * same name gives another id there.
 */
const id = (name: string) => name + page
const waiting = { setTitle() {}, close() {} }

beforeEach(() => {
  vi.useFakeTimers()
  localStorage.clear()
  events.length = 0
  // The first sled matches neither entry of the device names 'UHF,A100' and must never be listed.
  // The other two have device ids equal to their index here, so sleds[1] is the sled with id '1'.
  sleds = [sledNamed('b', 'Band 7'), sledNamed('1', 'A100-1'), sledNamed('2', 'A100-2')]
  bluetooth = new Bluetooth(sleds, [], undefined, quick)
  page++
  document.body.innerHTML = `<select id="${id('devList')}"><option value="">-</option></select>
    <button id="${id('read')}">获取标签</button><button id="${id('clear')}"></button>
    <output id="${id('qty')}"></output>
    <input id="${id('codes')}" /><i id="${id('codes')}-view">x</i>`
  // Has to be in place before open(): the device takes its Bluetooth access once, while it is
  // constructed, and without it would ignore every reading.
  window.appRuntime = {
    bluetoothLe: bluetooth.lowEnergyFor(),
    notices: { toast() {}, waiting: () => waiting },
  } as never
})

afterEach(() => {
  vi.useRealTimers()
  window.appRuntime = undefined
})

const element = <T extends HTMLElement>(name: string) => document.getElementById(id(name)) as T
const button = () => [element('read').getAttribute('status'), element('read').textContent]

/**
 * The given options are spread last, so a test can replace any default, callbacks included.
 */
function open(options: ChipDeviceOptions = {}) {
  return new A100Device({
    tagId: id('codes'),
    countTagId: id('qty'),
    deviceBoxId: id('devList'),
    btnRead: id('read'),
    btnClear: id('clear'),
    deviceNames: 'UHF,A100',
    onConnected: () => events.push('connected'),
    onReceiveTag: (list) => events.push(`tags ${list.length}`),
    onReceiveComplete: (list) => events.push(`complete ${list.length}`),
    onError: ({ code, message }) => events.push(`${code} ${message}`),
    afterClear: () => events.push('cleared'),
    ...options,
  })
}

// With no sled remembered, opening starts a search, and its find connects at once because no
// reading is waiting.
test('the first sled found is connected and remembered, and read on a tap', async () => {
  const device = open()
  await pass(12_000)
  const { options, value } = element<HTMLSelectElement>('devList')
  expect([...options].map(({ text }) => text)).toEqual(['-', 'A100-1', 'A100-2'])
  expect(value).toBe('1')
  expect(JSON.parse(localStorage.getItem('bluetooth')!)).toEqual({
    deviceId: '1',
    deviceName: 'A100-1',
    serviceId: sleds[1]!.services[0],
    characteristicId: sleds[1]!.characteristics[0]!.uuid,
  })
  expect(events).toEqual(['connected'])

  sleds[1]!.hold(...chips(3))
  element('read').click()
  expect(button()).toEqual(['reading', '停止'])
  await pass(1000)
  expect(button()).toEqual([null, '获取标签'])
  expect(element('qty').textContent).toBe('3/3')
  expect(element<HTMLInputElement>('codes').value).toBe(chips(3).join())

  element('clear').click()
  await pass(100)
  // 'cleared' comes before 'tags 0' because the button's handler starts the clear without awaiting
  // it and calls afterClear at once; the empty tag list is reported only when the sled has been
  // cleared.
  expect(events).toEqual(['connected', 'complete 3', 'cleared', 'tags 0'])
  expect(element('qty').textContent).toBe('0')
  expect(document.getElementById(`${id('codes')}-view`)!.textContent).toBe('')
  expect(element<HTMLInputElement>('codes').value).toBe('')
  expect(sleds[1]!.codes).toEqual([])
  device.closeConnection()
})

test('a reading asked for during the first search begins once a sled is found', async () => {
  sleds[1]!.hold(...chips(3))
  open()
  element('read').click()
  // A wet finger taps twice.
  await pass(100)
  // The second tap must neither end the waiting reading nor add another, hence a single 'complete
  // 3' below. The reading polls until the search has a sled; the search itself leaves connecting
  // to it, since a connection started from there would end the reading.
  element('read').click()
  expect(button()).toEqual(['reading', '停止'])
  await pass(3000)
  expect(events).toEqual(['connected', 'complete 3'])
})

/**
 * Call it before open(): the device looks for a remembered sled while it is constructed, and
 * starts a search if there is none.
 */
const remember = () =>
  localStorage.setItem(
    'bluetooth',
    JSON.stringify({ deviceId: '1', deviceName: 'A100-1', serviceId: sleds[1]!.services[0] }),
  )

function choose({ deviceId, name, services }: Sled): void {
  const list = element<HTMLSelectElement>('devList')
  const entry = new Option(name, deviceId, true, true)
  entry.setAttribute('serviceid', services[0]!)
  list.add(entry)
  // Adding a selected option from code fires no event, so the change that makes the device connect
  // is sent by hand.
  list.dispatchEvent(new Event('change', { bubbles: true }))
}

test('a remembered sled is connected by the first reading; another one takes its place', async () => {
  remember()
  open()
  await pass(12_000)
  // Opening with a remembered sled only closes a link left over and opens the adapter, so nothing
  // is connected until the tap.
  expect(events).toEqual([])
  sleds[1]!.hold(...chips(2))
  sleds[2]!.hold(...chips(5))
  element('read').click()
  await pass(2000)
  expect(events).toEqual(['connected', 'complete 2'])

  choose(sleds[2]!)
  await pass(2000)
  element('read').click()
  await pass(2000)
  expect(events.slice(2)).toEqual(['connected', 'complete 5'])
  expect(sleds[1]!.send).toBeUndefined()
})

// The link takes 5 ms, and a second until it is used.
test.each([1, 500, 970])(
  'a reading begun %i ms after a sled was chosen waits for it and has all codes',
  async (ms) => {
    remember()
    open()
    await pass(100)
    sleds[2]!.hold(...chips(30))
    choose(sleds[2]!)
    // All three delays end before the link is usable at about 1005 ms; 970 leaves some 35 ms.
    await pass(ms)
    element('read').click()
    await pass(1300)
    expect(element<HTMLInputElement>('codes').value).toBe(chips(30).join())
  },
)

test.each([1, 8, 500])(
  'a connection that is closed %i ms after its begin stays closed, without a message',
  async (ms) => {
    remember()
    const device = open()
    await pass(100)
    sleds[1]!.hold(...chips(30))
    element('read').click()
    // 1 ms falls into the 5 ms of connecting, 8 and 500 into the second after it. Closing drops
    // the current reading, so when its pending step returns or fails, it sees that it is no longer
    // the current one and ends without a report.
    await pass(ms)
    device.closeConnection()
    await pass(3000)
    expect(events).toEqual([])
    // Asks the Bluetooth side as well, since a link could stay open there while the device
    // believes it closed.
    expect(await bluetooth.lowEnergyFor().connectedDevices(sleds[1]!.services[0]!)).toEqual([])
    expect([...button(), device.getConnectState()]).toEqual([null, '获取标签', false])

    element('read').click()
    await pass(1300)
    expect(events).toEqual(['connected', 'complete 30'])
  },
)

test('a reading whose link is lost connects again and goes on', async () => {
  remember()
  open()
  await pass(100)
  sleds[1]!.hold(...chips(150))
  element('read').click()
  await pass(1100)
  expect(button()[0]).toBe('reading')
  bluetooth.lose(sleds[1]!)
  await pass(5000)
  // Two connections but one completion: the loss is bridged within the same reading, and the codes
  // fetched before it are neither lost nor doubled.
  expect(events).toEqual(['connected', 'connected', 'complete 150'])
  expect(element<HTMLInputElement>('codes').value).toBe(chips(150).join())
})

/** The states of a reading, each with how many codes were here, and how many more told of. */
const states: string[] = []
const last = () => states[states.length - 1]!
function openCounting() {
  // The counts are written down at the moment of the change, as in 'idle 25+35', because both move
  // on afterwards.
  const device = open({ onStateChange: (state) => states.push(`${state} ${count()}`) })
  const count = () => `${device?.list.codes.length}+${device?.more}`
  return device
}
beforeEach(() => {
  states.length = 0
})

async function read(device: A100Device): Promise<string[]> {
  // A plain await would hang here, as nothing would advance the fake timers that the reading waits
  // on.
  await finish(device.getTagCount())
  return [...device.list.codes]
}

const putAway = (sled: Sled) => {
  // Switched off before the link goes, so that an attempt to reconnect already finds the sled off.
  sled.isOn = false
  bluetooth.lose(sled)
}

test('what the sled reads after a reading is missing until the next', async () => {
  remember()
  const device = open()
  await pass(100)
  sleds[1]!.hold(...chips(20))
  await read(device)
  const pile = new Pile()
  pile.lay(chips(22))
  sleds[1]!.pullTrigger(pile)
  await pass(100)
  // The pile holds 22 codes of which 20 are known, so the sled tells of 2 more. They count as
  // missing but are not on the list until a reading fetches them.
  expect([device.list.codes.length, device.more]).toEqual([20, 2])
  expect(await read(device)).toEqual(chips(22))
  expect(device.more).toBe(0)
})

// The ways to clear are functions because this table is built before beforeEach has made any sled.
test.each([
  ['its own key', () => sleds[1]!.clear()],
  [
    'a battery that died',
    () => {
      bluetooth.lose(sleds[1]!)
      sleds[1]!.runDown()
      sleds[1]!.isOn = true
    },
  ],
])(
  'a sled that was cleared by %s in the middle is read anew, and what never came of it is told',
  async (_, clear) => {
    remember()
    const device = open()
    await pass(100)
    sleds[1]!.hold(...chips(50))
    element('read').click()
    await pass(1060)
    clear()
    const here = device.list.codes.length
    // Indexes 100 to 189: 90 codes, none of them among the first 50, so whatever else is on the
    // list came from before the clear.
    const others = chips(190).slice(100)
    sleds[1]!.hold(...others)
    await pass(5000)
    // One more may have been on its way.
    const old = device.list.codes.length - others.length
    expect([here, here + 1]).toContain(old)
    expect(device.list.codes).toEqual([...chips(old), ...others])
    const message = document.querySelector('[role=alertdialog]')!
    expect(message.textContent).toContain('clearedTooEarly')
    message.querySelector('button')!.click()
  },
)

test('what is scanned while the sled is cleared after a save is told', async () => {
  remember()
  const device = open()
  await pass(100)
  sleds[1]!.hold(...chips(20))
  await read(device)
  const { write } = sleds[1]!
  // Holds back only the clear, by 25 ms, so the trigger's code reaches the sled first; other
  // writes pass straight through. The original function is detached from its sled and needs it
  // handed back as this.
  sleds[1]!.write = (bytes) => {
    const pile = new Pile()
    pile.lay(['E2801234'])
    // The piece is scanned when the clear is on its way already.
    if (bytes[1] !== 0x63) return write.call(sleds[1], bytes)
    sleds[1]!.pullTrigger(pile)
    setTimeout(() => write.call(sleds[1], bytes), 25)
  }
  device.saved(chips(20))
  await pass(100)
  expect(sleds[1]!.codes).toEqual([])
  const message = document.querySelector('[role=alertdialog]')!
  expect(message.textContent).toContain('scannedTooEarly')
  message.querySelector('button')!.click()
})

test('a reading that ends too early lacks what the sled has told of, also when the sled is off by then', async () => {
  remember()
  const device = openCounting()
  await pass(100)
  sleds[1]!.hold(...chips(60))
  element('read').click()
  await pass(1030)
  await finish(device.stopRead())
  expect(last()).toMatch(/^idle \d+\+\d+$/)
  // A copy of the number, taken now: the failed attempt below must leave both counts as they are.
  // With 25 fetched, that is 'failed 25+35', and then 'complete 60+0'.
  const { length } = device.list.codes
  expect([length > 0, length + device.more]).toEqual([true, 60])

  putAway(sleds[1]!)
  await pass(300)
  element('read').click()
  await pass(3000)
  expect(last()).toBe(`failed ${length}+${60 - length}`)

  sleds[1]!.isOn = true
  element('read').click()
  await pass(3000)
  expect(last()).toBe('complete 60+0')
})

test('what was saved or cleared while the sled was away does not come back, on no later page either', async () => {
  remember()
  const device = open()
  await pass(100)
  sleds[1]!.hold(...chips(20))
  await read(device)
  const { places } = device
  await finish(device.closeConnection())

  // The page was loaded again, and saves what it had kept. Nobody waits for a sled that is off then.
  const later = open()
  // List and places go in before the save, which marks the 20 codes as done in the sled's memory.
  // The sled is off and still holds them, so only that mark keeps them out of the next reading.
  later.list.restore(chips(20), true)
  later.places = places
  events.length = 0
  sleds[1]!.isOn = false
  await finish(Promise.all([later.stopRead(), later.saved(chips(20))]))
  expect(events).toEqual([])
  sleds[1]!.isOn = true
  sleds[1]!.hold(...chips(50).slice(20))
  expect(await read(later)).toEqual(chips(50).slice(20))

  // It had told of more than was fetched, and the login ends.
  sleds[1]!.hold(...chips(300).slice(50))
  // Left running, so that 300 ms cut it short. The clear then marks as done all that the sled has
  // told of, not just what was fetched; otherwise the rest of the 250 would turn up in the last
  // reading.
  later.getTagCount()
  await pass(300)
  putAway(sleds[1]!)
  await finish(later.clearTags())
  clearStorage()
  remember()
  sleds[1]!.isOn = true
  sleds[1]!.hold('E2801234')
  expect(await read(later)).toEqual(['E2801234'])
})

test('a clear reaches the sled on a screen that has read nothing, too, and after its link was lost', async () => {
  remember()
  const device = open()
  await pass(100)
  sleds[1]!.hold(...chips(20))
  await finish(device.clearTags())
  expect([sleds[1]!.codes, events]).toEqual([[], ['connected', 'tags 0']])
  sleds[1]!.hold(...chips(5))
  await read(device)
  bluetooth.lose(sleds[1]!)
  await finish(device.clearTags())
  expect(sleds[1]!.codes).toEqual([])

  // What is scanned before it is reached again stays.
  sleds[1]!.hold(...chips(5))
  await read(device)
  bluetooth.lose(sleds[1]!)
  // Not awaited yet, so the sixth piece is scanned while the sled is still being reached. Only the
  // five told of before count as done, and the sixth must survive.
  const cleared = device.clearTags()
  sleds[1]!.hold(chips(6)[5]!)
  await finish(cleared)
  expect(await read(device)).toEqual(chips(6).slice(5))
})

test('what one sled had told of is missing until another one has read it, and is saved with it', async () => {
  remember()
  const device = open()
  await pass(100)
  sleds[1]!.hold(...chips(60))
  element('read').click()
  await pass(1030)
  putAway(sleds[1]!)
  await pass(3000)
  expect(device.list.codes.length).toBeLessThan(60)
  sleds[2]!.hold(...chips(50))
  choose(sleds[2]!)
  await pass(2000)
  await read(device)
  // The first sled told of 60 and the list has 50, so 10 are open, whichever sled brings them. Ten
  // further codes from the second sled bring this to 0.
  expect(device.more).toBe(10)
  sleds[2]!.hold(...chips(60).slice(50))
  await read(device)
  expect(device.more).toBe(0)
  await finish(device.saved(chips(60)))

  sleds[1]!.isOn = true
  choose(sleds[1]!)
  await pass(2000)
  sleds[1]!.hold('E2801234')
  expect(await read(device)).toEqual(['E2801234'])
})

test('pieces that a sled has taken with it, and those that it no longer holds, are told of until a save', async () => {
  remember()
  const device = open()
  await pass(100)
  sleds[1]!.hold(...chips(12))
  await read(device)
  const pile = new Pile()
  pile.lay(chips(20))
  sleds[1]!.pullTrigger(pile)
  await pass(100)
  bluetooth.lose(sleds[1]!)
  sleds[1]!.runDown()
  choose(sleds[2]!)
  await pass(2000)
  sleds[2]!.hold(...chips(50).slice(20))
  await read(device)
  // The first sled told of 20 and gave 12, so 8 are missed. The list has 12 + 30 = 42 codes, as
  // many as both sleds are known to have given, so none is only here.
  expect([device.more, device.missed, device.onlyHere]).toEqual([0, 8, 0])

  // The phone is locked, and a wrong bag cleared by the sled's own key.
  const { places, list } = device
  await finish(device.closeConnection())
  sleds[2]!.clear()
  sleds[2]!.hold(...chips(53).slice(50))
  const later = open()
  later.list.restore(list.codes, true)
  later.places = places
  choose(sleds[2]!)
  await pass(2000)
  expect((await read(later)).length).toBe(45)
  // The second sled now accounts for 3 codes instead of 30, while the list has grown to 45: 45 -
  // (12 + 3) = 30 exist only on this screen.
  expect([later.missed, later.onlyHere]).toEqual([8, 30])
  await finish(later.saved(later.list.codes))
  expect([later.missed, later.onlyHere]).toEqual([0, 0])
})

test.each<[string, (device: A100Device) => unknown]>([
  ['has given the sled up', (device) => device.closeConnection()],
  ['has lost the sled to another', () => {}],
])('a page that %s hears nothing of what is done with it', async (_, leave) => {
  remember()
  const behind = open()
  await pass(100)
  await read(behind)
  // In the second case nothing is done here: the next page takes the sled over by closing the link
  // it finds open when it starts.
  await finish(Promise.resolve(leave(behind)))
  const front = open()
  await pass(100)
  sleds[1]!.hold(...chips(20))
  await read(front)
  await finish(front.saved(chips(20)))
  expect([sleds[1]!.codes, behind.more, behind.missed]).toEqual([[], 0, 0])
})

// Each row has the options, a step run just before the tap, and the events expected. A refusal by
// the screen is no fault and reports nothing; the other two report one error each.
test.each<[string, ChipDeviceOptions, () => void, string[]]>([
  ['is refused by the screen', { onBeforeRead: () => false }, () => {}, []],
  [
    'has no sled',
    {},
    () => (element<HTMLSelectElement>('devList').value = ''),
    ['0 请选择扫描设备'],
  ],
  ['finds its sled switched off', {}, () => (sleds[1]!.isOn = false), ['10012 operate time out']],
])('a reading that %s puts the button back', async (_, options, prepare, expected) => {
  remember()
  open(options)
  await pass(100)
  prepare()
  element('read').click()
  await pass(3000)
  expect(events).toEqual(expected)
  expect(button()).toEqual([null, '获取标签'])
})
