/*
 * Runs the sled's line protocol, and the reader built on it, against a simulated sled under fake
 * time. connect() closes the loop: what the reader writes goes through the air to the sled, and
 * what the sled sends comes back through the air into checkReturnData. The tests change the sled's
 * codes, its send or its write, let a reading run out under finish(), and compare the list, the
 * requests written or what the sled still holds. With fake timers, a reading awaited without
 * anything moving the clock would never end.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { Air } from '../../sandbox/devices/air'
import { Pile } from '../../sandbox/devices/linen'
import { Noise, type NoiseShares, quiet } from '../../sandbox/devices/noise'
import { Sled } from '../../sandbox/devices/sled'
import { Chance } from '../../sandbox/world/chance'
import { CodeList } from './codeList'
import { finish, pass } from './fakeTime'
import { crc16, crcTag, parseReply, SledLines, sledCommand } from './sledProtocol'
import { SledReader } from './sledReader'

beforeEach(() => {
  vi.useFakeTimers()
  // connect() builds its sled with the same names in every test, so anything stored for that sled
  // would otherwise carry over into the next one.
  localStorage.clear()
})
afterEach(() => void vi.useRealTimers())

/**
 * These codes have 24 characters, so a four-digit protocol word in front brings them to exactly
 * the 28 at which parseCode begins to look for one.
 */
const chip = (number: number) => `E2806894${number.toString(16).toUpperCase().padStart(16, '0')}`
const chips = (count: number) => Array.from({ length: count }, (_, i) => chip(i))
const bytes = (text: string) => [...new TextEncoder().encode(text)]

function connect(shares: NoiseShares = quiet, seed = 5, hop = 1) {
  const sled = new Sled('1', 'A100', new Noise(new Chance(seed), shares))
  const air = new Air(hop)
  const written: string[] = []
  const list = new CodeList()
  const told: string[] = []
  const reader = new SledReader(
    async (text) => {
      written.push(text)
      air.carry(() => sled.write(new TextEncoder().encode(text)))
    },
    list,
    {
      change() {},
      cleared() {},
      newList: (missing) => told.push(`${missing} missing`),
      lost: (count) => told.push(`${count} lost`),
    },
    sled.deviceId,
  )
  const decoder = new TextDecoder()
  sled.send = (piece) => air.carry(() => reader.checkReturnData(decoder.decode(piece)))
  return { sled, air, reader, written, list, told }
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
// A trailing space leaves nothing behind the last space, so the total is NaN and the line is
// dropped. A colon in place of a digit fails the check, but without ",digits:" the garbled reply
// counts as one without a check value. A protocol word goes only if the text has 28 characters and
// an E follows the word: 3000 before 23 characters makes 27 and stays, and 3000F before 23 makes
// 28 but stays for its F.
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
  // The lone carriage return must stay in the rest, because the line feed that completes the line
  // end comes with the next piece.
  expect(lines.take('2\r')).toEqual([])
  expect(lines.take('\n>A3\r\n>n')).toEqual(['>n 12', '>A3'])
})

test('a reading asks for the count, each code by its place, and the count again', async () => {
  const { sled, reader, written, list } = connect()
  sled.hold(...chips(3))
  expect(await finish(reader.read())).toBe(true)
  expect(list.codes).toEqual(chips(3))
  const { code, count } = sledCommand
  expect(written).toEqual([count, code(0), code(1), code(2), count])
  sled.hold(chip(3))
  // Emptied in place, since the reader's write function goes on pushing into this same array.
  written.length = 0
  await finish(reader.read())
  expect(written).toEqual([count, code(3), count])
})

test('noise on the link loses and doubles none of 10,000 codes', async () => {
  const { sled, reader, list } = connect({ split: 0.3, repeated: 0.05, garbled: 0.02 })
  sled.hold(...chips(10_000))
  expect(await finish(reader.read())).toBe(true)
  expect(list.codes).toEqual(chips(10_000))
})

test('tags that are read meanwhile are no answers, also when the radio stands still for some seconds', async () => {
  for (let seed = 1; seed <= 6; seed++) {
    const { sled, air, reader, list } = connect(
      { split: 0.4, repeated: 0.1, garbled: 0.03 },
      seed,
      8,
    )
    const chance = new Chance(seed)
    sled.hold(...chips(40))
    // Somebody goes on scanning, piece after piece.
    const pile = new Pile()
    const scan = setInterval(() => {
      // The length is taken before the piece is laid, so numbers run from 40 to 299: 260 scanned
      // pieces and the 40 held make the 300 expected.
      pile.lay([chip(40 + pile.codes.length)])
      sled.pullTrigger(pile)
      if (pile.codes.length === 260) clearInterval(scan)
    }, 25)
    // The scanning lasts 260 times 25 ms, 6.5 seconds, so the standstill begins in the midst of
    // it. Its 5 seconds outlast two waits of 2 seconds, but not the five tries of a request.
    setTimeout(() => air.standStill(5000), chance.between(0, 600))
    expect(await finish(reader.read())).toBe(true)
    expect(list.codes).toEqual(chips(300))
  }
})

