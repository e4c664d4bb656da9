// The Bluetooth LE link to a sled, and the one place that knows whether it is up.
import { appRuntime, type BluetoothFault, BluetoothFaultCode } from '#host'
import { t, wait } from '#runtime'
import { LinkClosed, type SledFault, type SledStep } from './sledFaults'

/** The sled used last, as the device remembers it. */
export interface Sled {
  deviceId: string
  /** The service that the sled advertises, and its characteristic for commands and replies. */
  serviceId: string
  deviceName?: string
  characteristicId?: string
}

const KEY = 'bluetooth'
const TRIES = 5
const PAUSE = 300
/** Battery, device information and the like, which any device may have. */
const COMMON_SERVICE = /^000018/
const SETTLE = 1000

export function rememberedSled(): Partial<Sled> {
  try {
    return JSON.parse(localStorage.getItem(KEY) || '{}') ?? {}
  } catch {
    return {}
  }
}

export const rememberSled = (sled: Partial<Sled>): void =>
  localStorage.setItem(KEY, JSON.stringify(sled))

async function attempt<T>(step: SledStep, run: () => Promise<T>, tries = 1): Promise<T> {
  for (let i = 1; ; i++) {
    try {
      return await run()
    } catch (error) {
      const { code, message } = error as BluetoothFault
      if (i >= tries) throw { code, message, step } satisfies SledFault
      await wait(PAUSE)
    }
  }
}

/** `listening`: the sled's replies are sent, too. */
type LinkState = 'closed' | 'connecting' | 'connected' | 'listening'

interface LinkEvents {
  receive(text: string): void
  /** The link can be used: a new one, or again. */
  connected(): void
  lost(): void
}

export class SledLink {
  sled = rememberedSled()
  state: LinkState = 'closed'
  /** The device that holds the link, usable or not. */
  private linkedTo: string | undefined
  /** The device that shall hold it. A lost link is made again for as long as nobody closes it. */
  private wanted: string | undefined
  private turn: Promise<unknown> = Promise.resolve()
  private isHearing = false
  private readonly ble = appRuntime()!.bluetoothLe

  constructor(private readonly on: LinkEvents) {
    this.ble.onAdapterChange((available) => {
      if (!available) this.lost()
    })
    this.ble.onConnectionChange((deviceId, connected) => {
      if (deviceId !== this.linkedTo) return
      if (!connected) this.lost()
      else if (this.state === 'listening') this.state = 'connected'
    })
  }

  get isConnected(): boolean {
    return this.state === 'connected' || this.state === 'listening'
  }

  private lost(): void {
    this.linkedTo = undefined
    if (!this.isConnected) return
    this.state = 'closed'
    this.on.lost()
  }

  /** Any other sled is disconnected first. Quietly, where the user does something else meanwhile. */
  connect(sled: Sled, isQuiet = false): Promise<void> {
    this.wanted = sled.deviceId
    return this.inTurn(async () => {
      if (!this.isConnected || this.linkedTo !== sled.deviceId) {
        this.sled = { ...this.sled, ...sled }
        await this.make(isQuiet)
      }
      this.on.connected()
    })
  }

  /** Closes the link that is up or on its way, or one that an earlier page left to the given device. */
  disconnect(deviceId?: string): Promise<void> {
    // A connection under way ends sooner, also when the page has no time left to wait for its turn.
    if (this.state === 'connecting' && this.wanted) this.ble.disconnect(this.wanted).catch(() => {})
    this.wanted = undefined
    return this.inTurn(async () => {
      const linked = deviceId ?? this.linkedTo
      if (!linked) return
      await attempt('disconnect', () => this.ble.disconnect(linked))
      if (linked === this.linkedTo) this.lost()
    })
  }

  /** Has the sled's replies sent, over a new link if the last one was lost. Answers whether that was still to do. */
  async listen(): Promise<boolean> {
    if (this.state === 'listening') return false
    this.hear()
    return this.inTurn(async () => {
      for (let tries = 1; this.state !== 'listening'; tries++) {
        if (!this.isConnected) {
          await this.make()
          this.on.connected()
        }
        const { deviceId, serviceId, characteristicId } = this.sled as Required<Sled>
        try {
          await attempt('notify', () => this.ble.notify(deviceId, serviceId, characteristicId))
          this.state = 'listening'
          return true
        } catch (fault) {
          const isStale = (fault as SledFault).code === BluetoothFaultCode.staleLink
          if (!isStale || tries === TRIES) throw fault
          await wait(PAUSE)
          await this.drop()
        }
      }
      return false
    })
  }

