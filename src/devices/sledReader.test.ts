import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { Air } from '../../sandbox/devices/air'
import { Pile } from '../../sandbox/devices/linen'
import { Noise, type NoiseShares, quiet } from '../../sandbox/devices/noise'
import { Sled } from '../../sandbox/devices/sled'
import { Chance } from '../../sandbox/world/chance'
import { finish, pass } from './fakeTime'
import { crc16, crcTag, parseReply, SledLines, sledCommand } from './sledProtocol'
import { SledReader } from './sledReader'

beforeEach(() => {
  vi.useFakeTimers()
  localStorage.clear()
})
afterEach(() => void vi.useRealTimers())

const chip = (number: number) => `E2806894${number.toString(16).toUpperCase().padStart(16, '0')}`
const chips = (count: number) => Array.from({ length: count }, (_, i) => chip(i))
const bytes = (text: string) => [...new TextEncoder().encode(text)]

function connect(shares: NoiseShares = quiet, seed = 5, hop = 1) {
  const sled = new Sled('1', 'A100', new Noise(new Chance(seed), shares))
  const air = new Air(hop)
  const written: string[] = []
  const reader = new SledReader(
    async (text) => {
      written.push(text)
      air.carry(() => sled.write(new TextEncoder().encode(text)))
    },
    { change() {}, cleared() {}, lost() {} },
    sled.deviceId,
  )
  const decoder = new TextDecoder()
  sled.send = (piece) => air.carry(() => reader.checkReturnData(decoder.decode(piece)))
  return { sled, air, reader, written }
}

test('commands are written byte for byte', () => {
  expect(bytes(sledCommand.count)).toEqual([0x3e, 0x79, 0x20, 0x6e, 0x0d, 0x0a])
  expect(bytes(sledCommand.code(12))).toEqual([
    0x3e, 0x79, 0x20, 0x74, 0x20, 0x73, 0x20, 0x31, 0x32, 0x0d, 0x0a,
  ])
  expect(bytes(sledCommand.stop)).toEqual([0x33, 0x0d, 0x0a])
  expect(bytes(sledCommand.clear)).toEqual([0x3e, 0x63, 0x0d])
})

test('a check value is written with its low byte first', () => {
  expect(crc16('123456789')).toBe('916F')
  expect(crcTag('123456789:916F')).toBe(true)
  expect(crcTag('123456789:6F91')).toBe(false)
})

const checked = (text: string) => `>T${text}:${crc16(text)}`
const long = (code: string) => ({ kind: 'code', code, sequence: 1, hasCheck: true })
test.each([
  ['>n 120', { kind: 'count', total: 120 }],
  ['>N y 7', { kind: 'count', total: 7 }],
  ['>n 120 ', undefined],
  [checked(`${chip(1)},4`), { kind: 'code', code: chip(1), sequence: 4, hasCheck: true }],
  [`>T${chip(1)},4`, { kind: 'code', code: chip(1), sequence: 4, hasCheck: false }],
  [`>T${chip(1)}`, { kind: 'code', code: chip(1), sequence: 0, hasCheck: false }],
  [`>T${chip(1)},4:0000`, { kind: 'garbled', hasCheck: true }],
  [`>TE280${checked(`${chip(1)},4`)}`, { kind: 'garbled', hasCheck: true }],
  [`>T${chip(1).replace('8', ':')}`, { kind: 'garbled', hasCheck: false }],
  [checked(`3000${chip(1)},1`), long(chip(1))],
  [checked(`3400${chip(1)},1`), long(chip(1))],
  [checked(`3000${chip(1).slice(1)},1`), long(`3000${chip(1).slice(1)}`)],
  [checked(`3000F${chip(1).slice(1)},1`), long(`3000F${chip(1).slice(1)}`)],
  ['>A3', { kind: 'ready' }],
  ['>f13', { kind: 'cleared' }],
  ['> f 1 3', { kind: 'cleared' }],
  ['hello', undefined],
])('the line "%s" is understood', (line, reply) => {
  expect(parseReply(line)).toEqual(reply)
})

test('lines are put together from pieces', () => {
  const lines = new SledLines()
  expect(lines.take('>n 1')).toEqual([])
  expect(lines.take('2\r')).toEqual([])
  expect(lines.take('\n>A3\r\n>n')).toEqual(['>n 12', '>A3'])
})

test('a reading asks for the count twice, each code by its place, the count again, and the first code', async () => {
  const { sled, reader, written } = connect()
  sled.hold(...chips(3))
  expect(await finish(reader.read())).toBe(true)
  expect(reader.memory.list.codes).toEqual(chips(3))
  const { code, count } = sledCommand
  // No count has a check value, and the sled may have begun another list meanwhile.
  expect(written).toEqual([count, count, code(0), code(1), code(2), count, code(0)])
  sled.hold(chip(3))
  written.length = 0
  reader.memory.handOver()
  await finish(reader.read())
  expect(written).toEqual([count, code(2), count, code(2), code(3), count, code(2)])
})

test('noise on the link loses and doubles none of 10,000 codes', async () => {
  const { sled, reader } = connect({ split: 0.3, repeated: 0.05, garbled: 0.02 })
  sled.hold(...chips(10_000))
  expect(await finish(reader.read())).toBe(true)
  expect(reader.memory.list.codes).toEqual(chips(10_000))
})