test('a place that only brings a known code is passed over, whatever its letter case', async () => {
  const { sled, reader, list } = connect()
  sled.hold(chip(10), chip(10).toLowerCase(), chip(11))
  await finish(reader.read())
  expect(list.codes).toEqual([chip(10), chip(11)])
})

test('what the sled reads meanwhile belongs to the reading, and the phone may stop and go on', async () => {
  const { sled, reader, list } = connect()
  sled.hold(...chips(50))
  const reading = reader.read()
  await pass(20)
  sled.hold(...chips(80).slice(50))
  // Ending the turn wakes the waiting request, so the first reading resolves to false instead of
  // running into its time-out.
  reader.stop()
  expect(await finish(reading)).toBe(false)
  expect(list.size).toBeLessThan(50)
  await finish(reader.read())
  expect(list.codes).toEqual(chips(80))
})

test('after a clear nothing from before comes back', async () => {
  const { sled, reader, list } = connect()
  sled.hold(...chips(20))
  const reading = reader.read()
  await pass(10)
  // This array was handed out before the clear, and neither the clear nor later codes may change
  // it under whoever holds it.
  const kept = list.codes
  const before = kept.length
  list.clear()
  // The clear command is written before clear() first waits. It is therefore on its way even
  // though the read() below begins a turn of its own at once and ends this one.
  const clearing = reader.clear()
  await finish(Promise.all([reading, clearing, reader.read()]))
  expect(list.codes).toEqual([])
  sled.hold(chip(100))
  await finish(reader.read())
  expect(list.codes).toEqual([chip(100)])
  expect(kept.length).toBe(before)
})

test.each([
  [
    'is sent again',
    (sled: Sled) => {
      // Swallows one request and then restores the real write, so the second clear gets through.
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
      // The sled has carried out the clear when it sends this piece. The reader must notice the
      // changed list before its second try, or that try would wipe the new code.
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
  // Only after the reading, so that the loss hits the clear and not a request for a count or a
  // code.
  lose(sled)
  await finish(reader.clear())
  expect(sled.codes).toEqual(kept)
})

const others = chips(200).slice(100)
// The foreign lists lie on both sides of the 40 codes read before: the remembered place is
// compared only when the sled's count reaches its number, which 100 does and 30 doesn't.
test.each([
  ['nothing', chips(40), []],
  ['more', chips(60), chips(60).slice(40)],
  ['fewer others, after its own key was used,', others.slice(0, 30), others.slice(0, 30)],
  ['more others, after its own key was used,', others, others],
])(
  'when the sled has read %s since a save, only that is new, and no clear after the save wipes it',
  async (_, held, fresh) => {
    for (let seed = 1; seed <= 12; seed++) {
      localStorage.clear()
      const noise = { split: 0.3, repeated: 0.1, garbled: 0.02 }
      const { sled, reader, list } = connect(noise, seed)
      sled.hold(...chips(40))
      await finish(reader.read())
      reader.memory.finish()
      list.remove(list.codes)
      list.forgetSaved()
      // The sled was away.
      sled.codes = [...held]
      reader.memory.resume()
      expect(await finish(reader.read())).toBe(true)
      expect(list.codes).toEqual(fresh)
      // With nothing new, read() has already wiped the sled and this finds it empty. With 60 held,
      // the 20 new ones keep all 60 there, the 40 finished ones included.
      await finish(reader.clearDone())
      // It tells of each piece once: those that lie there again only show when it has forgotten them.
      expect(sled.codes).toEqual(fresh.length ? held : [])
    }
  },
)

test('a sled without check values is read, too; what that costs of time is paid once', async () => {
  const answers: Record<string, string> = {
    [sledCommand.count]: '>n 2',
    [sledCommand.code(0)]: '>TE2801234',
    [sledCommand.code(1)]: '>TE2801235',
  }
  // The first code is refused on two tries of 2 seconds each and accepted on the third, which
  // makes 4 seconds. The second page has a new reader under the same device id and must accept
  // unchecked codes at once.
  const times = []
  for (let page = 0; page < 2; page++) {
    const list = new CodeList()
    const reader = new SledReader(
      async (text) => void setTimeout(() => reader.checkReturnData(`${answers[text]}\r\n`), 1),
      list,
      { change() {}, cleared() {}, newList() {}, lost() {} },
      'old',
    )
    const start = Date.now()
    await finish(reader.read())
    times.push(Math.round((Date.now() - start) / 1000))
    expect(list.codes).toEqual(['E2801234', 'E2801235'])
  }
  expect(times).toEqual([4, 0])
})

test('a silent sled is asked five times and then reported', async () => {
  const { sled, reader, written } = connect()
  sled.send = undefined
  await expect(finish(reader.read())).rejects.toEqual({ code: 0, message: '设备没有应答' })
  // Each try waits its full 2 seconds, and the sixth round throws before it writes anything.
  expect(written).toEqual(Array(5).fill(sledCommand.count))
})
