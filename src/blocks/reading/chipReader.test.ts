/*
 * Drives a `ChipReader` over the `A100Device` driver against a simulated sled, Bluetooth link and
 * pile of linen, all on fake time. `open` builds a screen, `scan` lays pieces down and pulls the
 * trigger, `read` fetches what the sled holds, and `holds`, `saved` and `letGo` play the part of a
 * save. They share the variables below, so `open` replaces `device` and `place` for whatever
 * follows. The last test mixes these steps at random.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { A100Device, type ChipDeviceOptions } from '#devices'
import { Bluetooth } from '../../../sandbox/devices/bluetooth'
import { Pile } from '../../../sandbox/devices/linen'
import { Noise } from '../../../sandbox/devices/noise'
import { Sled } from '../../../sandbox/devices/sled'
import { Chance } from '../../../sandbox/world/chance'
import { finish, pass } from '../../devices/fakeTime'
import { forget, lose, submissionOf } from '../../runtime/submission'
import { ChipReader, type ReadingDraft } from '.'

/**
 * Sixteen digits after the prefix make 24 characters, within what `isLinen` takes: `chip(3)` is
 * E28068941000000000000003. The sum stays an exact integer, so neighbouring numbers give different
 * codes.
 */
const chip = (number: number) => `E2806894${1e15 + number}`
const sent = submissionOf('/save', 'linen')

let sled: Sled
let bluetooth: Bluetooth
let pile: Pile
let device: A100Device
let place: HTMLElement

beforeEach(() => {
  vi.useFakeTimers()
  localStorage.clear()
  const timing = { hop: 1, connect: 5, giveUp: 5, find: 5, search: 50 }
  sled = new Sled('1', 'A100-1', new Noise(new Chance(1), { split: 0.1, repeated: 0, garbled: 0 }))
  bluetooth = new Bluetooth([sled], [], undefined, timing)
  pile = new Pile()
  const [serviceId] = sled.services
  localStorage.setItem('bluetooth', JSON.stringify({ deviceId: '1', deviceName: '1', serviceId }))
  window.appRuntime = {
    bluetoothLe: bluetooth.lowEnergyFor(),
    notices: { toast() {}, waiting: () => ({ setTitle() {}, close() {} }) },
  } as never
})

afterEach(() => {
  // A submission left open by `lose` would make the next test's reader hold its list.
  forget(sent)
  vi.useRealTimers()
  window.appRuntime = undefined
})

const make = (options: ChipDeviceOptions) => {
  // Standing after the spread, this id wins over the one that `ChipReader` passes. The driver is
  // kept in `device` because the reader's own field is private.
  device = new A100Device({ ...options, deviceBoxId: 'none' })
  return device
}

/** A screen with a reader; `draft` is what the page had kept. */
function open(draft?: ReadingDraft): ChipReader {
  place = document.createElement('div')
  const reader = new ChipReader(place, { device: make })
  reader.restore(draft)
  return reader
}

/** Some more pieces lie there, and somebody pulls the trigger. */
function scan(count: number): void {
  // Numbering goes on from the pile's length: with 10 pieces there, 4 more become `chip(10)` to
  // `chip(13)`. This is unique only while nothing is taken away.
  const { length } = pile.codes
  pile.lay(Array.from({ length: count }, (_, i) => chip(length + i)))
  sled.pullTrigger(pile)
}

const read = () => finish(device.getTagCount())

/** Messages are read and closed, whenever they come. */
const readMessages = () => {
  for (const button of document.querySelectorAll<HTMLElement>('[role=alertdialog] button')) {
    button.click()
  }
}

async function holds(reader: ChipReader): Promise<boolean> {
  // Not awaited yet: with a fault, `hold` waits for its message to be closed, which happens two
  // lines on.
  const held = reader.hold()
  await pass(10)
  readMessages()
  return finish(held)
}

test('what is scanned while a save is under way waits for the next, and stands in its count', async () => {
  const reader = open()
  scan(10)
  await pass(200)
  await read()
  expect(await holds(reader)).toBe(true)
  scan(4)
  await pass(200)
  expect(reader.codes.length).toBe(10)
  await finish(reader.saved())
  reader.letGo()
  // Saving empties the list, and the 4 pieces still on the sled make the stage `unfinished`, so
  // there are no codes to save.
  expect([reader.stage.is, reader.codes, device.more]).toEqual(['unfinished', [], 4])
  expect(await holds(reader)).toBe(false)
  await read()
  expect(reader.codes).toEqual(pile.codes.slice(10))
})