test('tags that are read meanwhile are no answers, also when the radio stands still for some seconds', async () => {
  for (let seed = 1; seed <= 6; seed++) {
    const { sled, air, reader } = connect({ split: 0.4, repeated: 0.1, garbled: 0.03 }, seed, 8)
    const chance = new Chance(seed)
    sled.hold(...chips(40))
    // Somebody goes on scanning, piece after piece.
    const pile = new Pile()
    const scan = setInterval(() => {
      pile.lay([chip(40 + pile.codes.length)])
      sled.pullTrigger(pile)
      if (pile.codes.length === 260) clearInterval(scan)
    }, 25)
    setTimeout(() => air.standStill(5000), chance.between(0, 600))
    expect(await finish(reader.read())).toBe(true)
    expect(reader.memory.list.codes).toEqual(chips(300))
  }
})

test('a place that only brings a known code is passed over, whatever its letter case', async () => {
  const { sled, reader } = connect()
  sled.hold(chip(10), chip(10).toLowerCase(), chip(11))
  await finish(reader.read())
  expect(reader.memory.list.codes).toEqual([chip(10), chip(11)])
})

test('what the sled reads meanwhile belongs to the reading, and the phone may stop and go on', async () => {
  const { sled, reader } = connect()
  sled.hold(...chips(50))
  const reading = reader.read()
  await pass(20)
  sled.hold(...chips(80).slice(50))
  reader.stop()
  expect(await finish(reading)).toBe(false)
  expect(reader.memory.list.size).toBeLessThan(50)
  await finish(reader.read())
  expect(reader.memory.list.codes).toEqual(chips(80))
})

test('after a clear nothing from before comes back', async () => {
  const { sled, reader } = connect()
  sled.hold(...chips(20))
  const reading = reader.read()
  await pass(10)
  const kept = reader.memory.list.codes
  const before = kept.length
  const clearing = reader.clear()
  await finish(Promise.all([reading, clearing, reader.read()]))
  expect(reader.memory.list.codes).toEqual([])
  sled.hold(chip(100))
  await finish(reader.read())
  expect(reader.memory.list.codes).toEqual([chip(100)])
  expect(kept.length).toBe(before)
})

test.each([
  [
    'is sent again',
    (sled: Sled) => {
      const { write } = sled
      sled.write = () => {
        sled.write = write
      }
    },
    [],
  ],
  [
    'costs nothing that was read since, when only its confirmation is lost',
    (sled: Sled) => {
      const { send } = sled
      sled.send = () => {
        sled.send = send
        sled.hold(chip(100))
      }
    },
    [chip(100)],
  ],
])('a clear that gets lost %s', async (_, lose, kept) => {
  const { sled, reader } = connect()
  sled.hold(...chips(5))
  await finish(reader.read())
  lose(sled)
  await finish(reader.clear())
  expect(reader.memory.list.codes).toEqual([])
  expect(sled.codes).toEqual(kept)
})

const others = chips(200).slice(100)
test.each([
  ['nothing', chips(40), [], 40],
  ['more', chips(60), chips(60).slice(40), 40],
  ['fewer others, after its own key was used,', others.slice(0, 30), others.slice(0, 30), 0],
  ['more others, after its own key was used,', others, others, 0],
])(
  'when the sled has read %s since a save, only that is new, and no clear after the save wipes it',
  async (_, held, fresh, leftOut) => {
    for (let seed = 1; seed <= 12; seed++) {
      localStorage.clear()
      const noise = { split: 0.3, repeated: 0.1, garbled: 0.02 }
      const { sled, reader } = connect(noise, seed)
      sled.hold(...chips(40))
      await finish(reader.read())
      reader.memory.finish()
      sled.codes = [...held]
      expect(await finish(reader.read())).toBe(true)
      expect([reader.memory.list.codes, reader.leftOut]).toEqual([fresh, leftOut])
      await finish(reader.clearDone())
      // It tells of each piece once: those that lie there again only show when it has forgotten them.
      expect(sled.codes).toEqual(fresh.length ? held : [])
      expect(reader.memory.total).toBe(fresh.length)
    }
  },
)

test('a sled that was cleared by its own key is read from its beginning', async () => {
  const { sled, reader } = connect()
  sled.hold(...chips(5))
  await finish(reader.read())
  sled.codes = [chip(2), ...others]
  await finish(reader.read())
  expect(reader.memory.list.codes).toEqual([chip(2), ...others])
})

test('a sled that only ever answers with bare codes is read, too', async () => {
  const answers: Record<string, string> = {
    [sledCommand.count]: '>n 2',
    [sledCommand.code(0)]: '>TE2801234',
    [sledCommand.code(1)]: '>TE2801235',
  }
  const reader = new SledReader(
    async (text) => void setTimeout(() => reader.checkReturnData(`${answers[text]}\r\n`), 1),
    { change() {}, cleared() {}, lost() {} },
  )
  await finish(reader.read())
  expect(reader.memory.list.codes).toEqual(['E2801234', 'E2801235'])
})

test('a silent sled is asked five times and then reported', async () => {
  const { sled, reader, written } = connect()
  sled.send = undefined
  await expect(finish(reader.read())).rejects.toEqual({ code: 0, message: '设备没有应答' })
  expect(written).toEqual(Array(5).fill(sledCommand.count))
})
