// What a chip costs the drivers when many are read, against a few. Every report comes three times.
import type { Page } from '@playwright/test'
import { tagFrame } from '../sandbox/devices/desktopReader'
import { crc16 } from '../src/devices/sledProtocol'
import type { Figure, Stage } from './stage'

const few = 100
const many = 10_000
const runs = 7

declare global {
  interface Window {
    devices: typeof import('../src/devices')
    /** Reads some codes and forgets them, a number of times. */
    readCodes(count: number, times: number): Promise<void>
  }
}

const codes = Array.from({ length: many }, (_, i) => `E2806894${String(i).padStart(16, '0')}`)
const hex = (bytes: Uint8Array) => Buffer.from(bytes).toString('hex')

/** Each puts `readCodes` into the page. */
const readers: Record<string, (page: Page) => Promise<void>> = {
  'built-in reader': (page) =>
    page.evaluate((codes) => {
      const reports: Record<string, (report: object) => unknown> = {}
      window.nativeBridge = {
        call: (_method, _argument, answer) => answer?.({ code: '0' }),
        register: (name, handler) => void (reports[name] = handler),
      }
      const device = new window.devices.PdaDevice({ countTagId: 'tagQty' })
      window.readCodes = async (count, times) => {
        for (let time = 0; time < times; time++) {
          // Each time others, so that the few are no more at hand than the many.
          const from = (time * count) % codes.length
          for (let i = 0; i < count * 3; i++) {
            reports.onReadTag!({ data: codes[from + Math.floor(i / 3)] })
          }
          await device.clearTags()
        }
      }
    }, codes),

  'desktop reader': (page) =>
    page.evaluate(
      async (frames) => {
        const bytes = frames.map((frame) =>
          Uint8Array.from(frame.match(/../g)!, (pair) => Number.parseInt(pair, 16)),
        )
        let next = new Uint8Array(0)
        const link = { connected: true, read: () => next, write: async () => {}, close() {} }
        const bluetoothSerial = { enabled: true, onStateChange() {}, connect: async () => link }
        window.appRuntime = { bluetoothSerial } as never
        // The driver looks for new bytes at its own pace; here it does when it is told to.
        let look = () => {}
        const { setInterval } = window
        window.setInterval = ((run: () => void) => {
          look = run
          return 0
        }) as never
        const reader = new window.devices.DesktopReader({ holdsUp: false, tell() {} })
        await reader.connDevice('')
        window.setInterval = setInterval
        window.readCodes = async (count, times) => {
          for (let time = 0; time < times; time++) {
            const from = (time * count) % bytes.length
            for (let i = 0; i < count * 3; i++) {
              next = bytes[from + Math.floor(i / 3)]!
              look()
            }
            reader.clearTags()
          }
        }
      },
      codes.map((code) => hex(tagFrame(code))),
    ),

  sled: (page) =>
    page.evaluate(
      async (replies) => {
        const encoder = new TextEncoder()
        const decoder = new TextDecoder()
        let hear = (_value: Uint8Array) => {}
        let held = 0
        const answer = (text: string) => {
          const value = encoder.encode(`${text}\r\n`)
          for (let i = 0; i < 3; i++) hear(value)
        }
        const bluetoothLe = {
          openAdapter: async () => {},
          onAdapterChange() {},
          onConnectionChange() {},
          connectedDevices: async () => [],
          connect: async () => {},
          disconnect: async () => {},
          characteristics: async () => [{ uuid: 'c', notify: true }],
          notify: async () => {},
          onValue: (handler: typeof hear) => {
            hear = handler
          },
          write: async (_device: string, _service: string, _uuid: string, value: Uint8Array) => {
            const command = decoder.decode(value)
            const index = Number(/^>y t s (\d+)/.exec(command)?.[1] ?? -1)
            if (index >= 0) answer(replies[index]!)
            else answer(command.startsWith('>c') ? '>f13' : `>n ${held}`)
          },
        }
        const notices = { waiting: () => ({ close() {} }) }
        window.appRuntime = { bluetoothLe, notices } as never
        localStorage.setItem('bluetooth', JSON.stringify({ deviceId: 'a', serviceId: 's' }))
        const device = new window.devices.A100Device({ countTagId: 'tagQty' })
        window.readCodes = async (count, times) => {
          held = count
          for (let time = 0; time < times; time++) {
            await device.getTagCount()
            await device.clearTags()
          }
        }
      },
      codes.map((code, i) => `>T${code},${i + 1}:${crc16(`${code},${i + 1}`)}`),
    ),
}

async function ratio(stage: Stage, prepare: (page: Page) => Promise<void>): Promise<number> {
  const page = await stage.newPage()
  await page.goto('html/dev/readers.html')
  await page.waitForFunction(() => window.devices)
  await prepare(page)
  // Of the page's own work, so that neither waiting nor a busy machine counts.
  const session = await page.context().newCDPSession(page)
  await session.send('Performance.enable', { timeDomain: 'threadTicks' })
  const work = async () => {
    const { metrics } = await session.send('Performance.getMetrics')
    return metrics.find(({ name }) => name === 'TaskDuration')!.value
  }
  /** Of one chip, when this many are read at a time. */
  const cost = async (count: number, times: number) => {
    const before = await work()
    await page.evaluate(([count, times]) => window.readCodes(count!, times!), [count, times])
    return ((await work()) - before) / times / count
  }
  await cost(many, 1)
  // Whatever disturbs a run only adds to it.
  const least = { few: Number.POSITIVE_INFINITY, many: Number.POSITIVE_INFINITY }
  for (let run = 0; run < runs; run++) {
    least.many = Math.min(least.many, await cost(many, 2))
    least.few = Math.min(least.few, await cost(few, 100))
  }
  await page.close()
  return least.many / least.few
}

export const figures: Figure[] = Object.entries(readers).map(([name, prepare]) => ({
  name: `${name}: cost of a chip among ${many}, against one among ${few}`,
  // Memory far away is a little slower; a list searched from its start would cost a hundred times as much.
  budget: 1.3,
  measure: (stage) => ratio(stage, prepare),
}))