test('a reading outlasts a lost answer and a locked phone, and nothing joins it until it has gone out again', async () => {
  const first = open()
  scan(10)
  await pass(200)
  await read()
  expect(await holds(first)).toBe(true)
  // This has to come before `letGo`, which keeps the list held only if `mayBeStored` says so at
  // that moment.
  lose(sent)
  first.letGo()
  scan(5)
  await pass(200)

  // The draft of a held reader has just the 10 held codes, marked complete, so `restore` holds
  // them again and the next reading is refused with a message.
  const later = open(first.draft)
  await read()
  readMessages()
  expect(later.codes).toEqual(pile.codes.slice(0, 10))
  expect(await holds(later)).toBe(true)
  forget(sent)
  await finish(later.saved())
  later.letGo()
  await read()
  expect(later.codes).toEqual(pile.codes.slice(10))
})

test('once the sled is lost the panel asks for what was scanned since, until it is read', async () => {
  const isAsking = () => !!place.querySelector('.chip-reader-note')
  const first = open()
  scan(12)
  await pass(200)
  await read()
  expect(isAsking()).toBe(false)
  bluetooth.lose(sled)
  expect(isAsking()).toBe(true)
  scan(8)
  await pass(200)
  // It is connected again, and hasn't told yet.
  await finish(device.createConnection())
  // The link alone doesn't clear the note; the 8 new pieces are still missing from the list of 12.
  expect([isAsking(), first.codes.length]).toEqual([true, 12])

  const later = open(first.draft)
  expect(isAsking()).toBe(true)
  await read()
  expect([isAsking(), later.codes.length]).toEqual([false, 20])
  bluetooth.lose(sled)
  // The sled is off, so `saved` waits for it a second at most.
  await finish(later.saved())
  expect(isAsking()).toBe(false)
})

test('linen that was read on another screen is read again, and told apart', async () => {
  open()
  scan(10)
  await pass(200)
  await read()
  await finish(device.closeConnection())
  const later = open()
  scan(5)
  await pass(200)
  await read()
  // Without a draft the new list starts empty: 10 old pieces and 5 new ones make 15, of which 10
  // count as read before.
  expect([later.codes.length, device.readBefore]).toEqual([15, 10])
})

test('whatever happens to the sled and the page, no piece is saved twice, and none is lost without a word', async () => {
  for (let seed = 1; seed <= 60; seed++) {
    const chance = new Chance(seed)
    sled.isOn = true
    sled.clear()
    pile.clear()
    pile = new Pile()
    localStorage.removeItem('device.sleds')
    // Each seed has its own range: 25 steps of at most 12 pieces use 300 numbers, far fewer than
    // the 10,000 between seeds.
    let next = seed * 10_000
    const scanned: string[] = []
    const saved: string[] = []
    let reader = open()
    const store = async (codes: string[]) => {
      saved.push(...codes)
      // It is taken away.
      pile.codes = pile.codes.filter((code) => !codes.includes(code))
      await finish(reader.saved())
    }
    // `read` stands here twice to be drawn more often.
    const steps: (() => unknown)[] = [
      () => {
        if (!sled.isOn) return
        const codes = Array.from({ length: chance.between(1, 12) }, () => chip(next++))
        scanned.push(...codes)
        pile.lay(codes)
        sled.pullTrigger(pile)
      },
      read,
      read,
      async () => {
        // Left running on purpose, so that the stop can fall in the middle of a reading.
        device.getTagCount()
        await pass(chance.between(1, 1100))
        await finish(device.stopRead())
      },
      async () => {
        if (!(await holds(reader))) return
        const { codes } = reader
        await pass(chance.between(0, 100))
        // Otherwise the save fails: `letGo` follows without `saved`, and the codes stay on the
        // list for a later one.
        if (chance.happens(0.7)) {
          await store(codes)
        }
        reader.letGo()
      },
      () => bluetooth.lose(sled),
      () => {
        sled.isOn = !sled.isOn
        if (!sled.isOn) bluetooth.lose(sled)
      },
      // The phone was locked.
      () => {
        const { draft } = reader
        device.closeConnection()
        reader = open(draft)
      },
      // Somebody goes to another screen.
      () => {
        device.closeConnection()
        reader = open()
      },
    ]
    for (let i = 0; i < 25; i++) {
      await steps[chance.between(0, steps.length - 1)]!()
      await pass(chance.between(0, 300))
      readMessages()
    }
    // A last undisturbed round: what still lies in the pile is scanned, read and saved, so a piece
    // missing after this is really lost.
    sled.isOn = true
    sled.pullTrigger(pile)
    await pass(500)
    await read()
    if (await holds(reader)) await store(reader.codes)
    reader.letGo()
    const twice = saved.filter((code, index) => saved.indexOf(code) !== index)
    const lost = scanned.filter((code) => !saved.includes(code))
    // The seed is compared too, so that a failure shows which run to repeat.
    expect([seed, twice.length, lost.length]).toEqual([seed, 0, 0])
    device.closeConnection()
    await pass(2000)
  }
})
