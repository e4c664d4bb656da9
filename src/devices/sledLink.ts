// The Bluetooth LE link to a sled: made, found broken and made again, and closed, one step after the other.
import { appRuntime, type BluetoothFault, BluetoothFaultCode } from '#host'
import { t, wait } from '#runtime'
import type { SledFault, SledStep } from './sledFaults'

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
/** A new link needs a moment before it answers. */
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

export class SledLink {
  sled = rememberedSled()
  /** The sled to which the link is up. */
  private linkedTo: string | undefined
  private isListening = false
  private turn: Promise<unknown> = Promise.resolve()
  private readonly ble = appRuntime()!.bluetoothLe

  constructor(
    receive: (text: string) => void,
    private readonly onConnected: () => void,
  ) {
    const decoder = new TextDecoder()
    this.ble.onValue((value) => receive(decoder.decode(value)))
    this.ble.onAdapterChange((available) => {
      if (!available) this.lost()
    })
    this.ble.onConnectionChange((deviceId, connected) => {
      if (deviceId !== this.linkedTo) return
      this.isListening = false
      if (!connected) this.lost()
    })
  }

  get isConnected(): boolean {
    return !!this.linkedTo
  }

  isConnectedTo(deviceId: string): boolean {
    return this.linkedTo === deviceId
  }

  private lost(): void {
    this.linkedTo = undefined
    this.isListening = false
  }

  /** Connects a sled, by default the one used last. Any other is disconnected first. */
  connect(sled?: Partial<Sled>): Promise<void> {
    return this.inTurn(async () => {
      const wanted = { ...this.sled, ...sled }
      if (this.linkedTo !== wanted.deviceId) {
        await this.freeSleds()
        this.sled = wanted
        await this.link()
      }
      await this.getCharacteristics()
      this.onConnected()
    })
  }

  disconnect(deviceId = this.sled.deviceId): Promise<void> {
    return this.inTurn(async () => {
      if (!deviceId) return
      await attempt('disconnect', () => this.ble.disconnect(deviceId))
      if (deviceId === this.linkedTo) this.lost()
    })
  }

  /** Connects when no link is up and has the sled's replies sent. Answers whether that was still to do. */
  async listen(): Promise<boolean> {
    if (this.isListening) return false
    for (let tries = 1; ; tries++) {
      if (!this.isConnected) await this.connect()
      const { deviceId, serviceId, characteristicId } = this.sled as Required<Sled>
      try {
        await attempt('notify', () => this.ble.notify(deviceId, serviceId, characteristicId))
        this.isListening = true
        return true
      } catch (fault) {
        if ((fault as SledFault).code !== BluetoothFaultCode.staleLink || tries === TRIES)
          throw fault
        await wait(PAUSE)
        await this.disconnect()
      }
    }
  }

  async write(text: string): Promise<void> {
    await this.listen()
    const { deviceId, serviceId, characteristicId } = this.sled as Required<Sled>
    await this.ble.write(deviceId, serviceId, characteristicId, new TextEncoder().encode(text))
  }

  /** Connecting and disconnecting wait for each other. */
  private inTurn<T>(run: () => Promise<T>): Promise<T> {
    const done = this.turn.then(run)
    this.turn = done.catch(() => {})
    return done
  }

  /** Closes links that this page or an earlier one left open: a sled serves one at a time. */
  private async freeSleds(): Promise<void> {
    // Bluetooth may have been off when the screen opened.
    await attempt('open', () => this.ble.openAdapter())
    if (this.linkedTo) await this.ble.disconnect(this.linkedTo).catch(() => {})
    this.lost()
    const { serviceId } = this.sled
    if (!serviceId) return
    const linked = await attempt('query', () => this.ble.connectedDevices(serviceId), TRIES)
    // One that can't be closed shows when the next is made.
    for (const { deviceId } of linked) await this.ble.disconnect(deviceId).catch(() => {})
  }

  private async link(): Promise<void> {
    const { deviceId } = this.sled as Sled
    // A lost link is tried several times: who doesn't want to wait can reach the stop button.
    const notice = appRuntime()!.notices.waiting(
      t('reader.connecting', '正在连接蓝牙设备,请稍候......'),
      { backKey: 'close' },
    )
    try {
      await attempt('connect', () => this.ble.connect(deviceId))
    } catch (fault) {
      if ((fault as SledFault).code === BluetoothFaultCode.halfOpen) {
        await this.ble.disconnect(deviceId).catch(() => {})
      }
      throw fault
    } finally {
      notice.close()
    }
    this.linkedTo = deviceId
    await wait(SETTLE)
  }

  /** Finds where the sled takes commands and answers. One that doesn't advertise its service is asked for all it has. */
  private async getCharacteristics(): Promise<void> {
    const { deviceId, serviceId } = this.sled as Sled
    const services = serviceId
      ? [serviceId]
      : await attempt('lookup', () => this.ble.services(deviceId), TRIES)
    for (const service of services) {
      if (COMMON_SERVICE.test(service)) continue
      const all = await attempt('lookup', () => this.ble.characteristics(deviceId, service), TRIES)
      const found = all.find(({ notify, indicate }) => notify || indicate)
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