  /** Not before there is a link: what a page before this one had asked for may still be answered, and is no news here. */
  private hear(): void {
    if (this.isHearing) return
    this.isHearing = true
    const decoder = new TextDecoder()
    this.ble.onValue((value) => {
      // A window behind hears also what the sled says to the one in front.
      if (this.linkedTo) this.on.receive(decoder.decode(value))
    })
  }

  async write(text: string): Promise<void> {
    await this.listen()
    const { deviceId, serviceId, characteristicId } = this.sled as Required<Sled>
    await this.ble.write(deviceId, serviceId, characteristicId, new TextEncoder().encode(text))
  }

  /** What changes the link waits for what changes it already. */
  private inTurn<T>(run: () => Promise<T>): Promise<T> {
    const done = this.turn.then(run)
    this.turn = done.catch(() => {})
    return done
  }

  /** Makes the link to the current sled, all or nothing. */
  private async make(isQuiet = false): Promise<void> {
    const { deviceId } = this.sled as Sled
    const steps = [
      () => this.freeSleds(),
      () => this.link(deviceId, isQuiet),
      // A new link needs a moment before it answers.
      () => wait(SETTLE),
      () => this.getCharacteristics(),
    ]
    this.state = 'connecting'
    try {
      for (const step of steps) {
        if (this.wanted === deviceId) await step()
      }
      if (this.wanted !== deviceId) throw new LinkClosed()
      this.state = 'connected'
    } catch (fault) {
      await this.drop()
      throw this.wanted === deviceId ? fault : new LinkClosed()
    }
  }

  private async drop(): Promise<void> {
    if (this.linkedTo) await this.ble.disconnect(this.linkedTo).catch(() => {})
    this.linkedTo = undefined
    this.state = 'closed'
  }

  /** Closes links that this page or an earlier one left open: a sled serves one at a time. */
  private async freeSleds(): Promise<void> {
    // Bluetooth may have been off when the screen opened.
    await attempt('open', () => this.ble.openAdapter())
    if (this.linkedTo) await this.ble.disconnect(this.linkedTo).catch(() => {})
    const { serviceId } = this.sled
    if (!serviceId) return
    const linked = await attempt('query', () => this.ble.connectedDevices(serviceId), TRIES)
    // One that can't be closed shows when the next is made.
    for (const { deviceId } of linked) await this.ble.disconnect(deviceId).catch(() => {})
  }

  private async link(deviceId: string, isQuiet: boolean): Promise<void> {
    // A lost link is tried several times: who doesn't want to wait can reach the stop button.
    const text = t('reader.connecting', '正在连接蓝牙设备,请稍候......')
    const notice = isQuiet ? undefined : appRuntime()!.notices.waiting(text, { backKey: 'close' })
    try {
      await attempt('connect', () => this.ble.connect(deviceId))
      this.linkedTo = deviceId
    } catch (fault) {
      if ((fault as SledFault).code === BluetoothFaultCode.halfOpen) {
        await this.ble.disconnect(deviceId).catch(() => {})
      }
      throw fault
    } finally {
      notice?.close()
    }
  }

  /** Finds where the sled takes commands and answers. One that doesn't advertise its service is asked for all it has. */
  private async getCharacteristics(): Promise<void> {
    const { deviceId, serviceId } = this.sled as Sled
    const all = () => attempt('lookup', () => this.ble.services(deviceId), TRIES)
    const services = serviceId
      ? [serviceId]
      : (await all()).filter((service) => !COMMON_SERVICE.test(service))
    for (const service of services) {
      const offered = () => this.ble.characteristics(deviceId, service)
      const found = (await attempt('lookup', offered, TRIES)).find(
        ({ notify, indicate }) => notify || indicate,
      )
      if (!found) continue
      this.sled = { ...this.sled, serviceId: service, characteristicId: found.uuid }
      break
    }
    if (!this.sled.characteristicId) {
      const message = t('reader.noCharacteristic', '没有获取到设备特征码，不能连接')
      throw { code: 0, message } satisfies SledFault
    }
    rememberSled(this.sled)
  }
}
