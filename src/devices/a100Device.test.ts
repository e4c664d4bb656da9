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

const quick: Timing = { hop: 1, connect: 5, find: 5, search: 50 }
const chips = (count: number) => Array.from({ length: count }, (_, i) => `E2806894${1e15 + i}`)
const sledNamed = (deviceId: string, name: string) =>
  new Sled(deviceId, name, new Noise(new Chance(1), quiet))

let sleds: Sled[]
let bluetooth: Bluetooth
const events: string[] = []
/** A reader lives as long as its page: each test's has elements of its own. */
let page = 0
const id = (name: string) => name + page
const waiting = { setTitle() {}, close() {} }

beforeEach(() => {
  vi.useFakeTimers()
  localStorage.clear()
  events.length = 0
  sleds = [sledNamed('b', 'Band 7'), sledNamed('1', 'A100-1'), sledNamed('2', 'A100-2')]
  bluetooth = new Bluetooth(sleds, [], undefined, quick)
  page++
  document.body.innerHTML = `<select id="${id('devList')}"><option value="">-</option></select>
    <button id="${id('read')}">获取标签</button><button id="${id('clear')}"></button>
    <output id="${id('qty')}"></output>
    <input id="${id('codes')}" /><i id="${id('codes')}-view">x</i>`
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
  element('read').click()
  expect(button()).toEqual(['reading', '停止'])
  await pass(3000)
  expect(events).toEqual(['connected', 'complete 3'])
})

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
  list.dispatchEvent(new Event('change', { bubbles: true }))
}

test('a remembered sled is connected by the first reading; another one takes its place', async () => {
  remember()
  open()
  await pass(12_000)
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
    await pass(ms)
    device.closeConnection()
    await pass(3000)
    expect(events).toEqual([])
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
  await pass(3000)
  expect(events).toEqual(['connected', 'connected', 'complete 150'])
  expect(element<HTMLInputElement>('codes').value).toBe(chips(150).join())
})

/** The states of a reading, each with how many codes were here, and of how many. */
const states: string[] = []
let counted = ''
const tellStates: ChipDeviceOptions = {
  onCount: (codes, total = 0, leftOut = 0) => {
    counted = ` ${codes.length}/${total}${leftOut ? `, ${leftOut} left out` : ''}`
  },
  onStateChange: (state) => states.push(state + counted),
}
beforeEach(() => {
  states.length = 0
  counted = ''
})

test('what the sled reads after a reading is missing until the next', async () => {
  remember()
  open(tellStates)
  await pass(100)
  sleds[1]!.hold(...chips(20))
  element('read').click()
  await pass(2000)
  const pile = new Pile()
  pile.lay(chips(22))
  sleds[1]!.pullTrigger(pile)
  await pass(100)
  expect(states.pop()).toBe('unfinished 20/22')
  element('read').click()
  await pass(1000)
  expect(states.pop()).toBe('complete 22/22')
})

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
  'a sled that was cleared by %s in the middle is read anew, once the screen has dealt with the former pieces',
  async (_, clear) => {
    remember()
    let goOn = () => {}
    const seen = new Set<string>()
    const device = open({
      onCount: (codes) => codes.forEach(seen.add, seen),
      onReceiveTag(list) {
        events.push(`tags ${list.length}`)
        return new Promise<void>((answered) => {
          goOn = answered
        })
      },
    })
    await pass(100)
    sleds[1]!.hold(...chips(50))
    element('read').click()
    await pass(1060)
    clear()
    const others = chips(190).slice(100)
    sleds[1]!.hold(...others)
    await pass(5000)
    expect([events.pop(), button()[0]]).toEqual(['tags 0', 'reading'])
    expect(others.filter((code) => seen.has(code))).toEqual([])
    // A page that is loaded again now has to ask once more.
    expect(device.fetched['1']!.count).toBe(seen.size)
    goOn()
    await pass(1000)
    expect(events.pop()).toBe('complete 90')
    expect(element<HTMLInputElement>('codes').value).toBe(others.join())
    expect(device.fetched['1']!.count).toBe(90)
  },
)

test('what is scanned while the sled is cleared after a save is told', async () => {
  remember()
  const device = open()
  await pass(100)
  sleds[1]!.hold(...chips(20))
  element('read').click()
  await pass(2000)
  const { write } = sleds[1]!
  sleds[1]!.write = (bytes) => {
    const pile = new Pile()
    pile.lay(['E2801234'])
    // The piece is scanned when the clear is on its way already.
    if (bytes[1] !== 0x63) return write.call(sleds[1], bytes)
    sleds[1]!.pullTrigger(pile)
    setTimeout(() => write.call(sleds[1], bytes), 25)
  }
  device.doneWith()
  await pass(100)
  expect(sleds[1]!.codes).toEqual([])
  const question = document.querySelector('[role=alertdialog]')!
  expect(question.textContent).toContain('scannedTooEarly')
  question.querySelector('button')!.click()
})

test.each([
  ['nothing', 20, 0],
  ['more', 30, 30],
])(
  'a sled that read %s while its link was lost has %i codes, and %i after a save',
  async (_, held, left) => {
    remember()
    const device = open()
    await pass(100)
    sleds[1]!.hold(...chips(20))
    element('read').click()
    await pass(2000)
    bluetooth.lose(sleds[1]!)
    sleds[1]!.hold(...chips(held).slice(20))
    device.doneWith()
    await pass(3000)
    expect(sleds[1]!.codes.length).toBe(left)
  },
)

test('a sled that was away tells on request what it has scanned since; one that is off says nothing', async () => {
  remember()
  const device = open()
  await pass(100)
  sleds[1]!.hold(...chips(20))
  await finish(device.getTagCount())
  events.length = 0
  bluetooth.lose(sleds[1]!)
  sleds[1]!.isOn = false
  await finish(device.lookForMore()!)
  expect(device.missing).toBe(0)
  sleds[1]!.isOn = true
  sleds[1]!.hold(...chips(50).slice(20))
  await finish(device.lookForMore()!)
  expect(device.missing).toBe(30)

  // Its battery was empty, and it has begun another list.
  bluetooth.lose(sleds[1]!)
  sleds[1]!.runDown()
  sleds[1]!.isOn = true
  sleds[1]!.hold(...chips(60).slice(50))
  await finish(device.lookForMore()!)
  expect(device.missing).toBe(10)
  expect(events).toEqual(['connected', 'connected'])
})

test('a reading that ends too early is unfinished until one is complete, or the codes are cleared', async () => {
  remember()
  const last = () => states[states.length - 1]!
  const device = open(tellStates)
  await pass(100)
  sleds[1]!.hold(...chips(20))
  element('read').click()
  await pass(2000)
  expect(states).toEqual(['connecting', 'reading', 'complete 20/20'])
  const toast = () => document.querySelector('.toast')?.textContent.trim()
  // Before each save.
  device.stopRead()
  await pass(300)
  expect(toast()).not.toBe('stop')

  // Nothing more is known yet.
  states.length = 0
  element('read').click()
  device.stopRead()
  expect(states).toEqual(['reading 20/20', 'idle 20/20'])
  await pass(300)
  expect(toast()).toBe('stop')

  sleds[1]!.hold(...chips(60).slice(20))
  element('read').click()
  await pass(10)
  device.stopRead()
  const stopped = last()
  expect(stopped).toMatch(/^unfinished \d+\/60$/)

  // The link is lost: what the sled told of stays missing, though its list is begun anew.
  bluetooth.lose(sleds[1]!)
  sleds[1]!.isOn = false
  await pass(300)
  element('read').click()
  await pass(3000)
  expect(states.slice(-2)).toEqual([
    stopped.replace('unfinished', 'connecting'),
    stopped.replace('unfinished', 'cutOff'),
  ])
  expect(events.filter((event) => event.startsWith('complete'))).toEqual(['complete 20'])

  sleds[1]!.isOn = true
  element('read').click()
  await pass(3000)
  expect(last()).toBe('complete 60/60')

  // What is read while the codes are saved belongs to the next save.
  sleds[1]!.hold('E2801234')
  device.doneWith()
  await pass(100)
  expect(last()).toBe('unfinished 0/1')
  element('read').click()
  await pass(1000)
  expect(last()).toBe('complete 1/1, 60 left out')
  device.doneWith()
  await pass(100)
  expect(last()).toBe('idle 0/0')
  expect(sleds[1]!.codes).toEqual([])
})

test('what was saved or cleared while the sled was away does not come back, on no later page either', async () => {
  remember()
  const device = open()
  await pass(100)
  sleds[1]!.hold(...chips(20))
  element('read').click()
  await pass(2000)
  const { fetched } = device
  await finish(device.closeConnection())

  // The page was loaded again, and saves what it had kept. Nobody has to do anything about a sled that is off then.
  const later = open(tellStates)
  later.restore(fetched)
  events.length = 0
  sleds[1]!.isOn = false
  await finish(Promise.all([later.stopRead(), later.doneWith()]))
  expect(events).toEqual([])
  sleds[1]!.isOn = true
  sleds[1]!.hold(...chips(50).slice(20))
  await finish(later.getTagCount())
  expect(element<HTMLInputElement>('codes').value).toBe(chips(50).slice(20).join())
  expect(counted).toBe(' 30/30, 20 left out')

  // It had told of more than was fetched, and the login ends.
  sleds[1]!.hold(...chips(300).slice(50))
  later.getTagCount()
  await pass(300)
  sleds[1]!.isOn = false
  bluetooth.lose(sleds[1]!)
  await finish(later.clearTags())
  clearStorage()
  remember()
  sleds[1]!.isOn = true
  sleds[1]!.hold('E2801234')
  await finish(later.getTagCount())
  expect(element<HTMLInputElement>('codes').value).toBe('E2801234')
})

test.each(['before', 'after'])(
  'what one sled had told of when its link was lost, and another one read, is saved with it; it comes back %s the save',
  async (when) => {
    const comeBack = async () => {
      sleds[1]!.isOn = true
      choose(sleds[1]!)
      await pass(2000)
    }
    remember()
    const device = open()
    await pass(100)
    sleds[1]!.hold(...chips(60))
    element('read').click()
    await pass(1100)
    sleds[1]!.isOn = false
    bluetooth.lose(sleds[1]!)
    await pass(3000)
    expect(device.fetched['1']!.count).toBeLessThan(60)
    sleds[2]!.hold(...chips(60))
    choose(sleds[2]!)
    await pass(2000)
    element('read').click()
    await pass(2000)
    expect(events.pop()).toBe('complete 60')
    if (when === 'before') await comeBack()
    await finish(device.doneWith())
    if (when === 'after') await comeBack()

    sleds[1]!.hold('E2801234')
    element('read').click()
    await pass(2000)
    expect(element<HTMLInputElement>('codes').value).toBe('E2801234')
  },
)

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
